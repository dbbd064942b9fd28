/*
 * Shapes the JSON for what a player builds up over many runs: legacy items, prestige, the skill
 * board and active skills. Requests that raise levels send short rows of id and level, and the
 * rows in the replies carry more. Amounts of AP travel as text, UT differs from record to record,
 * and skill points are plain ints, so check the type before copying an amount from one record to
 * another.
 */
using Newtonsoft.Json;
using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Api;

public sealed record GetUserLegacyItemResponse
{
    [JsonProperty("user_dungeon_legacy_items")] public UserLegacyItemData[] UserLegacyItems { get; init; } = [];
}

public sealed record GetDiscoverLegacyItemRequest
{
    /// <summary>
    /// The cost as the sender knows it, in text; it starts empty, so a missing cost is not the same
    /// as a cost of zero.
    /// </summary>
    [JsonProperty("ap_cost")] public string ApCost { get; init; } = "";
}

public sealed record GetLegacyItemDiscoverResponse
{
    [JsonProperty("user_dungeon_legacy_item")] public UserLegacyItemData UserLegacyItem { get; init; } = new();
}

/// <summary>Asks for relic levels. It names the level to reach, so a request that comes twice buys once.</summary>
public sealed record LegacyItemLevelUpMultipleRequest
{
    [JsonProperty("user_dungeon_legacy_items")]
    public UserDungeonLegacyItemsRequest[] UserDungeonLegacyItems { get; init; } = [];
}

public sealed record UserDungeonLegacyItemsRequest
{
    [JsonProperty("id")] public uint Id { get; init; }
    /// <summary>
    /// The target and not the number of steps: for a relic at level 5, a value of 8 asks for three
    /// more levels, and a second copy of the request finds it at 8 already.
    /// </summary>
    [JsonProperty("level")] public int Level { get; init; }
}

/// <summary>The relics as they are now, and the relic points left.</summary>
public sealed record LegacyItemLevelUpMultipleResponse
{
    [JsonProperty("user_dungeon_legacy_items")]
    public UserDungeonLegacyItemsResponse[] UserDungeonLegacyItems { get; init; } = [];

    [JsonProperty("current_ap")] public string CurrentAp { get; init; } = "0";
}

public sealed record UserDungeonLegacyItemsResponse
{
    [JsonProperty("id")] public uint Id { get; init; }
    /// <summary>
    /// Says which legacy item the row is, while the id above is the same one the request uses for
    /// the player's own copy.
    /// </summary>
    [JsonProperty("legacy_item_id")] public uint LegacyItemId { get; init; }
    [JsonProperty("level")] public int Level { get; init; }
}

public sealed record PlayerLegacyDisassemblyRequest
{
    [JsonProperty("consumption_ut")] public double ConsumptionUt { get; init; }
}

public sealed record LegacyItemDisassemblyResponse
{
    [JsonProperty("earned_ap")] public string EarnedAp { get; init; } = "0";
}

public sealed record GetPrestigeGiveApResponse
{
    [JsonProperty("prestige_give_ap")] public string PrestigeGiveAp { get; init; } = "0";
}

public sealed record PlayerPrestigeResponse
{
    [JsonProperty("user_dungeon")] public UserDungeonData UserDungeon { get; init; } = new();
    /// <summary>
    /// Text here, while the UT spent on a restore is a LargeNumber and the UT spent on disassembly
    /// is a double.
    /// </summary>
    [JsonProperty("add_ut")] public string AddUtToken { get; init; } = "0";
}

public sealed record ResetPrestigeResponse
{
    [JsonProperty("user_dungeon_management")]
    public UserDungeonManagementData UserDungeonManagement { get; init; } = new();
}

public sealed record RestorePrestigeNumResponse
{
    [JsonProperty("user_dungeon")] public UserDungeonData UserDungeon { get; init; } = new();
    [JsonProperty("consume_ut")] public LargeNumber ConsumeUt { get; init; }
}

public sealed record GetSkillboardResponse
{
    [JsonProperty("user_dungeon_skillboards")]
    public UserDungeonSkillBoardData[] UserDungeonSkillBoards { get; init; } = [];
}

public sealed record LevelUpSkillBoardRequest
{
    /// <summary>
    /// Uses the same key as the reply but a smaller row, with just the board and its level. The two
    /// row types are not interchangeable.
    /// </summary>
    [JsonProperty("user_dungeon_skillboards")]
    public RequestUserDungeonSkillBoardData[] UserDungeonSkillBoards { get; init; } = [];
    /// <summary>
    /// One cost for the whole request, not one for each board.
    /// </summary>
    [JsonProperty("cost_skill_point")] public int CostSkillPoint { get; init; }
}

public sealed record RequestUserDungeonSkillBoardData
{
    [JsonProperty("skillboard_id")] public uint SkillBoardId { get; init; }
    [JsonProperty("level")] public int Level { get; init; }
}

public sealed record LevelUpSkillBoardResponse
{
    [JsonProperty("user_dungeon_skillboards")]
    public UserDungeonSkillBoardData[] UserDungeonSkillBoards { get; init; } = [];
}

public sealed record ResetSkillBoardResponse
{
    /// <summary>
    /// The reply brings no boards, just the points, so the caller has to update its own boards.
    /// </summary>
    [JsonProperty("add_skill_point")] public int AddSkillPoint { get; init; }
}

public sealed record GetUserActiveSkillResponse
{
    [JsonProperty("user_dungeon_active_skills")] public UserActiveSkillData[] UserActiveSkills { get; init; } = [];
}
