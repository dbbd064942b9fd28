/*
 * Builds the calls for the player market: searching listings, buying, keeping favourites, putting
 * something up for sale and withdrawing it. Searches all pass through GetMarketProduct and sales
 * through CreateMarketProduct; the narrower methods only fix the filter mode or product type.
 * Amounts and prices are LargeNumber values sent as text. Calls that act on an existing listing or
 * favourite also take a command for errors, which is handed to Call.
 */
namespace OSTREL.Api;

public abstract partial class ApiList
{
    /// <summary>
    /// All five pairs are sent on each search, whatever their values. The filter mode is written as
    /// its enum member's name, so FilterMode.items becomes "items" and renaming a member changes
    /// the request. The flag is spelled out because formatting a bool in C# gives "True" or "False"
    /// with a capital.
    /// </summary>
    public static Task<ApiResult> GetMarketProduct(
        CancellationToken ct, int page, FilterMode filterMode, string fliter, string orderBy, bool excludeSoldOut) =>
        Call(ApiTable.GetMarketProduct, ct, query:
        [
            ("page", $"{page}"), ("filter_mode", $"{filterMode}"), ("filter", fliter), ("order", orderBy),
            ("exclude_sold_out", excludeSoldOut ? "true" : "false"),
        ]);

    public static Task<ApiResult> GetMarketProductAdv(
        CancellationToken ct, int page, string fliter, string orderBy, bool excludeSoldOut) =>
        GetMarketProduct(ct, page, FilterMode.adventurers, fliter, orderBy, excludeSoldOut);

    public static Task<ApiResult> GetMarketProductItems(
        CancellationToken ct, int page, string fliter, string orderBy, bool excludeSoldOut) =>
        GetMarketProduct(ct, page, FilterMode.items, fliter, orderBy, excludeSoldOut);

    /// <summary>
    /// Differs from the other two searches only in the mode: the filter text is passed on
    /// unchanged, so it must already be in the form that the ids mode expects.
    /// </summary>
    public static Task<ApiResult> GetMarketProductIds(
        CancellationToken ct, int page, string fliter, string orderBy, bool excludeSoldOut) =>
        GetMarketProduct(ct, page, FilterMode.ids, fliter, orderBy, excludeSoldOut);

    /// <param name="productId">The listing's id.</param>
    public static Task<ApiResult> MarketProductPurchase(
        CancellationToken ct, uint productId, LargeNumber quantity, Command errorCommand) =>
        Call(ApiTable.MarketProductPurchase, ct, errorCommand: errorCommand, body: new MarketProductPurchaseRequest
        {
            MarketProductId = productId, PurchaseQuantity = quantity.ToString(),
        });

    public static Task<ApiResult> GetFavoriteMarketProduct(CancellationToken ct) =>
        Call(ApiTable.GetFavoriteMarketProduct, ct);

    /// <param name="productId">The listing's id.</param>
    public static Task<ApiResult> CreateFavoriteMarketProduct(
        CancellationToken ct, uint productId, Command errorComand) =>
        Call(ApiTable.CreateFavoriteMarketProduct, ct, errorCommand: errorComand,
            body: new CreateFavoriteMarketProductRequest { ProductId = productId });

    /// <param name="id">Of the favourite, not of the listing.</param>
    public static Task<ApiResult> DeleteFavoriteMarketProduct(CancellationToken ct, uint id, Command errorComand) =>
        Call(ApiTable.DeleteFavoriteMarketProduct, ct, [id], errorCommand: errorComand);

    /// <summary>
    /// Here productId names the thing being sold and is sent as SellProductId; it is not a
    /// listing's id, as it is in MarketProductPurchase. The type tells the server which sort of
    /// thing the id belongs to, and is sent by its enum name, for example "user_item". The number
    /// and the type must therefore match, and renaming a member changes the request.
    /// </summary>
    public static Task<ApiResult> CreateMarketProduct(
        CancellationToken ct, ProductType type, uint productId, LargeNumber price, LargeNumber quantity,
        uint duration) =>
        Call(ApiTable.CreateMarketProduct, ct, body: new CreateMarketProductRequest
        {
            ProductType = $"{type}", SellProductId = productId,
            Quantity = quantity.ToString(), Price = price.ToString(), Duration = duration,
        });

    public static Task<ApiResult> CreateMarketAdvProduct(
        CancellationToken ct, uint productId, LargeNumber price, LargeNumber quantity, uint duration) =>
        CreateMarketProduct(ct, ProductType.user_adventurer, productId, price, quantity, duration);

    public static Task<ApiResult> CreateMarketItemProduct(
        CancellationToken ct, uint productId, LargeNumber price, LargeNumber quantity, uint duration) =>
        CreateMarketProduct(ct, ProductType.user_item, productId, price, quantity, duration);

    /// <summary>
    /// Takes the same uint as the adventurer and item versions, so only the choice of method tells
    /// an item box from an item with the same number.
    /// </summary>
    public static Task<ApiResult> CreateMarketItemBoxProduct(
        CancellationToken ct, uint productId, LargeNumber price, LargeNumber quantity, uint duration) =>
        CreateMarketProduct(ct, ProductType.user_item_box, productId, price, quantity, duration);

    /// <summary>
    /// The id goes in the argument list and there is no body, as in DeleteFavoriteMarketProduct,
    /// but that one wants a favourite's id.
    /// </summary>
    public static Task<ApiResult> SuspendMarketProduct(CancellationToken ct, uint productId, Command errorComand) =>
        Call(ApiTable.SuspendMarketProduct, ct, [productId], errorCommand: errorComand);

    public static Task<ApiResult> GetMarketSellAdventurers(CancellationToken ct) =>
        Call(ApiTable.GetMarketSellAdventurers, ct);

    public static Task<ApiResult> GetMarketSellItems(CancellationToken ct) => Call(ApiTable.GetMarketSellItems, ct);

    public static Task<ApiResult> GetUserBoughtMarketProducts(CancellationToken ct) =>
        Call(ApiTable.GetUserBoughtMarketProducts, ct);

    public static Task<ApiResult> GetUserSoldMarketProducts(CancellationToken ct) =>
        Call(ApiTable.GetUserSoldMarketProducts, ct);
}
