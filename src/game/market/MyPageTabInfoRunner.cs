using System.Globalization;
using OSTREL.DEBUG;
using static OSTREL.InGame.MyPageTabInfoUI;

namespace OSTREL.InGame;

/// <summary>
/// The player's own stall: what he offers, and what he has bought and sold. It shows the player's banks, which are read
/// anew whenever he opens a list or has changed something.
/// </summary>
public sealed partial class MyPageTabInfoRunner(ShopMarketInfoUI hub, PopUpUI popups)
{
    const string TabKey = "Shop_MyPageIndex";

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            Spawner<State>.Spawn(Spawnable.FromTemplate(() => new MyPageTabInfoUI(), hub.Window), BindTab),
            MarketPopup.Spawn<MerchandiseDetailState>(popups, state => state.Offer, BindDetail), SellPopup())),
        Updater.CaseOf<OnSelectedTabMessage>(OnSelectedTab),
        Updater.CaseOf<LoadedMessage>(OnLoaded),
        Updater.CaseOf<RefreshCurrentTabMessage>((world, _) => Reload(world)),
        OfferUpdater(), SellUpdater());

    static Command BindTab(State state, ReadOnlyEntity entity, ReadOnlyWorld world, MyPageTabInfoUI view)
    {
        var (offers, logs, isBought, seen) = (Array.Empty<MarketProductData>(), Array.Empty<ProductHistoryData>(), false, state.Seen);
        view.FindOffer = place => MarketLooks.CardOf(offers[place], purse: null);
        view.FindLog = place => MarketLooks.LineOf(logs[place], isBought, seen);
        return Command.Batch(
            Dispatch.Just(_ => new OnSelectedTabMessage((TabType)Preferences.GetInt(TabKey), IsForce: true)),
            Render.WithEntity<State>(entity.Id).OnChanged(
                (tab, _) => (tab, PlayerData.UserSellAdventurerProducts.Edition, PlayerData.UserSellItemProducts.Edition,
                    PlayerData.UserBoughtProductLogs.Edition, PlayerData.UserSoldProductLogs.Edition),
                (now, _, _) =>
                {
                    var tab = now.tab;
                    if (!tab.IsReady)
                        return;
                    (isBought, seen) = (tab.CurrentSelectedType == TabType.BuyLog, tab.Seen);
                    offers = [.. OffersOf(tab.CurrentSelectedType).Where(MarketLooks.IsKnown)];
                    logs = [.. LogsOf(tab.CurrentSelectedType).OrderByDescending(trade => trade.CreatedAt)];
                    view.Show(new(
                        tab.CurrentSelectedType, offers.Length + logs.Length,
                        PlayerData.UserSellAdventurerProducts.GetCount, PlayerData.UserSellItemProducts.GetCount,
                        tab.CurrentSelectedType == TabType.SellLog ? 0 : GetSellLogUnreadCount(tab.Seen)));
                }),
            Render.OnChanged(_ => GameTimer.Now.Ticks / TimeSpan.TicksPerMinute, (_, _, _) => view.Refresh()),
            Dispatch.OnEvent(view.OnTabChanged, (tab, _) => new OnSelectedTabMessage(tab, IsForce: false)),
            Dispatch.OnEvent(view.OnMerchandiseClicked, (place, _) => new ClickedMerchandiseMessage(offers[place])),
            Dispatch.OnEvent(view.OnAdventurerSellClicked, _ => new AdventurerListRunner.OpenMsg(
                AdventurerListGroupUI.OpenType.Sell, TotalSlotOrder: 0, SelecedUserAdventuerId: 0)),
            Dispatch.OnEvent(view.OnItemSellClicked, _ =>
                new InGameInventoryItemRunner.OpenInventoryUIMessage(IsSellMode: true)));
    }

    public static int GetSellLogUnreadCount(DateTime seen) =>
        PlayerData.UserSoldProductLogs.GetAll().Count(sale => sale.CreatedAt > seen);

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

    /// <summary>When the player last read his sales. Who never did has no old ones either.</summary>
    static DateTime ReadTime() => DateTime.TryParse(
        Preferences.GetString(ShopNotificationRunner.ReadMyPageTimeKey), CultureInfo.InvariantCulture,
        DateTimeStyles.RoundtripKind, out var seen) ? seen : GameTimer.Now;

    static Command OnSelectedTab(World world, OnSelectedTabMessage message)
    {
        if (!world.Entities.First<State>().TryGet(out var tab)
            || (tab.CurrentSelectedType == message.SelectedType && !message.IsForce))
            return Command.None;
        Preferences.SetInt(TabKey, (int)message.SelectedType);
        // Sales that were new when he opened the log stay marked while he reads it.
        var seen = message.IsForce && tab.Request > 0 ? tab.Seen : ReadTime();
        world.Entities.InspectFirst<State>((ref state) =>
            state = new(message.SelectedType, tab.Request + 1, IsReady: false, seen));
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
