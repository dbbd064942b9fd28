/*
 * Collects the ids by which one dungeon picks its rows in other tables; DungeonData reaches it
 * through its DungeonDetailId.
 */
using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>Which groups of other tables a dungeon uses.</summary>
public sealed record DungeonDetailData : DataBankItem
{
    [JsonProperty("skillboard_group_id")] public uint SkillBoardGroupId { get; init; }
    [JsonProperty("mimic_group_id")] public uint MimicGroupId { get; init; }
    [JsonProperty("dungeon_initial_enter_bonus_id")] public uint DungeonInitialEnterBonusId { get; init; }
    [JsonProperty("adventurer_dungeon_effect_group_id")] public uint AdventurerDungeonEffectGroupId { get; init; }
    [JsonProperty("adventurer_override_passive_skill_effect_group_id")]
    public uint AdventurerOverridePassiveSkillEffectGroupId { get; init; }
    /// <summary>
    /// A GroupId of FloorGroupData, as NextFloor expects it, and not the id of a floor or of a
    /// single place in the cycle.
    /// </summary>
    [JsonProperty("floor_group_group_id")] public uint FloorDataGroupId { get; init; }
    [JsonProperty("legacy_item_group_id")] public uint LegacyItemGroupId { get; init; }
}
