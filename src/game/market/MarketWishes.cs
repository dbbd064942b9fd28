/*
 * Holds the filters and the order for one market tab, keeps them on the device and turns them into
 * a server request. Read builds the record from the stored texts, and Search sends it through the
 * API call that fits the tab. A changed copy has no effect on later reads until Keep is called on
 * it. ExcludesSoldOut lies outside the record: it is one switch for all tabs and is written at
 * once.
 */
using Newtonsoft.Json;
using static OSTREL.InGame.MarketTabInfoUI;

namespace OSTREL.InGame;

/// <summary>
/// What the player wants to see of the market, and in which order. The device keeps it for each guild.
/// </summary>
public sealed record MarketWishes(TabType Tab, MarketOrder Order)
{
    /// <summary>
    /// Both filters are there whatever the tab is. Keep uses only the one that fits the tab, so the
    /// other may hold anything.
    /// </summary>
    public MarketProductAdvFilter People { get; init; } = new();
    public MarketProductItemsFilter Things { get; init; } = new();

    public static bool ExcludesSoldOut
    {
        get => Preferences.GetInt(InGameContents.GetMarketExcludeSoldOutKey(UserId)) == 1;
        set => Preferences.SetInt(InGameContents.GetMarketExcludeSoldOutKey(UserId), value ? 1 : 0);
    }

    /// <summary>
    /// Part of each storage key. Without a dungeon row it is 0, and wishes are then read and
    /// written under that number.
    /// </summary>
    static uint UserId => PlayerData.UserDungeon.GetAll() is [var first, ..] ? first.UserId : 0;

    /// <summary>What is missing, old or damaged gives way to the usual.</summary>
    public static MarketWishes Read(TabType tab) => new(tab, ReadOrder(tab))
    {
        People = MarketProductAdvFilter.FromKept(
            Preferences.GetString(InGameContents.GetMarketAdvFilterKey(UserId))),
        Things = MarketProductItemsFilter.FromKept(
            Preferences.GetString(InGameContents.GetMarketItemFilterKey(UserId))),
    };

    /// <summary>
    /// Filter and order are written in one change, so begin with Read and alter a copy: a record
    /// built from scratch replaces the stored filter with its own. For favourites nothing is
    /// written, which fits ReadOrder, where they have no stored order.
    /// </summary>
    public void Keep()
    {
        if (Tab == TabType.Adventurers)
            Preferences.Change(
                (InGameContents.GetMarketAdvFilterKey(UserId),
                    MarketProductAdvFilter.AddCurrentVersionString(People.ToBase64String())),
                (InGameContents.GetMarketAdvOrderByKey(UserId), Order.ToOrder().ToBase64String()));
        else if (Tab == TabType.Items)
            Preferences.Change(
                (InGameContents.GetMarketItemFilterKey(UserId), MarketProductItemsFilter.AddCurrentCountString(
                    Things.ToBase64String(), MarketProductItemsFilter.GoodsCount)),
                (InGameContents.GetMarketItemOrderByKey(UserId), Order.ToOrder().ToBase64String()));
    }

    /// <summary>What competes with these goods: the same thing, or somebody at least as good. Cheapest first.</summary>
    public static MarketWishes Like(MarketProductData goods) => goods.MarketProductDetail is { } detail
        ? new(TabType.Adventurers, MarketOrder.Cheapest)
        {
            People = new()
            {
                Rarity = [Enum.Parse<Rarity>(detail.Adventurer!.Rarity)],
                ProficiencyNum = (uint)detail.MarketAdventurer!.ProficiencyNum,
                IntroductionNum = (uint)MarketLooks.AdventurerOf(detail).GetIntroductionNum(),
            },
        }
        : new(TabType.Items, MarketOrder.Cheapest)
        {
            Things = goods.MarketProductType == MarketProductType.items
                ? new() { ItemIds = [goods.ProductId] }
                : new() { ItemBoxIds = [goods.ProductId] },
        };

    /// <summary>
    /// Follows the player's own switch. The overload below lets a caller decide, as the sale popup
    /// does when it compares prices.
    /// </summary>
    public Task<ApiResult> Search(int page, CancellationToken cancel) => Search(page, ExcludesSoldOut, cancel);

    public Task<ApiResult> Search(int page, bool excludesSoldOut, CancellationToken cancel)
    {
        var order = Order.ToOrder().ToBase64String();
        // Both checks have to come before the filters are encoded below, or what they change would
        // not be sent.
        People.CheckCategoryFill();
        Things.CheckCategoryFill();
        // The server is not asked for hearts by name: favourites are sent as the list of product
        // ids that the player has marked.
        return Tab switch
        {
            TabType.Adventurers => ApiList.GetMarketProductAdv(
                cancel, page, People.ToBase64String(), order, excludesSoldOut),
            TabType.Items => ApiList.GetMarketProductItems(
                cancel, page, Things.ToBase64String(), order, excludesSoldOut),
            _ => ApiList.GetMarketProductIds(
                cancel, page, new MarketProductIdsFilter
                {
                    Ids = [.. PlayerData.UserFavoriteMarketProducts.GetAll().Select(heart => heart.MarketProductId)],
                }.ToBase64String(), order, excludesSoldOut),
        };
    }

    /// <summary>How many kinds of conditions hide something.</summary>
    public int CountRestrictions() => Tab switch
    {
        TabType.Adventurers => new[]
        {
            People.Rarity.Length is > 0 and < 4, IsPart(People.Race), IsPart(People.Job), IsPart(People.Alignemt),
            IsPart(People.Sex), People.AlchemicalPower > 0, People.IntroductionNum > 0, People.ProficiencyNum > 1,
        }.Count(isRestricted => isRestricted),
        TabType.Items => Things.IsDefaultSettings() ? 0 : 1,
        _ => 0,
    };

    /// <summary>
    /// Choosing nothing and choosing everything both hide nothing. Of an enum with 5 values, 1 to 4
    /// chosen count as a condition, 0 or 5 do not.
    /// </summary>
    static bool IsPart<T>(T[] chosen) where T : struct, Enum =>
        chosen.Length > 0 && chosen.Length < Enum.GetValues<T>().Length;

    static MarketOrder ReadOrder(TabType tab)
    {
        if (tab == TabType.Favourites)
            return default;
        var text = Preferences.GetString(tab == TabType.Adventurers
            ? InGameContents.GetMarketAdvOrderByKey(UserId)
            : InGameContents.GetMarketItemOrderByKey(UserId));
        // An empty text is not decoded at all. Text that is no valid base64 or JSON gives the
        // default order, so a damaged entry cannot keep the tab from opening; other exceptions
        // pass through.
        try
        {
            return text == "" ? default : FilterData.ToFilterObject<MarketProductOrderBy>(text).ToChoice();
        }
        catch (Exception fault) when (fault is FormatException or JsonException)
        {
            return default;
        }
    }
}
