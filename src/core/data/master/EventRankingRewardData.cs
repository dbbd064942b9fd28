/*
 * Describes a reward for one division of a ranking; several rows can name the same division.
 */
using Newtonsoft.Json;

namespace OSTREL.Database.Master;

public sealed record EventRankingRewardData : DataBankItem
{
    [JsonProperty("event_ranking_division_id")] public uint EventRankingDivisionId { get; init; }
    [JsonProperty("reward_type")] public string RewardType { get; init; } = "";
    [JsonProperty("reward_icon")] public string RewardIcon { get; init; } = "";
    [JsonProperty("reward_id")] public uint RewardId { get; init; }
    [JsonProperty("reward_num")] public float Num { get; init; }

    /// <summary>
    /// Parsed at each read, and an unknown word throws InvalidDataException there.
    /// </summary>
    [JsonIgnore] public EventRewardType GetRewardType => EventRewards.Parse(RewardType);
}
