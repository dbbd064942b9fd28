/*
 * Ties a ranking to its event and dungeon, and names the group of rewards that applies to it.
 */
using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>An event in which players compete for the deepest room.</summary>
public sealed record EventRankingMasterData : DataBankItem
{
    [JsonProperty("event_id")] public uint EventId { get; init; }
    [JsonProperty("dungeon_id")] public uint DungeonId { get; init; }
    /// <summary>
    /// Kept apart from the EndTime of the event, so the two can differ.
    /// </summary>
    [JsonProperty("aggregate_end_at")] public DateTime AggregateEndTime { get; init; }
    [JsonProperty("event_ranking_reward_group_id")] public uint EventRankingRewardGroupId { get; init; }
    [JsonProperty("view_reward_button")] public bool IsRewardView { get; init; }
}
