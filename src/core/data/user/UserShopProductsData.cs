using Newtonsoft.Json;

namespace OSTREL.Database;

/// <summary>How much of a product the player has bought.</summary>
public sealed record UserShopProductsData : DataBankItem
{
    [JsonProperty("shop_product_id")] public uint ShopProductId { get; init; }
    [JsonProperty("purchase_quantity")] public uint PurchaseQuantity { get; init; }
}

public sealed class UserShopProductsDataBank : DataBank<UserShopProductsData>
{
    public uint GetPurchaseQuantityFromShopProductId(uint shopProductId) =>
        GetAll().FirstOrDefault(row => row.ShopProductId == shopProductId)?.PurchaseQuantity ?? 0;
}
