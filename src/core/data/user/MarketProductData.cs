using Newtonsoft.Json;
using OSTREL.Shared;

namespace OSTREL.Database;

/// <summary>Something that a player offers to the others.</summary>
public sealed record MarketProductData : DataBankItem
{
    [JsonProperty("seller_user_hash")] public string SellerUserHash { get; init; } = "";
    [JsonProperty("seller_name")] public string SellerUserName { get; init; } = "";
    [JsonProperty("product_type")] public MarketProductType MarketProductType { get; init; }
    [JsonProperty("product_id")] public uint ProductId { get; init; }
    [JsonProperty("price")] public string Price { get; init; } = "";
    [JsonProperty("expected_quantity")] public LargeNumber Quantity { get; init; }
    [JsonProperty("favorite_num")] public uint FavoriteNum { get; init; }
    [JsonProperty("sell_end_at")] public DateTime SellEndAt { get; init; }
    [JsonProperty("detail")] public MarketProductDetail? MarketProductDetail { get; init; }
}

public sealed class UserSellAdventurerProductDataBank : DataBank<MarketProductData>
{
    public void UpdateData(MarketProductData row) => AddOrUpdateData(row);
}

public sealed class UserSellItemProductDataBank : DataBank<MarketProductData>
{
    public void UpdateData(MarketProductData row) => AddOrUpdateData(row);
}
