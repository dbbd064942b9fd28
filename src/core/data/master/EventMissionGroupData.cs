/*
 * Describes a group of event missions by kind and reset rhythm, both kept as words and parsed at
 * each read.
 */
using Newtonsoft.Json;
using OSTREL.Common;

namespace OSTREL.Database.Master;

/// <summary>Missions of one kind, counted together.</summary>
public sealed record EventMissionGroupData : DataBankItem
{
    [JsonProperty("dungeon_id")] public int? DungeonId { get; init; }
    [JsonProperty("event_id")] public int EventId { get; init; }
    [JsonProperty("mission_type")] public string MissionType { get; init; } = "";
    [JsonProperty("reset_type")] public string ResetType { get; init; } = "";
    [JsonProperty("event_mission_bundle_id")] public uint EventMissionBundleId { get; init; }

    /// <summary>
    /// The fallback is named because None is not the default value of this enum; Floor is.
    /// </summary>
    [JsonIgnore]
    public MissionTypeEnum GetMissionTypeEnum => EnumStringMapper.FromWord(MissionType, MissionTypeEnum.None);

    [JsonIgnore] public ResetTypeEnum GetResetTypeEnum => EnumStringMapper.FromWord<ResetTypeEnum>(ResetType);

    public enum MissionTypeEnum
    {
        /// <summary>
        /// None comes last and has the value 7, while Floor is 0, so an unset variable of this type
        /// reads as Floor.
        /// </summary>
        Floor, Prestige, Login, BossDefeat, DeepestRoom, DungeonEffectAdventurerNum, Treasure, None,
    }

    public enum ResetTypeEnum { None, Daily, Weekly }
}
