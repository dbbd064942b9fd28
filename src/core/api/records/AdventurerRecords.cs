/*
 * Carries the JSON bodies for listing adventurers and for introducing, training, renaming,
 * recovering, teaching and dismissing them. Replies to training, renaming, recovering and teaching
 * bring back the changed rows, so that the caller can put them in place of what it holds.
 * Replacing a passive skill by a draw takes two steps: the draw answers with a transaction, which
 * another call can fetch again, and the player's decision goes out in a request of its own.
 */
using Newtonsoft.Json;
using OSTREL.Database;

namespace OSTREL.Api;

public sealed record UserAdventurerResponse
{
    [JsonProperty("user_adventurers")] public UserAdventurerData[] UserAdventurers { get; init; } = [];
    /// <summary>
    /// The rows are one page of the list, and this tells how many pages there are. It is 0 when the
    /// key is missing, so a paging loop must cope with that.
    /// </summary>
    [JsonProperty("total_pages")] public int TotalPages { get; init; }
}

/// <summary>
/// Has the same keys as UserAdventurerResponse, so the JSON does not show which list came back; the
/// type does.
/// </summary>
public sealed record TradableUserAdventurerResponse
{
    [JsonProperty("user_adventurers")] public UserAdventurerData[] UserAdventurers { get; init; } = [];
    [JsonProperty("total_pages")] public int TotalPages { get; init; }
}

public sealed record GetUserDungeonAdventurerResponse
{
    [JsonProperty("user_dungeon_adventurers")]
    public UserDungeonAdventurerData[] UserDungeonAdventurers { get; init; } = [];
    [JsonProperty("total_pages")] public int TotalPages { get; init; }
}

public sealed record AdventurerIntroduceRequest
{
    [JsonProperty("user_adventurer1_id")] public uint UserAdventurer1Id { get; init; }
    [JsonProperty("user_adventurer2_id")] public uint UserAdventurer2Id { get; init; }
}

public sealed record AdventurerIntroduceResponse
{
    [JsonProperty("given_resource")] public GivenResourceData GivenResource { get; init; } = new();
    /// <summary>
    /// 0 when the reply names no box, so check it before looking the box up.
    /// </summary>
    [JsonProperty("item_box_id")] public uint ItemBoxId { get; init; }
}

public sealed record IncreaseUserAdventurerLevelRequest
{
    [JsonProperty("train_num")] public int TrainNum { get; init; }
    [JsonProperty("current_proficiency_experience")] public int CurrentProficiencyExperience { get; init; }
}

public sealed record IncreaseUserAdventurerLevelResponse
{
    [JsonProperty("is_great_success")] public bool IsGreatSuccess { get; init; }
    /// <summary>
    /// A float keeps about seven significant digits, while RecoverRequestByUT sends its amount as a
    /// double; compare the two with a tolerance.
    /// </summary>
    [JsonProperty("total_consume_ut")] public float TotalCostUt { get; init; }
    [JsonProperty("user_adventurer")] public UserAdventurerData UserAdventurerData { get; init; } = new();
}

public sealed record UpdateUserAdventurerNameRequest
{
    [JsonProperty("name")] public string Name { get; init; } = "";
}

public sealed record UpdateUserAdventurerResponse
{
    [JsonProperty("user_adventurer")] public UserAdventurerData UserAdventurer { get; init; } = new();
}

/// <summary>Pays a recovery with UT.</summary>
public sealed record RecoverRequestByUT
{
    [JsonProperty("consumption_ut")] public double ConsumptionUt { get; init; }
}

/// <summary>Pays a recovery with an item.</summary>
public sealed record RecoverRequestByItem
{
    [JsonProperty("user_item_id")] public uint UserItemId { get; init; }
}

public sealed record RecoverAdventurerResponse
{
    [JsonProperty("user_dungeon_adventurer")]
    public UserDungeonAdventurerData UserDungeonAdventurerData { get; init; } = new();
}

/// <summary>
/// The property has the same name as in RecoverAdventurerResponse but is an array here, read from
/// the plural key.
/// </summary>
public sealed record RecoverPartyAdventurerResponse
{
    [JsonProperty("user_dungeon_adventurers")]
    public UserDungeonAdventurerData[] UserDungeonAdventurerData { get; init; } = [];
}

/// <summary>
/// Mining power comes back in UserAdventurerData, whereas RecoverAdventurerResponse brings
/// UserDungeonAdventurerData, so the two recoveries refresh different rows.
/// </summary>
public sealed record UserAdventurerMiningPowerRecoverResponse
{
    [JsonProperty("user_adventurer")] public UserAdventurerData UserAdventurerData { get; init; } = new();
}

public sealed record MiningPowerRecoverPartyAdventurerResponse
{
    [JsonProperty("user_adventurers")] public UserAdventurerData[] UserAdventurers { get; init; } = [];
}

public sealed record AddUserAdventurerPassiveSkillRequest
{
    [JsonProperty("passive_skill_index")] public uint PassiveSkillIndex { get; init; }
    [JsonProperty("user_item_id")] public uint UserItemId { get; init; }
}

/// <summary>
/// Two kinds of rows come back, the skill itself and the dungeon rows of adventurers. Updating one
/// without the other leaves the caller's data out of step.
/// </summary>
public sealed record AddUserAdventurerPassiveSkillResponse
{
    [JsonProperty("user_adventurer_passive_skill")] public UserPassiveSkillData UserPassiveSkill { get; init; } = new();
    [JsonProperty("user_dungeon_adventurers")]
    public UserDungeonAdventurerData[] UserDungeonAdventurersData { get; init; } = [];
}

public sealed record DestroyUserAdventurerPassiveSkillResponse
{
    [JsonProperty("user_adventurer_passive_skill")] public UserPassiveSkillData UserPassiveSkill { get; init; } = new();
    [JsonProperty("user_dungeon_adventurers")]
    public UserDungeonAdventurerData[] UserDungeonAdventurersData { get; init; } = [];
}

public sealed record DrawUserAdventurerPassiveSkillRequest
{
    [JsonProperty("user_adventurer_id")] public uint UserAdventurerId { get; init; }
    [JsonProperty("user_adventurer_passive_skill_id")] public uint UserAdventurerPassiveSkillId { get; init; }
    [JsonProperty("passive_skill_index")] public uint PassiveSkillIndex { get; init; }
    [JsonProperty("user_item_id")] public uint UserItemId { get; init; }
}

public sealed record DrawUserAdventurerPassiveSkillResponse
{
    [JsonProperty("update_user_adventurer_passive_skill_transaction")]
    public UpdateUserAdventurerPassiveSkillTransactionData UpdateUserAdventurerPassiveSkillTransaction
    {
        get; init;
    } = new();
}

/// <summary>
/// Key and type are those of DrawUserAdventurerPassiveSkillResponse, so code that shows a fresh
/// draw can also show a fetched one.
/// </summary>
public sealed record GetUpdateUserAdventurerPassiveSkillTransactionResponse
{
    [JsonProperty("update_user_adventurer_passive_skill_transaction")]
    public UpdateUserAdventurerPassiveSkillTransactionData UpdateUserAdventurerPassiveSkillTransaction
    {
        get; init;
    } = new();
}

/// <summary>True keeps the drawn skill, false the old one.</summary>
public sealed record DecideUserAdventurerPassiveSkillChangeRequest
{
    /// <summary>
    /// Defaults to false, so a request built without setting it turns the drawn skill down.
    /// </summary>
    [JsonProperty("accepted")] public bool Accepted { get; init; }
}

public sealed record DecideUserAdventurerPassiveSkillChangeResponse
{
    [JsonProperty("user_adventurer_passive_skill")] public UserPassiveSkillData UserPassiveSkill { get; init; } = new();
    [JsonProperty("user_dungeon_adventurers")]
    public UserDungeonAdventurerData[] UserDungeonAdventurersData { get; init; } = [];
}

public sealed record AdventurerFarewellRequest
{
    [JsonProperty("user_adventurer_ids")] public uint[] UserAdventurerIds { get; init; } = [];
}

/// <summary>
/// Several adventurers can leave in one request, so the resources come as a list, where
/// AdventurerIntroduceResponse has a single one.
/// </summary>
public sealed record AdventurerFarewellResponse
{
    [JsonProperty("given_resources")] public GivenResourceData[] GivenResourceData { get; init; } = [];
}
