/*
 * Shows the market's offers tab by tab and reads them in pages as the player scrolls. A chosen tab
 * or a changed wish becomes an OnSelectedTabMessage, whose handler empties the State, raises its
 * Request and starts Load. Load asks the server in a task and answers with a
 * LoadMerchandiseMessage, and OnLoadMerchandise appends that page to the State. BindTab watches
 * the State and redraws the view from it. Request ties an answer to the list it was asked for;
 * HasMore and a null Offers hold back further pages while one is under way.
 */
using static OSTREL.InGame.MarketTabInfoUI;

namespace OSTREL.InGame;

/// <summary>
/// What other guilds can do without. The list grows while the player scrolls; what he does with one offer changes that
/// one alone, so that he never loses his place.
/// </summary>
public sealed partial class MarketTabInfoRunner(ShopMarketInfoUI hub, PopUpUI popups) : IShopPage
{
    /// <summary>The server sends so many at once. Fewer are the last ones.</summary>
    const int PageSize = 25;

    public ShopMarketInfoUI.TabType Tab => ShopMarketInfoUI.TabType.Market;

    /// <summary>
    /// Nothing is loaded here. The spawner builds the view for the new State, and BindTab then
    /// sends the first tab choice.
    /// </summary>
    public void Open(World world) =>
        world.CreateEntity(new ShopMarketInfoRunner.TabInfoState(), new State());

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            Spawner<State>.Spawn(Spawnable.FromTemplate(() => new MarketTabInfoUI(), hub.Window), BindTab),
            MarketPopup.Spawn<MerchandiseDetailState>(popups, state => state.Offer, BindDetail), FilterWindows())),
        Updater.CaseOf<OnSelectedTabMessage>(OnSelectedTab),
        Updater.CaseOf<LoadNextPageMessage>(OnLoadNextPage),
        Updater.CaseOf<LoadMerchandiseMessage>(OnLoadMerchandise),
        Updater.CaseOf<OnWishesChangedMessage>(OnWishesChanged),
        Updater.CaseOf<UpdatedMerchandiseMessage>(OnUpdatedMerchandise),
        FavouriteUpdater(), DetailUpdater(), FilterUpdater());

    /// <summary>
    /// The view asks for cards by place, and Find answers from the locals offers and purse. The
    /// render callbacks below replace those locals, so each must do so before it has the view draw
    /// again.
    /// </summary>
    static Command BindTab(State state, ReadOnlyEntity entity, ReadOnlyWorld world, MarketTabInfoUI view)
    {
        // A guest gets the notice only. As no tab is chosen for him, no offers are asked for
        // either.
        if (GuestContents.IsGuestloggedIn())
            return MarketNoticeUI.Show(view);
        var (offers, purse, shown) = (Array.Empty<MarketProductData>(), ShopLooks.PurseOf(world), 0);
        var rules = Rules.Of(world);
        view.Find = place => MarketLooks.CardOf(rules, offers[place], purse);
        // People cost coins, and whoever has none would look at a page that is off.
        var first = purse.Coins > 0 ? TabType.Adventurers : TabType.Items;
        // The force is needed: a new State already stands on the first tab, so a kept value of 0
        // would look like no change and nothing would load.
        return Command.Batch(
            Dispatch.Just(_ => new OnSelectedTabMessage(
                (TabType)Preferences.GetInt(InGameContents.TABINDEX_MARKET, (int)first), IsForce: true)),
            Render.WithEntity<State>(entity.Id).OnChanged(
                (tab, _) => (tab.Offers, tab.CurrentSelectedType, tab.Request), (now, _, _) =>
                {
                    // Null means that a new list is on its way. The old cards stay on view until
                    // it comes.
                    if (now.Offers is null)
                        return;
                    // A next page carries the same Request and leaves the scroll position alone.
                    // Only a new list starts at the top.
                    if (now.Request != shown)
                        view.ScrollToTop();
                    (offers, shown) = (now.Offers, now.Request);
                    // Show draws cards through Find, so offers has to be the new array by now.
                    // With the old one, a grown count would reach past its end.
                    view.Show(LookOf(now.CurrentSelectedType, offers.Length));
                }),
            // Prices may have come within reach, times run on, and hearts are the player's own.
            Render.OnChanged(
                now => (ShopLooks.PurseOf(now), ShopLooks.TickOf(offers.Select(offer => (DateTime?)offer.SellEndAt)),
                    PlayerData.UserFavoriteMarketProducts.Edition),
                (known, _, _) =>
                {
                    purse = known.Item1;
                    // Refresh draws the cards without raising OnEndReached, so a change of coins
                    // or time never asks for a page.
                    view.Refresh();
                }),
            BindButtons(view, place => offers[place]));
    }

    /// <summary>
    /// The view knows places, not offers. A function is passed instead of the array, so that a
    /// press is looked up in the list that is on show at that moment.
    /// </summary>
    static Command BindButtons(MarketTabInfoUI view, Func<int, MarketProductData> offerAt) => Command.Batch(
        Dispatch.OnEvent(view.OnTabChanged, (tab, _) => new OnSelectedTabMessage(tab, IsForce: false)),
        Dispatch.OnEvent(view.OnExcludeSold, (isOn, _) => new OnWishesChangedMessage(isOn, default)),
        Dispatch.OnEvent(view.OnOrderChosen, (order, _) => new OnWishesChangedMessage(default, order)),
        Dispatch.OnEvent(view.OnEndReached, _ => new LoadNextPageMessage()),
        Render.OnEvent(view.OnTermsClicked, _ => JavaScriptLib.OpenURL(GameStatus.TermsURL)),
        Dispatch.OnEvent(view.OnFilter, _ => new OpenFilterWindowMessage()),
        Dispatch.OnEvent(view.OnMerchandiseClicked, (place, _) => new ClickedMerchandiseMessage(offerAt(place))),
        Dispatch.OnEvent(view.OnFavoriteClicked, (place, _) => new ClickedFavoriteMessage(offerAt(place))));

    static Look LookOf(TabType tab, int offers)
    {
        // Read afresh from the device each time, so the filter count and the order match what was
        // last kept.
        var wishes = MarketWishes.Read(tab);
        return new(tab, wishes.CountRestrictions(), wishes.Order, MarketWishes.ExcludesSoldOut, offers);
    }

    static Command OnSelectedTab(World world, OnSelectedTabMessage message)
    {
        if (!world.Entities.First<State>().TryGet(out var tab)
            || (tab.CurrentSelectedType == message.SelectedType && !message.IsForce))
            return Command.None;
        Preferences.SetInt(InGameContents.TABINDEX_MARKET, (int)message.SelectedType);
        // The raised Request makes older answers worthless: if it goes from 3 to 4, a late answer
        // with 3 is dropped. Offers is null until page 1 is there, which stops OnLoadNextPage
        // although HasMore is true.
        world.Entities.InspectFirst<State>((ref state) =>
            state = new(message.SelectedType, tab.Request + 1, Page: 0, HasMore: true, Offers: null));
        // Only a new list shows the loading sign. Further pages come without it.
        MintContentsShopRunner.SetLoading(world, true);
        return Load(message.SelectedType, tab.Request + 1, page: 1);
    }

    /// <summary>Reads the next page, once the last one is there.</summary>
    static Command OnLoadNextPage(World world, LoadNextPageMessage message)
    {
        if (!world.Entities.First<State>().TryGet(out var tab) || !tab.HasMore || tab.Offers is null)
            return Command.None;
        // Works as a lock, as the end can be reached again before the answer is there.
        // OnLoadMerchandise opens it after a full page or a failed one.
        world.Entities.InspectFirst<State>((ref state) => state.HasMore = false);
        // Request stays the same, so the answer is appended. Page moves only when a page has
        // arrived, so after a failure the same number is asked for again.
        return Load(tab.CurrentSelectedType, tab.Request, tab.Page + 1);
    }

    /// <summary>
    /// Wishes are read inside the task, after the wait for the market to open. Null offers in the
    /// message stand for failure, be it a closed market or a response of another kind.
    /// </summary>
    static Command Load(TabType tab, int request, int page) => Dispatch.FromTask(async (_, cancel) =>
    {
        if (!await ShopMarketInfoRunner.IsOpen(ShopMarketInfoUI.TabType.Market, cancel))
            return new LoadMerchandiseMessage(
                request, page, null, ShopMarketInfoRunner.IsClosed(ShopMarketInfoUI.TabType.Market));
        var result = await MarketWishes.Read(tab).Search(page, cancel);
        return new LoadMerchandiseMessage(
            request, page, (result.Response as GetMarketProductResponse)?.MarketProductDatas,
            ShopMarketInfoRunner.CheckMaintenanceError(result));
    });

    static Command OnLoadMerchandise(World world, LoadMerchandiseMessage message)
    {
        // Comes before the loading sign is switched off: an outdated answer must not hide the sign
        // of the list that is still awaited.
        if (!world.Entities.First<State>().TryGet(out var tab) || tab.Request != message.Request)
            return Command.None;
        MintContentsShopRunner.SetLoading(world, false);
        if (message.Offers is not { } page)
        {
            if (message.IsClosed || tab.Offers is null)
                return Dispatch.Just<ShopMarketInfoRunner.CheckMaintenanceMessage>();
            // Whoever has seen something already keeps it, and asks again when he scrolls on.
            world.Entities.InspectFirst<State>((ref state) => state.HasMore = true);
            return Command.None;
        }
        // An offer that has moved on while the player read comes twice, and a newer server knows more than this game.
        var offers = (tab.Offers ?? []).Concat(page.Where(MarketLooks.IsKnown)).DistinctBy(offer => offer.Id).ToArray();
        // HasMore goes by the page as sent, before unknown offers are left out: 25 sent with 2
        // unknown means there may be more, 24 sent means the end. For an offer that comes twice,
        // the one already shown is kept, in its place.
        world.Entities.InspectFirst<State>((ref state) =>
            state = state with { Page = message.Page, HasMore = page.Length >= PageSize, Offers = offers });
        return Command.None;
    }

    static Command OnWishesChanged(World world, OnWishesChangedMessage message)
    {
        if (!world.Entities.First<State>().TryGet(out var tab))
            return Command.None;
        if (message.ExcludesSold.TryGet(out var isOn))
            MarketWishes.ExcludesSoldOut = isOn;
        // Starts from the kept wishes, because Keep writes filter and order together and would
        // otherwise overwrite the filter.
        if (message.Order.TryGet(out var order))
            (MarketWishes.Read(tab.CurrentSelectedType) with { Order = order }).Keep();
        // The server sorts and leaves out sold offers, so the pages at hand are of no use after a
        // change.
        return Reload(tab.CurrentSelectedType);
    }

    static Command Reload(TabType tab) => Dispatch.Just(_ => new OnSelectedTabMessage(tab, IsForce: true));

    /// <summary>
    /// One offer is not what it was. What nobody wants to see goes, and all others stay where they are.
    /// </summary>
    static Command OnUpdatedMerchandise(World world, UpdatedMerchandiseMessage message)
    {
        // With the switch on, an offer whose quantity falls to 0 leaves the list. With it off, it
        // stays with its new data. A message without an offer removes it either way.
        var isGone = message.Offer is not { } now || (MarketWishes.ExcludesSoldOut && now.Quantity < 1);
        // A new array is set so that the render in BindTab sees a change. Request is left as it
        // is, which keeps the scroll position. A list still loading stays null.
        world.Entities.InspectFirst<State>((ref tab) => tab.Offers = isGone
            ? tab.Offers?.Where(offer => offer.Id != message.Id).ToArray()
            : tab.Offers?.Select(offer => offer.Id == message.Id ? message.Offer! : offer).ToArray());
        return Command.None;
    }
}
