/*
 * Carries the JSON bodies for notifications, read marks, event missions, beginner missions and
 * rankings. Beginner missions go through two requests, one to clear them and one to receive the
 * reward; both take mission ids, and both replies bring mission rows under the key that the plain
 * query uses too.
 */
using Newtonsoft.Json;
using OSTREL.Database;

namespace OSTREL.Api;

public sealed record GetNotificationsResponse
{
    [JsonProperty("notifications")] public NotificationData[] Notifications { get; init; } = [];
}

public sealed record SpecifiedNotificationResponse
{
    [JsonProperty("notification")] public NotificationData Notification { get; init; } = new();
}

public sealed record ReadEventRequest
{
    [JsonProperty("event_id")] public uint EventId { get; init; }
}

public sealed record ReadEventResponse
{
    [JsonProperty("user_event_already_read")] public UserReadEventData UserReadEventData { get; init; } = new();
}

public sealed record GetReadEventResponse
{
    [JsonProperty("user_event_already_reads")] public UserReadEventData[] UserReadEventData { get; init; } = [];
}

public sealed record GetUserEventMissionGroupsResponse
{
    [JsonProperty("user_event_mission_groups")]
    public UserEventMissionGroup[] UserEventMissionGroups { get; init; } = [];
}

public sealed record ReceiveEventMissionRewardRequest
{
    [JsonProperty("receive_targets")]
    public ReceiveEventMissionRewardData[] ReceiveEventMissionRewardDatas { get; init; } = [];
}

/// <summary>
/// Ties reward ids to one mission group, so a request needs an entry per group: rewards 5 and 6 of
/// group 2 make one entry, and a reward of group 3 makes a second.
/// </summary>
public sealed record ReceiveEventMissionRewardData
{
    [JsonProperty("event_mission_reward_ids")] public uint[] RewardIDs { get; init; } = [];
    [JsonProperty("event_mission_group_id")] public uint EventMissionGroupId { get; init; }
}

/// <summary>
/// Brings a message and no rows; which rewards have been received is told by
/// GetReceivedEventMissionRewardResponse.
/// </summary>
public sealed record ReceiveEventMissionRewardResponse
{
    [JsonProperty("message")] public string Message { get; init; } = "";
}

public sealed record GetReceivedEventMissionRewardResponse
{
    [JsonProperty("user_received_event_mission_rewards")]
    public UserEventMissionReward[] UserEventMissionReward { get; init; } = [];
}

public sealed record GetUserBeginnerMissionsResponse
{
    [JsonProperty("user_beginner_missions")] public UserBeginnerMission[] UserBeginnerMissions { get; init; } = [];
}

public sealed record BeginnerMissionClearRequest
{
    [JsonProperty("beginner_mission_ids")] public uint[] BeginnerMissionIds { get; init; } = [];
}

public sealed record BeginnerMissionClearResponse
{
    [JsonProperty("user_beginner_missions")] public UserBeginnerMission[] UserBeginnerMissions { get; init; } = [];
}

public sealed record BeginnerMissionReceiveRewardRequest
{
    [JsonProperty("beginner_mission_ids")] public uint[] BeginnerMissionIds { get; init; } = [];
}

public sealed record BeginnerMissionReceiveRewardResponse
{
    [JsonProperty("user_beginner_missions")] public UserBeginnerMission[] UserBeginnerMissions { get; init; } = [];
    /// <summary>
    /// False when the key is missing, so the missions count as still running.
    /// </summary>
    [JsonProperty("beginner_mission_end")] public bool BeginnerMissionEnd { get; init; }
}

public sealed record GetEventRankingResultResponse
{
    [JsonProperty("event_ranking_results")] public EventRankingUserData[] EventRankingUserData { get; init; } = [];
    /// <summary>
    /// Read from total_pages like TotalPages in the adventurer lists, and 0 when missing.
    /// </summary>
    [JsonProperty("total_pages")] public int MaxPage { get; init; }
}

/// <summary>The player's own place, or null when he has none yet.</summary>
public sealed record GetEventRankingMyResultResponse
{
    /// <summary>
    /// Starts as null where other replies start with an empty object, so having no place can be
    /// told from a row full of zeros.
    /// </summary>
    [JsonProperty("event_ranking_result")] public EventRankingUserData? EventRankingUserData { get; init; }
}
