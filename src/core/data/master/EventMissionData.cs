using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>How much a mission asks for, and its reward.</summary>
public sealed record EventMissionData : DataBankItem
{
    [JsonProperty("achievement_criteria")] public int AchievementCriteria { get; init; }
    [JsonProperty("event_mission_reward_id")] public uint EventMissionRewardId { get; init; }
    [JsonProperty("event_mission_bundle_id")] public uint EventMissionBundleId { get; init; }
}
