using Newtonsoft.Json;
using OSTREL.Shared;

namespace OSTREL.Database.Master;

/// <summary>One thing in a bundle.</summary>
public sealed record ShopBundlesData : DataBankItem
{
    [JsonProperty("group_id")] public uint GroupId { get; init; }
    [JsonProperty("name")] public string Name { get; init; } = "";
    [JsonProperty("img")] public string ImageName { get; init; } = "";
    [JsonProperty("reward_type")] public string RewardType { get; init; } = "";
    [JsonProperty("reward_id")] public uint RewardId { get; init; }
    [JsonProperty("num")] public LargeNumber Num { get; init; }
    [JsonProperty("shop_allow_list_element_id")] public uint? AllowListElementId { get; init; }

    public GivenResourceData.RewardType GetRewardType() => GivenResourceData.ConvertToRewardType(RewardType);
}

public sealed class ShopBundlesDataBank : DataBank<ShopBundlesData>
{
    public IEnumerable<ShopBundlesData> GetRewardTypeData(GivenResourceData.RewardType rewardType) =>
        GetAll().Where(row => row.GetRewardType() == rewardType);

    /// <summary>All that is in one parcel.</summary>
    public IEnumerable<ShopBundlesData> GetGroup(uint group) => GetAll().Where(row => row.GroupId == group);
}
