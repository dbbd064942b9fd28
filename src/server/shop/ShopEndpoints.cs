using OSTREL.Api;
using OSTREL.Database;
using OSTREL.Database.Master;

namespace OSTREL.Server;

/// <summary>What the shop has on its shelves.</summary>
public sealed class ShopEndpoints : IEndpoints
{
    readonly Lazy<ShopProductData[]> products = House.Read<ShopProductData>("shop_products");
    readonly Lazy<ShopPickupImagesData[]> pictures = House.Read<ShopPickupImagesData>("shop_pickup_images");

    public void Map(Routes routes)
    {
        routes.Map(ApiTable.GetShopProduct, call => new GetShopProductResponse
        {
            ShopProductDatas = [.. OnSale(call).Where(product => call.Query("tab_type") is "" or "empty"
                || $"{product.TabType}" == call.Query("tab_type"))],
        });
        routes.Map(ApiTable.GetShopPickupImages, call => new GetShopPickupImagesResponse
        {
            ShopPickupImages = [.. pictures.Value.Where(picture =>
                picture.IsEnable && picture.SellStartAt <= call.Now && !(picture.SellEndAt < call.Now))],
        });
        routes.Map(ApiTable.GetShopBundleGroup, call => new ShopBundlesDataResponse
        {
            ShopBundlesData = [.. MasterData.ShopBundlesData.GetAll()
                .Where(bundle => Times.Write(bundle.GroupId) == call.Query("group_id"))],
        });
    }

    IEnumerable<ShopProductData> OnSale(Call call) => products.Value
        .Where(product => product.IsEnable && product.SellStartAt <= call.Now && !(product.SellEndAt < call.Now))
        .OrderBy(product => product.Order);
}
