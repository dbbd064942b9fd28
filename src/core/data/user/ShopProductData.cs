/*
 * Describes the goods of the shop and picks out those that give a certain kind of reward. The kind
 * arrives as text and stays so in the row; GetRewardType converts it whenever it is asked, and the
 * helper filters through that same conversion.
 */
using Newtonsoft.Json;
using OSTREL.Shared;

namespace OSTREL.Database;

/// <summary>
/// The first member is what a product gets when its JSON names no tab, so keep empty at zero.
/// </summary>
public enum ShopTabType { empty, pickup_top, pickup, adventurers, items }
public enum ShopBadgeType { nothing, sale, new_product, cashback, recommend }

/// <summary>Something the shop sells. Name and description may be JSON with one text for each language.</summary>
public sealed record ShopProductData : DataBankItem
{
    [JsonProperty("enable")] public bool IsEnable { get; init; }
    [JsonProperty("tab_type")] public ShopTabType TabType { get; init; }
    [JsonProperty("reward_type")] public string RewardType { get; init; } = "";
    [JsonProperty("reward_id")] public uint RewardId { get; init; }
    [JsonProperty("order")] public uint Order { get; init; }
    [JsonProperty("shop_ft_type")] public string ShopFtType { get; init; } = "";
    [JsonProperty("price")] public string Price { get; init; } = "";
    [JsonProperty("sale_price")] public string SalePrice { get; init; } = "";
    /// <summary>
    /// Can be null as well as nothing, so code that looks for a badge has to treat both as none.
    /// </summary>
    [JsonProperty("shop_badge")] public ShopBadgeType? ShopBadgeType { get; init; }
    [JsonProperty("product_name")] public string ProductName { get; init; } = "";
    [JsonProperty("product_description")] public string ProductDescription { get; init; } = "";
    [JsonProperty("limit_quantity")] public uint LimitQuantity { get; init; }
    [JsonProperty("sell_start_at")] public DateTime SellStartAt { get; init; }
    [JsonProperty("sell_end_at")] public DateTime? SellEndAt { get; init; }
    [JsonProperty("expected_quantity")] public LargeNumber Quantity { get; init; }

    /// <summary>
    /// Converts anew on each call and stores nothing, so the result follows RewardType even in a
    /// copy made with a with expression.
    /// </summary>
    public GivenResourceData.RewardType GetRewardType() => GivenResourceData.ConvertToRewardType(RewardType);
}

public static class ShopProductDataHelper
{
    /// <summary>
    /// Filters lazily: the conversion runs while the result is enumerated, and again on each
    /// further pass. The order of the products is kept, and no match gives an empty sequence, not
    /// null.
    /// </summary>
    public static IEnumerable<ShopProductData> GetRewardTypeData(
        ShopProductData[] products, GivenResourceData.RewardType rewardType) =>
        products.Where(product => product.GetRewardType() == rewardType);
}
