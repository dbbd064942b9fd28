namespace OSTREL.Api;

public abstract partial class ApiList
{
    public static Task<ApiResult> GetShopProduct(ShopTabType shopTabType, CancellationToken ct) =>
        Call(ApiTable.GetShopProduct, ct, query: [("tab_type", $"{shopTabType}")]);

    public static Task<ApiResult> GetShopPickupImages(CancellationToken ct) => Call(ApiTable.GetShopPickupImages, ct);

    public static Task<ApiResult> GetShopBundleGroup(uint groupId, CancellationToken ct) =>
        Call(ApiTable.GetShopBundleGroup, ct, query: [("group_id", $"{groupId}")]);

    public static async Task<ApiResult> ShopProductPurchase(
        uint productId, LargeNumber purchaseQuantity, CancellationToken ct, Command errorCommand)
    {
        var result = await Call(ApiTable.ShopProductPurchase, ct, errorCommand: errorCommand,
            body: new ShopProductPurchaseRequest
            {
                ShopProductId = productId, PurchaseQuantity = purchaseQuantity.ToString(),
            });
        if (result.IsSuccessful)
            Log.KPIInfo("20_purchase");
        return result;
    }

    public static Task<ApiResult> GetUserShopProducts(CancellationToken ct) => Call(ApiTable.GetUserShopProducts, ct);

    public static Task<ApiResult> GetUserAllowListElements(CancellationToken ct) =>
        Call(ApiTable.GetUserAllowListElements, ct);
}
