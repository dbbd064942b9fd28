using System.Globalization;
using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>All that a box can hold, to be shown.</summary>
public sealed record ItemBoxLotteryDetailsData : DataBankItem
{
    [JsonProperty("item_box_id")] public uint ItemBoxId { get; init; }
    [JsonProperty("lottery_resources")]
    public ItemBoxLotteryResourcesData[] ItemBoxLotteryResourcesData { get; init; } = [];
}

public sealed record ItemBoxLotteryResourcesData
{
    [JsonProperty("num")] public string RewardNum { get; init; } = "";
    [JsonProperty("reward_id")] public uint Id { get; init; }
    [JsonProperty("reward_type")] public string Type { get; init; } = "";

    [JsonIgnore] public GivenResourceData.RewardType GetRewardType => GivenResourceData.ConvertToRewardType(Type);

    public int RewardNumToInit() => (int)double.Parse(RewardNum, CultureInfo.InvariantCulture);
}
