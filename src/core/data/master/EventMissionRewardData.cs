/*
 * Describes what a mission pays: the kind, id and amount of the reward, with the kind parsed from
 * its word.
 */
using Newtonsoft.Json;

namespace OSTREL.Database.Master;

public sealed record EventMissionRewardData : DataBankItem
{
    [JsonProperty("receivable_mission")] public bool ReceivableMission { get; init; }
    [JsonProperty("reward_type")] public string RewardType { get; init; } = "";
    [JsonProperty("reward_icon")] public string RewardIcon { get; init; } = "";
    [JsonProperty("reward_id")] public uint RewardId { get; init; }
    [JsonProperty("num")] public uint Num { get; init; }

    /// <summary>
    /// An unknown word throws here, when read, not when the row is loaded.
    /// </summary>
    [JsonIgnore] public EventRewardType GetRewardType => EventRewards.Parse(RewardType);
}
