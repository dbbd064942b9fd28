using OSTREL.SpendingWallet;
using static OSTREL.Database.GivenResourceData;
using static OSTREL.InGame.ShopTabInfoRunner;

namespace OSTREL.InGame;

/// <summary>What the player reads about an offer, and how many he can have of it.</summary>
public static class ShopLooks
{
    /// <summary>What the player can pay with.</summary>
    public readonly record struct Purse(LargeNumber Ut, LargeNumber Coins)
    {
        public LargeNumber Of(AssetType type) => type == AssetType.UT ? Ut : Coins;
    }

    public static Purse PurseOf(ReadOnlyWorld world) =>
        world.Entities.First<UserState>().Unwrap(user => new Purse(user.Ut, user.MATIC), default);

    public static string IconOf(AssetType type) => type switch
    {
        AssetType.UT => "token_ut",
        AssetType.GT => "token_gt",
        _ => "coin_chain",
    };

    /// <summary>1,284.50, as balances are written too.</summary>
    public static string TextOf(LargeNumber price, bool isFee = false)
    {
        if (price == 0)
            return "0";
        var text = LargeNumberExtra.FixShopTokenValue(price, isFee);
        for (var place = text.IndexOf('.') - 3; place > 0; place -= 3)
            text = text.Insert(place, ",");
        return text;
    }

    /// <summary>Few know the coin of the caravans, so its name follows the price.</summary>
    public static string NamedPrice(string currency, string price) =>
        currency == IconOf(AssetType.MATIC) ? $"{price} {WalletTexts.AssetTypeToString(AssetType.MATIC)}" : price;

    /// <summary>The server writes names in both languages at once.</summary>
    public static string TextOf(string text) => !LocalizeJson.TryConvert(text, out var both) ? text
        : Localizer.GetLocale() == Locale.English ? both.En
        : both.Ja;

    /// <summary>How long something can still be had; empty when it is over or never ends.</summary>
    public static string TimeUntil(DateTime? end) => (end - GameTimer.Now) switch
    {
        // Whoever has chosen seven days does not want to read of six a second later.
        { Days: >= 1 } left => Localizer.GetStringFormat(
            "COMMON_Common_LEFTTIMEDAYS", Math.Round(left.TotalDays)),
        { TotalMinutes: >= 1 } left => Localizer.GetStringFormat(
            "SHOP_Common_LEFT", IdleRewardRunner.TimeText(left)),
        { TotalSeconds: >= 1 } left => Localizer.GetStringFormat("SHOP_Common_LEFTTIMESECONDS", $"{left:ss}"),
        _ => "",
    };

    /// <summary>Changes whenever the time of an offer that ends then reads differently.</summary>
    public static long TickOf(IEnumerable<DateTime?> ends)
    {
        var now = GameTimer.Now;
        return now.Ticks / (ends.Any(end => end - now is { Ticks: > -TimeSpan.TicksPerSecond, TotalMinutes: < 1 })
            ? TimeSpan.TicksPerSecond
            : TimeSpan.TicksPerMinute);
    }

    /// <param name="bag">Whoever has the key in it reads nothing of one.</param>
    public static MerchandiseUI.Look CardOf(MerchandiseData goods, Purse purse, UserItemData[] bag)
    {
        var (product, offer) = (goods.Product, new ShopOffer(goods.Product, purse));
        return new(TextOf(product.ProductName), IconOf(goods), RarityOf(goods), TextOf(offer.Price))
        {
            Text = TextOf(product.ProductDescription), Stock = StockOf(product, offer), Limit = offer.Limit,
            Time = TimeUntil(product.SellEndAt),
            Key = MissingKeyFor(product, bag) is null ? ""
                : goods.KeyPrice > 0
                    ? Localizer.GetStringFormat("SHOP_KEY_PRICE", Numbers.Short(goods.KeyPrice.Shown))
                : Localizer.GetString("SHOP_KEY_APART"),
            Currency = IconOf(offer.Currency),
            Before = product.SalePrice.Length > 0 ? TextOf(Parse(product.Price)) : "",
            Badge = BadgeOf(product), Permits = offer.Permits, IsSoldOut = offer.IsSoldOut,
            IsOutOfReach = offer.Most < 1,
        };
    }

    /// <param name="hasTrade">The player knows of the market.</param>
    public static ShopItemDetailUI.Look DetailOf(
        MerchandiseData goods, int count, Purse purse, UserItemData[] bag, bool hasTrade)
    {
        var (product, offer) = (goods.Product, new ShopOffer(goods.Product, purse));
        return new(
            TextOf(product.ProductName), TextOf(product.ProductDescription), new(IconOf(goods), RarityOf(goods), ""),
            [.. goods.Parcel.Select(part => new ShopItemDetailUI.Part(
                part.ImageName, SlotLooks.RarityOf(part.GetRewardType(), part.RewardId),
                $"×{LargeNumberExtra.ScientificNotation(part.Num, 0)}"))])
        {
            Stock = StockOf(product, offer), Limit = offer.Limit, Time = TimeUntil(product.SellEndAt),
            Key = MissingKeyFor(product, bag) is not { } key ? ""
                : Localizer.GetStringFormat(
                    goods.KeyPrice > 0 ? "SHOP_NEEDS_KEY_FOR" : "SHOP_NEEDS_KEY", Localizer.GetString(key.Name),
                    Numbers.Short(goods.KeyPrice.Shown)),
            Badge = BadgeOf(product),
            Permits = offer.Permits is { } owned ? (count, owned) : null, Count = count, Most = offer.Most,
            Price = offer.Price, Before = Parse(product.Price), Currency = IconOf(offer.Currency),
            Advice = offer.Advice,
            IsToken = hasTrade && IsToken(product),
        };
    }

    public static ShopPickupUI.Look PickupOf(MerchandiseData goods, Purse purse)
    {
        if (goods.Notice is { } notice)
            return new(TextOf(notice.Title), NoticeLooks.RowOf(notice).Text, "", "", "", "");
        var (product, offer) = (goods.Product, new ShopOffer(goods.Product, purse));
        return new(
            TextOf(product.ProductName), TextOf(product.ProductDescription), TextOf(offer.Price),
            IconOf(offer.Currency), TimeUntil(product.SellEndAt), BadgeOf(product))
        {
            IsOutOfReach = offer.Most < 1,
        };
    }

    /// <summary>The painting for the great frame: of those who may come out of the parcel.</summary>
    public static string SceneOf(MerchandiseData goods) => goods.Picture.Length > 0
        ? goods.Picture
        : $"PickUp_{goods.Parcel.FirstOrDefault(part => part.GetRewardType() == RewardType.ItemBox)?.RewardId}_1";

    public static int MostOf(MerchandiseData goods, Purse purse) => new ShopOffer(goods.Product, purse).Most;

    static LargeNumber Parse(string price) => LargeNumberExtra.Parse(price);

    /// <summary>What is left in stock. An endless stock tells nothing where the player may have only so many.</summary>
    static string StockOf(ShopProductData product, ShopOffer offer) => product.Quantity == ShopRules.Unlimited
        ? offer.Limit.Length > 0 ? "" : MerchandiseUI.Fact.Endless
        : Localizer.GetStringFormat("SHOP_Common_LEFT", LargeNumberExtra.ScientificNotation(product.Quantity, 2));

    static string BadgeOf(ShopProductData product) => product switch
    {
        { ShopBadgeType: { } badge and not ShopBadgeType.nothing } => $"Icon_ShopBadge_{(int)badge:00}",
        { SalePrice.Length: > 0 } => "Icon_ShopBadge_01",
        _ => "",
    };

    /// <summary>A parcel looks like the best that is in it, which lies on top.</summary>
    static (RewardType Type, uint Id) FaceOf(MerchandiseData goods) => goods.Parcel is [var first, ..]
        ? (first.GetRewardType(), first.RewardId)
        : (goods.Product.GetRewardType(), goods.Product.RewardId);

    static bool IsToken(ShopProductData product) => product.GetRewardType() switch
    {
        RewardType.Item => MasterData.Item.GetData(product.RewardId).IsNft,
        RewardType.ItemBox => MasterData.ItemBoxData.GetData(product.RewardId).IsNft,
        _ => false,
    };

    /// <summary>The key without which he would pay for something that he cannot open; null if it needs none.</summary>
    internal static ItemData? KeyFor(ShopProductData product) =>
        product.GetRewardType() == RewardType.ItemBox
        && MasterData.ItemBoxData.GetData(product.RewardId) is { NeedsKey: true, KeyItemId: { } key }
            ? MasterData.Item.GetData(key)
            : null;

    static ItemData? MissingKeyFor(ShopProductData product, UserItemData[] bag) =>
        KeyFor(product) is { } key && !bag.Any(thing => thing.ItemId == key.Id && Parse(thing.Count) > 0) ? key : null;

    /// <summary>A key, or something that needs one: either alone is of no use.</summary>
    public static bool TakesKeyOrIsOne(ShopProductData product) =>
        KeyFor(product) is not null || ThingIn(product)?.ItemType == ItemData.ItemTypeEnum.key;

    /// <summary>Nothing for what is no single thing, such as a chest or a parcel.</summary>
    public static ItemData? ThingIn(ShopProductData product) =>
        product.GetRewardType() == RewardType.Item ? MasterData.Item.GetData(product.RewardId) : null;

    static string IconOf(MerchandiseData goods) => goods.Parcel is [var first, ..]
        ? first.ImageName
        : GivenResourcesHelper.GetRewardIconFromRewardType(goods.Product.GetRewardType(), goods.Product.RewardId);

    static int RarityOf(MerchandiseData goods) => SlotLooks.RarityOf(FaceOf(goods).Type, FaceOf(goods).Id);
}
