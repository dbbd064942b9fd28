namespace OSTREL.InGame;

/// <summary>What an offer takes, and what the player has of that.</summary>
sealed class ShopOffer(ShopProductData product, ShopLooks.Purse purse)
{
    public AssetType Currency { get; } = SpendingWalletContents.ToAssetType(product.ShopFtType);
    public LargeNumber Price { get; } = LargeNumberExtra.Parse(ShopRules.PriceOf(product));

    /// <summary>How many permits can be used for this; null when it takes none.</summary>
    public int? Permits { get; } = ShopRules.PermitFor(product) is { } kind
        ? PlayerData.UserAllowListElements.GetAll()
            .Where(permit => permit.ShopAllowListElementId == kind && permit.CanBeUsed(GameTimer.Now))
            .Sum(permit => permit.PurchasableNum)
        : null;

    /// <summary>How many of those that are meant for him he has not had yet; null when there is no limit.</summary>
    int? Allowed { get; } = product.LimitQuantity == 0
        ? null
        : (int)Math.Max(
            0,
            product.LimitQuantity - (long)PlayerData.UserShopProducts.GetPurchaseQuantityFromShopProductId(product.Id));

    LargeNumber Affordable => Price > 0 ? LargeNumber.Floor(purse.Of(Currency) / Price) : ShopRules.MostAtOnce;

    public string Limit => Allowed switch
    {
        null => "",
        0 => Localizer.GetString("SHOP_LIMIT_REACHED"),
        { } left => Localizer.GetStringFormat("SHOP_LIMIT", left),
    };

    public bool IsSoldOut => LargeNumber.Floor(product.Quantity) == 0;

    /// <summary>No money buys another one: there is none, or none for him.</summary>
    public bool IsGone => IsSoldOut || Allowed == 0;

    /// <summary>How many the player can have at once.</summary>
    public int Most => (int)new[]
    {
        Affordable, Permits ?? ShopRules.MostAtOnce, Allowed ?? ShopRules.MostAtOnce, ShopRules.MostAtOnce,
        product.Quantity == ShopRules.Unlimited ? ShopRules.MostAtOnce : LargeNumber.Floor(product.Quantity),
    }.Aggregate(LargeNumber.Min);

    /// <summary>How to come by what is missing.</summary>
    public string Advice => Most > 0 ? "" : Localizer.GetString(
        IsSoldOut ? "SHOP_ADVICE_SOLDOUT"
        : Permits == 0 ? "SHOP_ADVICE_PERMIT"
        : Allowed == 0 ? "SHOP_ADVICE_LIMIT"
        : Currency == AssetType.UT ? "SHOP_ADVICE_UT"
        : "SHOP_ADVICE_COINS");
}
