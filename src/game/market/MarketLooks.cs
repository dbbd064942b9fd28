using OSTREL.Films;
using OSTREL.SpendingWallet;

namespace OSTREL.InGame;

/// <summary>What the player reads about people and things that are traded.</summary>
static class MarketLooks
{
    /// <summary>Enough letters to tell two sellers of one name apart.</summary>
    const int ShownHash = 8;

    public static bool IsKnown(MarketProductData offer) => offer.MarketProductType switch
    {
        MarketProductType.adventurers => offer.MarketProductDetail is not null,
        MarketProductType.items => MasterData.Item.TryGetData(offer.ProductId, out _),
        MarketProductType.item_boxes => MasterData.ItemBoxData.TryGetData(offer.ProductId, out _),
        _ => false,
    };

    /// <param name="purse">Of whoever might buy it; nothing for one's own goods.</param>
    public static MarketCardUI.Look CardOf(Rules rules, MarketProductData offer, ShopLooks.Purse? purse)
    {
        var (token, price, isSold) = (TokenOf(offer), PriceOf(offer), offer.Quantity < 1);
        var look = new MarketCardUI.Look(
            NameOf(offer), ShopLooks.IconOf(token), ShopLooks.TextOf(price),
            isSold ? "" : ShopLooks.TimeUntil(offer.SellEndAt), (int)offer.FavoriteNum)
        {
            IsEnding = IsEnding(offer), IsLiked = IsLiked(offer.Id), IsOwn = purse is null, IsSold = isSold,
            IsOutOfReach = purse is { } has && (has.Of(token) < price || offer.SellEndAt <= GameTimer.Now),
        };
        if (offer.MarketProductDetail is { } detail)
        {
            var person = AdventurerOf(detail);
            return look with
            {
                Person = new(
                    person.Adventurer!, Math.Max(person.ProficiencyNum, 1),
                    (double)rules.StrengthOf(person),
                    AdventurerFact.Of(SortType.alchemical_power).On(person),
                    AdventurerFact.Of(SortType.introduction_num).On(person)),
            };
        }
        var (_, icon, rarity, text) = ThingOf(offer.MarketProductType, offer.ProductId);
        return look with
        {
            Thing = new(icon, rarity, text, offer.Quantity > 1 ? StockOf(offer) : "")
            {
                Seller = purse is null ? "" : Localizer.GetStringFormat("MARKET_SELLER", offer.SellerUserName),
            },
        };
    }

    public static MarketDetailUI.Look DetailOf(MarketProductData offer) => new(
        offer.SellerUserName, HashOf(offer.SellerUserHash),
        ShopLooks.IconOf(TokenOf(offer)), PriceOf(offer), (int)offer.FavoriteNum,
        IsLiked(offer.Id))
    {
        Stock = offer.MarketProductDetail is null ? StockOf(offer) : "", Time = ShopLooks.TimeUntil(offer.SellEndAt),
        IsEnding = IsEnding(offer), Person = offer.MarketProductDetail is null ? "" : NameOf(offer),
    };

    static string HashOf(string seller) =>
        string.IsNullOrWhiteSpace(seller) ? "" : $"#{seller[..Math.Min(seller.Length, ShownHash)]}";

    public static LogCellUI.Look LineOf(ProductHistoryData trade, bool isBought, DateTime seen)
    {
        var token = MarketRules.TokenOf(trade.ProductType, trade.ProductId);
        var isUnsold = IsUnsold(trade);
        var born = trade.MarketProductDetail?.Adventurer;
        var (name, icon, rarity) = WaresOf(trade);
        return new(
            name, icon, rarity,
            isUnsold ? Localizer.GetString("MARKET_NOTSOLD")
                : isBought ? Localizer.GetStringFormat("MARKET_SELLER", trade.SellerUserName)
                : Localizer.GetStringFormat("MARKET_BUYER", trade.BuyerUserName),
            ConvertDateTime.LocalTimeStringFormat(trade.CreatedAt.ToLocalTime(), ConvertDateTime.DisplayMode.All),
            ShopLooks.IconOf(token),
            isUnsold ? ""
                : isBought ? $"−{ShopLooks.TextOf(TotalOf(trade))}"
                : $"+{ShopLooks.TextOf(EarnedWith(trade), isFee: true)}",
            IsSale: !isBought && !isUnsold)
        {
            Born = born, Token = born is null ? "" : AdventurerDetailRunner.TokenOf(born),
            IsNew = !isBought && StallNews.IsNew(trade, seen),
        };
    }

    /// <summary>Nobody wanted it, and it has come back.</summary>
    public static bool IsUnsold(ProductHistoryData trade) => trade.BuyerUserHash == trade.SellerUserHash;

    /// <param name="sales">One at least.</param>
    public static SalesLine.Look SalesOf(ProductHistoryData[] sales)
    {
        // Ten buyers of one thing are one line, but nobody is like another.
        var wares = sales
            .GroupBy(sale => (sale.ProductType, sale.ProductId, sale.MarketProductDetail is null ? 0 : sale.Id))
            .Select(same => WaresOf(same.First() with { Quantity = same.Sum(sale => sale.Quantity) }))
            .OrderByDescending(one => one.Rarity).ToArray();
        return new(
            wares[0].Icon, wares[0].Rarity, Localizer.ListOf(wares.Select(one => one.Name)),
            [
                .. sales.GroupBy(sale => MarketRules.TokenOf(sale.ProductType, sale.ProductId))
                    .Select(same => new SalesLine.Sum(same.Key, FormattableString.Invariant(
                        $"{(double)same.Select(EarnedWith).Aggregate((sum, one) => sum + one):#,0.00##}"))),
            ])
        {
            People =
            [
                .. from sale in sales
                   let born = sale.MarketProductDetail?.Adventurer
                   where born is not null
                   select (sale.Name, born),
            ],
        };
    }

    /// <summary>Somebody of the guild has moved on, which is worth more than a line.</summary>
    public static GainFilm.Look FarewellOf(SalesLine.Look sales) => new(
        sales.People is [var (only, _)]
            ? Localizer.GetStringFormat("MARKET_LEFT", only)
            : Localizer.GetString("MARKET_SALES"),
        [
            .. sales.People.Select(one => new BoxFilm.Find("", "", one.Name, one.Born.GetRarityIndex - 1)
            {
                Born = one.Born,
            }),
            .. sales.Sums.Select(sum => new BoxFilm.Find(
                ShopLooks.IconOf(sum.Currency), $"+{sum.Amount}", WalletTexts.AssetTypeToString(sum.Currency), 0)),
        ],
        [new("wallet", Localizer.GetString("TOWN_WALLET"))])
    {
        Where = Localizer.GetString("GAIN_PLACES"), Hint = Localizer.GetString("STORY_TAP"),
    };

    static (string Name, string Icon, int Rarity) WaresOf(ProductHistoryData trade)
    {
        if (trade.MarketProductDetail?.Adventurer is { } born)
            return (trade.Name, "adventurer", born.GetRarityIndex - 1);
        var (name, icon, rarity, _) = ThingOf(trade.ProductType, trade.ProductId);
        return (trade.Quantity > 1 ? $"{name} ×{trade.Quantity}" : name, icon, rarity);
    }

    static LargeNumber TotalOf(ProductHistoryData trade) => LargeNumberExtra.Parse(trade.Price) * trade.Quantity;

    /// <summary>What the market has left of the price.</summary>
    static LargeNumber EarnedWith(ProductHistoryData trade) => TotalOf(trade)
        - TotalOf(trade) * MarketRules.FeeOf(MarketRules.TokenOf(trade.ProductType, trade.ProductId));

    /// <summary>Somebody on offer as if he were of the guild: whatever explains its members explains him.</summary>
    public static UserAdventurerData AdventurerOf(MarketProductDetail detail)
    {
        var learned = detail.MarketAdventurer!;
        return new()
        {
            Adventurer = detail.Adventurer, Name = learned.Name, introductionNum = learned.IntroductionNum,
            ProficiencyNum = learned.ProficiencyNum, ProficiencyExperience = learned.ProficiencyExperience,
            AlchemicalPower = learned.AlchemicalPower, LastUpdatedMiningPower = learned.MiningPower,
            LastUpdatedMiningPowerAt = GameTimer.Now,
        };
    }

    /// <summary>A member of this guild as others will see him on the market.</summary>
    public static MarketProductDetail DetailOf(UserAdventurerData own) => new()
    {
        Adventurer = own.Adventurer,
        MarketAdventurer = new()
        {
            Name = own.Name, IntroductionNum = own.introductionNum, ProficiencyNum = own.ProficiencyNum,
            ProficiencyExperience = own.ProficiencyExperience, AlchemicalPower = own.AlchemicalPower,
            MiningPower = own.MiningPower,
        },
    };

    public static (string Name, string Icon, int Rarity, string Text) ThingOf(MarketProductType type, uint id)
    {
        if (type == MarketProductType.items && MasterData.Item.TryGetData(id, out var item))
            return (Localizer.GetString(item.Name), item.IconName, item.Rarity, Localizer.GetString(item.Text));
        return MasterData.ItemBoxData.TryGetData(id, out var box)
            ? (Localizer.GetString(box.Name), box.IconName, box.Rarity, Localizer.GetString(box.Text))
            : ("", "", 0, "");
    }

    /// <summary>Boxes have things in them, and shards skills.</summary>
    public static bool HasContent(MarketProductData offer) => offer.MarketProductType == MarketProductType.item_boxes
        || MasterData.Item.GetData(offer.ProductId).ItemType == ItemData.ItemTypeEnum.adventurer_skill_shard;

    public static string NameOf(MarketProductData offer) => offer.MarketProductDetail is { } detail
        ? detail.MarketAdventurer!.Name
        : ThingOf(offer.MarketProductType, offer.ProductId).Name;

    public static AssetType TokenOf(MarketProductData offer) =>
        MarketRules.TokenOf(offer.MarketProductType, offer.ProductId);

    public static LargeNumber PriceOf(MarketProductData offer) => LargeNumberExtra.Parse(offer.Price);

    public static string StockOf(MarketProductData offer) =>
        Localizer.GetStringFormat("SHOP_STOCK", LargeNumberExtra.ScientificNotation(offer.Quantity, 2));

    public static bool IsLiked(uint offer) =>
        PlayerData.UserFavoriteMarketProducts.GetAll().Any(heart => heart.MarketProductId == offer);

    static bool IsEnding(MarketProductData offer) => offer.SellEndAt - GameTimer.Now < TimeSpan.FromHours(1);
}
