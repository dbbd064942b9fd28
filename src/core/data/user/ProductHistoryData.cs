/*
 * Records finished trades and keeps the player's purchases apart from his sales. Both sides use
 * the same row type, and only the bank a row is put into tells which side it belongs to.
 */
using Newtonsoft.Json;

namespace OSTREL.Database;

/// <summary>A trade of the past.</summary>
public sealed record ProductHistoryData : DataBankItem
{
    [JsonProperty("seller_user_hash")] public string SellerUserHash { get; init; } = "";
    [JsonProperty("seller_name")] public string SellerUserName { get; init; } = "";
    [JsonProperty("buyer_user_hash")] public string BuyerUserHash { get; init; } = "";
    [JsonProperty("buyer_name")] public string BuyerUserName { get; init; } = "";
    [JsonProperty("product_type")] public MarketProductType ProductType { get; init; }
    [JsonProperty("product_id")] public uint ProductId { get; init; }
    [JsonProperty("purchase_quantity")] public int Quantity { get; init; }
    [JsonProperty("price")] public string Price { get; init; } = "";
    [JsonProperty("is_read")] public bool IsRead { get; init; }
    [JsonProperty("created_at")] public DateTime CreatedAt { get; init; }
    [JsonProperty("name")] public string Name { get; init; } = "";
    /// <summary>
    /// Null when the trade came without a detail, so check it before use.
    /// </summary>
    [JsonProperty("detail")] public MarketProductDetail? MarketProductDetail { get; init; }
}

/// <summary>
/// Needs to be a type of its own, because PlayerData finds banks by type: with a plain
/// DataBank&lt;ProductHistoryData&gt; on both sides, bought and sold rows would land in one bank.
/// </summary>
public sealed class UserBoughtProductDataBank : DataBank<ProductHistoryData>
{
    public void UpdateData(ProductHistoryData row) => AddOrUpdateData(row);
}

public sealed class UserSoldProductDataBank : DataBank<ProductHistoryData>
{
    public void UpdateData(ProductHistoryData row) => AddOrUpdateData(row);
}
