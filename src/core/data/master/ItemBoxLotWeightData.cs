using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>A prize and its share of the group.</summary>
public sealed record ItemBoxLotWeightData : DataBankItem
{
    [JsonProperty("lot_group")] public int LotGroup { get; init; }
    [JsonProperty("headline")] public string HeadLine { get; init; } = "";
    [JsonProperty("weight")] public int Weight { get; init; }
    [JsonProperty("reward_type")] public string RewardType { get; init; } = "";
    [JsonProperty("reward_id")] public uint RewardId { get; init; }
    [JsonProperty("num")] public double Num { get; init; }
}
