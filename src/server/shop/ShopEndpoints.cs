using System.Globalization;
using static OSTREL.Database.GivenResourceData;

namespace OSTREL.Server;

/// <summary>The guild's shop: what stands on its shelves, who may buy it, and the purchase itself.</summary>
public sealed class ShopEndpoints(Shelves shelves, Rewards rewards) : IEndpoints
{
    readonly Lazy<ShopPickupImagesData[]> pictures = House.Read<ShopPickupImagesData>("shop_pickup_images");

    public void Map(Routes routes)
    {
        routes.Map(ApiTable.GetShopProduct, call => new GetShopProductResponse
        {
            ShopProductDatas = [.. shelves.OnSale(call).Where(product => call.Query("tab_type") is "" or "empty"
                || $"{product.TabType}" == call.Query("tab_type"))],
        });
        routes.Map(ApiTable.GetShopPickupImages, call => new GetShopPickupImagesResponse
        {
            ShopPickupImages = [.. pictures.Value.Where(picture =>
                picture.IsEnable && picture.SellStartAt <= call.Now && !(picture.SellEndAt <= call.Now))],
        });
        routes.Map(ApiTable.GetShopBundleGroup, call => new ShopBundlesDataResponse
        {
            ShopBundlesData = [.. MasterData.ShopBundlesData.GetAll()
                .Where(part => Times.Write(part.GroupId) == call.Query("group_id"))],
        });
        routes.Map(ApiTable.GetUserShopProducts, call => new GetUserShopProductsResponse
        {
            UserShopProductsData =
            [
                .. call.Db.Query<UserShopProductsData>(
                    "SELECT * FROM user_shop_product WHERE user_id = @player", new { player = call.Player }),
            ],
        });
        routes.Map(ApiTable.GetUserAllowListElements, call => new GetUserAllowListElementsResponse
        {
            UserAllowListElements = Permits.All(call),
        });
        routes.Map(ApiTable.ShopProductPurchase, Purchase);
    }

    /// <summary>All or nothing: whatever refuses here also puts the rest back.</summary>
    ShopProductPurchaseResponse Purchase(Call call)
    {
        var wish = call.Read<ShopProductPurchaseRequest>();
        var count = Quantity.Read(wish.PurchaseQuantity, ShopRules.MostAtOnce);
        var product = shelves.Take(call, wish.ShopProductId, count);
        CountPurchase(call, product, count);
        Belongings.Pay(
            call, product.ShopFtType, decimal.Parse(ShopRules.PriceOf(product), CultureInfo.InvariantCulture) * count);
        if (ShopRules.PermitFor(product) is { } permit)
            Permits.Use(call, permit, count);
        return new() { GivenResources = [.. Give(call, product, count)] };
    }

    static void CountPurchase(Call call, ShopProductData product, int count)
    {
        var bought = call.Db.ExecuteScalar<long>(
            """
            INSERT INTO user_shop_product (user_id, shop_product_id, purchase_quantity) VALUES (@player, @Id, @count)
            ON CONFLICT DO UPDATE SET purchase_quantity = purchase_quantity + @count RETURNING purchase_quantity
            """,
            new { player = call.Player, product.Id, count });
        Reasons.AllowanceUsedUp.Unless(product.LimitQuantity == 0 || bought <= product.LimitQuantity);
    }

    IEnumerable<GivenResourceData> Give(Call call, ShopProductData product, int count)
    {
        if (product.GetRewardType() != RewardType.Bundle)
            return [rewards.Give(call, product.RewardType, product.RewardId, count)];
        // Relic points are worth as much as a return to town would bring now.
        return MasterData.ShopBundlesData.GetGroup(product.RewardId).Select(part => rewards.Give(
            call, part.RewardType, part.RewardId, part.Num * count * (part.GetRewardType() == RewardType.Ap
                ? PrestigeEndpoints.ApOf(call, Runs.FindMain(call))
                : 1)));
    }
}
