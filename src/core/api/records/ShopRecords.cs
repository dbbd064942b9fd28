/*
 * Shapes the JSON for the shop: products, pickup images, purchases, the player's own shop products
 * and allow list entries.
 */
using Newtonsoft.Json;
using OSTREL.Database;

namespace OSTREL.Api;

public sealed record GetShopProductResponse
{
    [JsonProperty("shop_products")] public ShopProductData[] ShopProductDatas { get; init; } = [];
}

public sealed record GetShopPickupImagesResponse
{
    [JsonProperty("shop_pickup_images")] public ShopPickupImagesData[] ShopPickupImages { get; init; } = [];
}

public sealed record ShopProductPurchaseRequest
{
    [JsonProperty("shop_product_id")] public uint ShopProductId { get; init; }
    /// <summary>
    /// Text that starts empty, so the reader has to parse it and handle a missing quantity.
    /// </summary>
    [JsonProperty("purchase_quantity")] public string PurchaseQuantity { get; init; } = "";
}

public sealed record ShopProductPurchaseResponse
{
    /// <summary>
    /// An array, since one product can give several resources; empty when the JSON lists none.
    /// </summary>
    [JsonProperty("given_resources")] public GivenResourceData[] GivenResources { get; init; } = [];
}

public sealed record GetUserShopProductsResponse
{
    [JsonProperty("user_shop_products")] public UserShopProductsData[] UserShopProductsData { get; init; } = [];
}

public sealed record GetUserAllowListElementsResponse
{
    [JsonProperty("user_shop_allow_list_elements")]
    public UserAllowListElementData[] UserAllowListElements { get; init; } = [];
}
