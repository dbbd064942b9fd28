using OSTREL.Town;
using static OSTREL.InGame.MyPageTabInfoUI;

namespace OSTREL.InGame;

/// <summary>
/// The player's own stall: what he offers, and what he has bought and sold. It shows the player's banks, which are read
/// anew whenever he opens a list or has changed something.
/// </summary>
public sealed partial class MyPageTabInfoRunner(ShopMarketInfoUI hub, PopUpUI popups) : IShopPage
{
    public ShopMarketInfoUI.TabType Tab => ShopMarketInfoUI.TabType.MyPage;

    public void Open(World world)
    {
        var place = TownPlace.Take(world);
        world.CreateEntity(
            new ShopMarketInfoRunner.TabInfoState(),
            new State(place?.Shelf ?? WorthALook, Request: 0, IsReady: false, Seen: default, place?.Ware));
    }

    /// <summary>What was sold meanwhile, then the list that he has looked at last, unless it is bare.</summary>
    static TabType WorthALook
    {
        get
        {
            if (ShopNotificationRunner.GetMyPageNotification())
                return TabType.SellLog;
            var last = (TabType)Preferences.GetInt(InGameContents.MYPAGEINDEX_MARKET);
            TabType[] lists = [last, TabType.Adventurers, TabType.Items];
            return lists.FirstOrDefault(tab => OffersOf(tab).Any() || LogsOf(tab).Any(), last);
        }
    }

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            Spawner<State>.Spawn(Spawnable.FromTemplate(() => new MyPageTabInfoUI(), hub.Window), BindTab),
            MarketPopup.Spawn<MerchandiseDetailState>(popups, state => state.Offer, BindDetail), SellPopup(),
            ExplainedPopup())),
        Updater.CaseOf<OnSelectedTabMessage>(OnSelectedTab),
        Updater.CaseOf<LoadedMessage>(OnLoaded),
        Updater.CaseOf<RefreshCurrentTabMessage>((world, _) => Reload(world)),
        OfferUpdater(), SellUpdater());

    static Command BindTab(State state, ReadOnlyEntity entity, ReadOnlyWorld world, MyPageTabInfoUI view)
    {
        if (GuestContents.IsGuestloggedIn())
            return MarketNoticeUI.Show(view);
        MarketProductData[] offers = [];
        ProductHistoryData[] logs = [];
        var (rules, shown) = (Rules.Of(world), state);
        view.FindOffer = place => MarketLooks.CardOf(rules, offers[place], purse: null);
        view.FindLog = place => MarketLooks.LineOf(
            logs[place], isBought: shown.CurrentSelectedType == TabType.BuyLog, shown.Seen);
        return Command.Batch(
            Dispatch.Just(_ => new OnSelectedTabMessage(state.CurrentSelectedType, IsForce: true)),
            // The player's bag may be read later than his stall.
            state.Wanted is not { } ware ? Command.None : Dispatch.OnChangedIf(
                now => now.Entities.First<State>().WithDefault(default) is { IsReady: true, Wanted: not null }
                    && now.Entities.Any<InGameInventoryItemRunner.ItemsState>(static _ => true),
                (isKnown, _, _) => isKnown ? new OfferMessage(ware) : default(Maybe<OfferMessage>)),
            Render.WithEntity<State>(entity.Id).OnChanged(
                (tab, _) => (
                    tab, PlayerData.UserSellAdventurerProducts.Edition, PlayerData.UserSellItemProducts.Edition,
                    PlayerData.UserBoughtProductLogs.Edition, PlayerData.UserSoldProductLogs.Edition),
                (now, _, _) =>
                {
                    if (!now.tab.IsReady)
                        return;
                    shown = now.tab;
                    offers = [.. OffersOf(shown.CurrentSelectedType).Where(MarketLooks.IsKnown)];
                    logs = [.. LogsOf(shown.CurrentSelectedType).OrderByDescending(trade => trade.CreatedAt)];
                    view.Show(LookOf(shown, offers.Length + logs.Length));
                }),
            Render.OnChanged(
                _ => ShopLooks.TickOf(offers.Select(offer => (DateTime?)offer.SellEndAt)), (_, _, _) => view.Refresh()),
            Dispatch.OnEvent(view.OnTabChanged, (tab, _) => new OnSelectedTabMessage(tab, IsForce: false)),
            Dispatch.OnEvent(view.OnMerchandiseClicked, (place, _) => new ClickedMerchandiseMessage(offers[place])),
            Dispatch.OnEvent(view.OnAdventurerSellClicked, _ => new AdventurerListRunner.OpenMsg(
                AdventurerListGroupUI.OpenType.Sell, TotalSlotOrder: 0, SelecedUserAdventuerId: 0)),
            Dispatch.OnEvent(view.OnItemSellClicked, _ =>
                new InGameInventoryItemRunner.OpenInventoryUIMessage(IsSellMode: true)));
    }

    static Look LookOf(State tab, int entries) => new(
        tab.CurrentSelectedType, entries, PlayerData.UserSellAdventurerProducts.GetCount,
        PlayerData.UserSellItemProducts.GetCount,
        tab.CurrentSelectedType == TabType.SellLog ? 0 : StallNews.Since(tab.Seen).Count());

    static IEnumerable<MarketProductData> OffersOf(TabType tab) => tab switch
    {
        TabType.Adventurers => PlayerData.UserSellAdventurerProducts.GetAll(),
        TabType.Items => PlayerData.UserSellItemProducts.GetAll(),
        _ => [],
    };

    static IEnumerable<ProductHistoryData> LogsOf(TabType tab) => tab switch
    {
        TabType.BuyLog => PlayerData.UserBoughtProductLogs.GetAll(),
        TabType.SellLog => PlayerData.UserSoldProductLogs.GetAll(),
        _ => [],
    };

    static Command OnSelectedTab(World world, OnSelectedTabMessage message)
    {
        if (!world.Entities.First<State>().TryGet(out var tab)
            || (tab.CurrentSelectedType == message.SelectedType && !message.IsForce))
            return Command.None;
        Preferences.SetInt(InGameContents.MYPAGEINDEX_MARKET, (int)message.SelectedType);
        // Sales that were new when he opened the log stay marked while he reads it.
        var seen = message.IsForce && tab.Request > 0 ? tab.Seen : ShopNotificationRunner.ReadMyPageTime;
        world.Entities.InspectFirst<State>((ref state) =>
            state = state with
            {
                CurrentSelectedType = message.SelectedType, Request = tab.Request + 1, IsReady = false, Seen = seen,
            });
        MintContentsShopRunner.SetLoading(world, true);
        return Dispatch.FromTask(async (_, cancel) => new LoadedMessage(
            tab.Request + 1, await ShopMarketInfoRunner.IsOpen(ShopMarketInfoUI.TabType.MyPage, cancel)
                && await Sync(message.SelectedType, cancel)));
    }

    static Task<bool> Sync(TabType tab, CancellationToken cancel) => tab switch
    {
        TabType.Adventurers => PlayerData.UserSellAdventurerProducts.SyncFromServer(cancel),
        TabType.Items => PlayerData.UserSellItemProducts.SyncFromServer(cancel),
        TabType.BuyLog => PlayerData.UserBoughtProductLogs.SyncFromServer(cancel),
        _ => PlayerData.UserSoldProductLogs.SyncFromServer(cancel),
    };

    static Command OnLoaded(World world, LoadedMessage message)
    {
        if (!world.Entities.First<State>().TryGet(out var tab) || tab.Request != message.Request)
            return Command.None;
        if (!message.IsOpen)
            return Dispatch.Just<ShopMarketInfoRunner.CheckMaintenanceMessage>();
        world.Entities.InspectFirst<State>((ref state) => state.IsReady = true);
        MintContentsShopRunner.SetLoading(world, false);
        return tab.CurrentSelectedType != TabType.SellLog ? Command.None : Command.Batch(
            Dispatch.Just(_ => new UpdateMyPageNotificationMessage(GameTimer.Now)),
            Dispatch.Just(_ => new InGameRunner.GetBCGPointMessage(ChangeUtType.None)));
    }

    static Command Reload(World world) => world.Entities.First<State>().TryGet(out var tab)
        ? Dispatch.Just(_ => new OnSelectedTabMessage(tab.CurrentSelectedType, IsForce: true))
        : Command.None;
}
