/*
 * Shapes the JSON for the party of a dungeon run, its saved presets and its mimics. An update
 * sends slim pairs of slot and adventurer, and the replies about slots bring back full slot rows.
 * Presets are addressed by number when they are requested or renamed, and come back as whole
 * preset records. The mimic records at the end cover listing the mimics and opening one.
 */
using Newtonsoft.Json;
using OSTREL.Database;

namespace OSTREL.Api;

public sealed record UpdatePartyRequest
{
    [JsonProperty("user_dungeon_party_slots")] public UserDungeonPartySlot[] UserDungeonPartySlots { get; init; } = [];

    /// <summary>
    /// Carries just the assignment. Level and enabled state are not part of it, so a caller can't
    /// change them through this request.
    /// </summary>
    public sealed record UserDungeonPartySlot
    {
        [JsonProperty("party_slot_id")] public int PartySlotId { get; init; }
        [JsonProperty("user_adventurer_id")] public uint UserAdventurerId { get; init; }
    }
}

public sealed record UpdatePartyResponse
{
    [JsonProperty("user_dungeon_party_slots")]
    public UserDungeonPartySlotData[] UserDungeonPartySlots { get; init; } = [];
}

/// <summary>
/// Has the same key and row type as the update, unlock and preset load replies, so a change to the
/// slot format has to be made in all four.
/// </summary>
public sealed record GetPartySlotResponse
{
    [JsonProperty("user_dungeon_party_slots")]
    public UserDungeonPartySlotData[] UserDungeonPartySlots { get; init; } = [];
}

public sealed record UnlockPartyResponse
{
    [JsonProperty("user_dungeon_party_slots")]
    public UserDungeonPartySlotData[] UserDungeonPartySlots { get; init; } = [];
}

public sealed record PartyPresetLoadResponse
{
    [JsonProperty("user_dungeon_party_slots")]
    public UserDungeonPartySlotData[] UserDungeonPartySlots { get; init; } = [];
}

public sealed record PartyPresetRequest
{
    [JsonProperty("preset_num")] public int PresetNum { get; init; }
}

public sealed record PartyPresetRenameRequest
{
    [JsonProperty("preset_num")] public int PresetNum { get; init; }
    [JsonProperty("name")] public string Name { get; init; } = "";
}

public sealed record PartyPresetSaveResponse
{
    [JsonProperty("user_party_preset")] public UserPartyPresetData UserPartyPreset { get; init; } = new();
}

public sealed record GetUserPartyPresetResponse
{
    [JsonProperty("user_party_presets")] public UserPartyPresetData[] UserPartyPresets { get; init; } = [];
}

/// <summary>
/// The two lists have different row types, so an adventurer's data has to be joined from both by
/// the reader.
/// </summary>
public sealed record GetPartyPresetAdventurersResponse
{
    [JsonProperty("user_adventurers")] public UserAdventurerData[] UserAdventurers { get; init; } = [];
    [JsonProperty("user_dungeon_adventurers")]
    public UserDungeonAdventurerData[] UserDungeonAdventurers { get; init; } = [];
}

public sealed record GetUserMimicsResponse
{
    [JsonProperty("user_dungeon_mimics")] public UserMimicData[] UserMimics { get; init; } = [];
}

public sealed record MimicOpenReqest
{
    [JsonProperty("mimic_id")] public uint MimicId { get; init; }
    [JsonProperty("current_room_num")] public uint CurrentRoomNum { get; init; }
    /// <summary>
    /// Ids of skill levels, not of skills; empty when none are sent.
    /// </summary>
    [JsonProperty("active_skill_level_ids")] public uint[] ActiveSkillLevelIds { get; init; } = [];
    [JsonProperty("temporary_bonus_gold")] public bool TemporaryBonusGold { get; init; }
}

public sealed record MimicOpenResponse
{
    [JsonProperty("user_dungeon_mimic")] public UserMimicData UserMimic { get; init; } = new();
    /// <summary>
    /// The key is singular although it holds an array, and it differs from the "given_resources" of
    /// other replies. Changing it would leave the array empty.
    /// </summary>
    [JsonProperty("given_resource")] public GivenResourceData[] GivenResources { get; init; } = [];
}
