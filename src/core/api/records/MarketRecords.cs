/*
 * Shapes the JSON for the player market: listing products, buying, selling, cancelling, favorites
 * and the two trade logs. Quantities and prices in the requests travel as text, so the sender and
 * the reader must agree on the number format, and nothing is parsed or checked here. Products on
 * sale use one row type and finished trades another, and a purchase answers with both.
 */
using Newtonsoft.Json;
using OSTREL.Database;

namespace OSTREL.Api;

public sealed record GetMarketProductResponse
{
    [JsonProperty("market_products")] public MarketProductData[] MarketProductDatas { get; init; } = [];
}

public sealed record MarketProductPurchaseRequest
{
    [JsonProperty("market_product_id")] public uint MarketProductId { get; init; }
    /// <summary>
    /// Starts empty and not as "0", so a missing quantity can be told from a quantity of zero.
    /// </summary>
    [JsonProperty("purchase_quantity")] public string PurchaseQuantity { get; init; } = "";
}

public sealed record MarketProductPurchaseResponse
{
    /// <summary>
    /// The trade as it goes into the history, beside the product it was made on.
    /// </summary>
    [JsonProperty("user_market_product")] public ProductHistoryData ProductHistoryData { get; init; } = new();
    [JsonProperty("market_product")] public MarketProductData MarketProductData { get; init; } = new();
}

public sealed record GetFavoriteMarketProductResponse
{
    [JsonProperty("user_favorite_market_products")]
    public UserFavoriteMarketProductData[] UserFavoriteMarketProducts { get; init; } = [];
}

public sealed record CreateFavoriteMarketProductRequest
{
    /// <summary>
    /// Names the product itself, whereas a purchase names the market listing.
    /// </summary>
    [JsonProperty("product_id")] public uint ProductId { get; init; }
}

public sealed record CreateFavoriteMarketProductResponse
{
    [JsonProperty("user_favorite_market_product")]
    public UserFavoriteMarketProductData UserFavoriteMarketProductData { get; init; } = new();
}

public sealed record DeleteFavoriteMarketProductResponse
{
    [JsonProperty("message")] public string Message { get; init; } = "";
}

/// <summary>The duration is in days.</summary>
public sealed record CreateMarketProductRequest
{
    [JsonProperty("product_type")] public string ProductType { get; init; } = "";
    [JsonProperty("sell_product_id")] public uint SellProductId { get; init; }
    [JsonProperty("quantity")] public string Quantity { get; init; } = "";
    [JsonProperty("price")] public string Price { get; init; } = "";
    [JsonProperty("duration")] public uint Duration { get; init; }
}

public sealed record CreateMarketProductResponse
{
    [JsonProperty("market_product")] public MarketProductData UserMarketProductData { get; init; } = new();
}

public sealed record SuspensionMarketProductResponse
{
    [JsonProperty("cancelled_market_product")] public MarketProductData CancelMarketProduct { get; init; } = new();
}

public sealed record GetUserBoughtLogResponse
{
    /// <summary>
    /// Bought and sold logs share one row type, and just the JSON key tells the two replies apart.
    /// </summary>
    [JsonProperty("bought_user_market_products")]
    public ProductHistoryData[] UserBoughtMarketProducts { get; init; } = [];
}

public sealed record GetUserSoldLogResponse
{
    [JsonProperty("sold_user_market_products")] public ProductHistoryData[] UserSoldMarketProducts { get; init; } = [];
}
