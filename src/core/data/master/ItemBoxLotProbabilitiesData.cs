/*
 * Describes one prize of a box lottery with its kind, id, amount and chance; rows with the same
 * LotGroup belong together.
 */
using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>A prize and its chance in percent.</summary>
public sealed record ItemBoxLotProbabilitiesData : DataBankItem
{
    [JsonProperty("lot_group")] public uint LotGroup { get; init; }
    [JsonProperty("headline")] public string HeadLine { get; init; } = "";
    /// <summary>
    /// In percent, so 0.5 means one in 200, not one in two.
    /// </summary>
    [JsonProperty("probability")] public double Probability { get; init; }
    [JsonProperty("reward_type")] public string RewardType { get; init; } = "";
    [JsonProperty("reward_id")] public uint RewardId { get; init; }
    [JsonProperty("num")] public double Num { get; init; }
}
