using Newtonsoft.Json;

namespace OSTREL.Database;

/// <summary>How far the player is with a group of missions.</summary>
public sealed record UserEventMissionGroup : DataBankItem
{
    [JsonProperty("user_id")] public uint UserId { get; init; }
    [JsonProperty("event_mission_group_id")] public int EventMissionGroupId { get; init; }
    [JsonProperty("current_progress")] public int Progress { get; init; }
    [JsonProperty("current_received_event_mission_reward_ids")]
    public uint[] ReceivedEventMissionRewardIds { get; init; } = [];
}

/// <summary>A reward he has taken.</summary>
public sealed record UserEventMissionReward : DataBankItem
{
    [JsonProperty("user_id")] public uint UserId { get; init; }
    [JsonProperty("event_mission_reward_id")] public uint EventMissionRewardId { get; init; }
}
