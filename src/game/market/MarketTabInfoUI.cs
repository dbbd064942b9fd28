namespace OSTREL.InGame;

/// <summary>What other guilds can do without: people, things, and what one has put a heart on.</summary>
public sealed class MarketTabInfoUI : Column
{
    public enum TabType { Adventurers, Items, Favourites }

    static readonly string[] Missing =
    [
        "INGAME_MarketTabInfoUI_NOADVENTURERTIP", "INGAME_MarketTabInfoUI_NOITEMTIP",
        "INGAME_MarketTabInfoUI_NOFAVOURITETIP",
    ];

    /// <param name="Filters">How many conditions are set.</param>
    public sealed record Look(TabType Tab, int Filters, MarketOrder Order, bool ExcludesSold, int Offers);

    readonly SubTabs tabs = new(
        Localizer.GetString("SHOP_ADVENTURERS"), Localizer.GetString("SHOP_ITEMS"),
        Localizer.GetString("MARKET_FAVOURITES"))
    {
        Margin = (36, 0),
    };
    readonly Badge filters = new() { Right = -16, Top = -22 };
    readonly Button filter = new(Localizer.GetString("MARKET_FILTER"), Skin.Azure, "filter", ButtonSize.Small);
    readonly Dropdown order = new([.. Enum.GetValues<MarketOrder>().Select(
        one => Localizer.GetString($"MARKET_{one}".ToUpperInvariant()))])
    {
        Grow = 1, Shrink = 1,
    };
    readonly Switch unsold = new();
    readonly Row tools;
    readonly Overlay noItemTip = new();
    readonly ScrollView list;
    readonly Repeat<MarketCardUI> offers;
    readonly Emitter<TabType> onTab = new();
    readonly Emitter<bool> onExcludeSold = new();
    readonly Emitter<MarketOrder> onOrder = new();
    readonly Emitter<int> onMerchandise = new(), onFavorite = new();
    readonly Emitter<Unit> onEnd = new(), onTerms = new();
    bool isRefreshing;

    public MarketTabInfoUI()
    {
        Gap = 20;
        tabs.OnChoose = tab => onTab.Emit((TabType)tab);
        unsold.OnChange = isOn => onExcludeSold.Emit(isOn);
        order.OnChoose = choice => onOrder.Emit((MarketOrder)choice);
        offers = new(NewCard, ShowCard) { RowHeight = MarketCardUI.Tall, Columns = 2 };
        tools = new()
        {
            Gap = 20, Margin = (32, 0),
            Children =
            [
                new Overlay { Children = [filter, filters] }, order,
                new Label(Localizer.GetString("MARKET_UNSOLD"), TextStyle.Small.Bold)
                {
                    Colour = Skin.White, Lines = 2, TextAlign = Align.End, MaxWidth = 230, Least = 32,
                },
                unsold,
            ],
        };
        var terms = new Label($"<link terms><mist>{Localizer.GetString("COMMON_Common_TERMS")}</></>", TextStyle.Small)
        {
            IsMarkup = true, TextAlign = Align.Center, Colour = Skin.Mist, OnLink = _ => onTerms.Emit(),
            Margin = (0, 0, 0, 24),
        };
        list = new(noItemTip, offers) { Inset = (32, 12, 32, 32) };
        // The terms stand below the list, not at its end: below so many offers nobody would find them.
        Children = [tabs, tools, list, terms];
    }

    public Listenable<TabType> OnTabChanged => onTab;
    public Listenable<bool> OnExcludeSold => onExcludeSold;
    public Listenable<MarketOrder> OnOrderChosen => onOrder;
    public Listenable<Unit> OnFilter => filter.ToListenable();

    public Listenable<Unit> OnTermsClicked => onTerms;

    /// <summary>The place of the offer that was pressed.</summary>
    public Listenable<int> OnMerchandiseClicked => onMerchandise;
    public Listenable<int> OnFavoriteClicked => onFavorite;

    /// <summary>The last card comes into sight.</summary>
    public Listenable<Unit> OnEndReached => onEnd;

    /// <summary>What stands on the card at this place. Only cards that can be seen are asked for.</summary>
    public Func<int, MarketCardUI.Look>? Find { get; set; }

    public void Show(Look look)
    {
        (tabs.Chosen, filters.Count, unsold.IsOn) = ((int)look.Tab, look.Filters, look.ExcludesSold);
        order.Chosen = (int)look.Order;
        filter.IsEnabled = order.IsEnabled = look.Tab != TabType.Favourites;
        offers.Count = look.Offers;
        noItemTip.Children = look.Offers > 0 ? [] :
        [
            new EmptyState(
                look.Tab == TabType.Favourites ? "heart" : "search", Localizer.GetString(Missing[(int)look.Tab]),
                Localizer.GetString(look.Tab == TabType.Favourites ? "MARKET_HEARTS" : "MARKET_ADVICE")),
        ];
        noItemTip.IsVisible = look.Offers == 0;
        Refresh();
    }

    /// <summary>For a list that has nothing to do with the last one.</summary>
    public void ScrollToTop() => list.Offset = 0;

    /// <summary>The same offers, but prices may have come within reach and times run on.</summary>
    public void Refresh()
    {
        isRefreshing = true;
        offers.Refresh();
        isRefreshing = false;
    }

    MarketCardUI NewCard()
    {
        var card = new MarketCardUI();
        card.OnMerchandiseDetailClicked.Listen(_ => onMerchandise.Emit(offers.EntryOf(card)));
        card.OnFavoriteClicked.Listen(_ => onFavorite.Emit(offers.EntryOf(card)));
        return card;
    }

    void ShowCard(MarketCardUI card, int place)
    {
        card.Show(Find!(place));
        if (!isRefreshing && place == offers.Count - 1)
            onEnd.Emit();
    }
}
