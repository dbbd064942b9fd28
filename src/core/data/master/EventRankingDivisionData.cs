using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>Ranks that get the same rewards. A last rank of -1 leaves the division open.</summary>
public sealed record EventRankingDivisionData : DataBankItem
{
    [JsonProperty("event_ranking_reward_group_id")] public int EventRankingRewardGroupId { get; init; }
    [JsonProperty("max_rank")] public int MaxRank { get; init; }
    [JsonProperty("min_rank")] public int? MinRank { get; init; }
}
