using OSTREL.Database.Master;
using static OSTREL.Database.GivenResourceData;

namespace OSTREL.Database;

/// <summary>What the shop asks for besides the price.</summary>
public static class ShopRules
{
    /// <summary>
    /// The most of one product that can be bought at once: more than anybody needs, and not enough to keep the shop
    /// busy.
    /// </summary>
    public const int MostAtOnce = 1000;

    /// <summary>For a product without a limit.</summary>
    public const int Unlimited = -1;

    /// <summary>The permit without which nobody can buy this; null when everybody can.</summary>
    public static uint? PermitFor(ShopProductData product) => product.GetRewardType() switch
    {
        RewardType.Bundle => PermitFor(MasterData.ShopBundlesData.GetGroup(product.RewardId)),
        RewardType.Item when MasterData.Item.TryGetData(product.RewardId, out var item) => item.ShopAllowListElementId,
        RewardType.ItemBox when MasterData.ItemBoxData.TryGetData(product.RewardId, out var box) =>
            box.ShopAllowListElementId,
        _ => null,
    };

    /// <summary>One permit opens a whole parcel.</summary>
    public static uint? PermitFor(IEnumerable<ShopBundlesData> parcel) =>
        parcel.FirstOrDefault(part => part.AllowListElementId is not null)?.AllowListElementId;

    /// <summary>What one of it costs now.</summary>
    public static string PriceOf(ShopProductData product) =>
        product.SalePrice is { Length: > 0 } reduced ? reduced : product.Price;

    public static bool IsOnSale(this ShopProductData product, DateTime now) =>
        product.IsEnable && product.SellStartAt <= now && !(product.SellEndAt <= now);

    public static bool CanBeUsed(this UserAllowListElementData permit, DateTime now) =>
        permit.PurchasableNum > 0 && now < permit.EndAt;
}
