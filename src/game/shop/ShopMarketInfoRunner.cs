using OSTREL.Cache;
using OSTREL.Title;
using OSTREL.Town;
using static OSTREL.InGame.ShopMarketInfoUI;

namespace OSTREL.InGame;

/// <summary>
/// Leads from page to page: shop, market, permits and the player's own stall. Each page has a runner, which plays while
/// its state exists. Before a page opens, and before every trade, the server says whether it is open.
/// </summary>
public sealed partial class ShopMarketInfoRunner(
    ShopMarketInfoUI view, PopUpUI popups, IEnumerable<IShopPage> shopPages) : IMintContentsRunner
{
    readonly Dictionary<TabType, IShopPage> pages = shopPages.ToDictionary(page => page.Tab);

    public MintContentsOrder MintOrder => MintContentsOrder.ShopMarketInfo;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            Render.OnChanged(
                world => (
                    HubOf(world), ShopNotificationRunner.StateOf(world).IsUpdateNotification,
                    HasTrade: TownDoors.HasTrade(world)),
                (known, _, _) => view.Show(LookOf(known.Item1, known.HasTrade))),
            Dispatch.OnEvent(view.OnTabChanged, (tab, _) => new OnSelectedTabMessage(tab, IsForce: false)),
            Dispatch.OnEvent(
                view.OnTryAgain, world => new OnSelectedTabMessage(HubOf(world).CurrentSelectedType, IsForce: true)))),
        Updater.CaseOf<OnSelectedTabMessage>(OnSelectedTab),
        Updater.CaseOf<CreateTabMessage>(OnCreateTab),
        Updater.CaseOf<CheckMaintenanceMessage>(OnCheckMaintenance),
        Updater.CaseOf<OpenMaintenanceMessage>(OnOpenMaintenance),
        Updater.CaseOf<AllowListTabInfoRunner.UpdateAllowListMessage>((world, _) => UpdateBadges(world)),
        Updater.CaseOf<MyPageTabInfoRunner.UpdateMyPageNotificationMessage>(OnUpdateMyPageNotification),
        Updater.Batch(pages.Values.OrderBy(page => page.Tab).Select(page => page.GetUpdater())),
        OptionUIRunner.MigrationUpdater(popups, LeaveForAccount));

    /// <summary>The player comes in. He sees the shop first, unless he was led to another page.</summary>
    public static Command Open(World world)
    {
        var page = world.Entities.First<MintContentsRunner.MintContentsState>().WithDefault(default).Place?.Page
            ?? TabType.Shop;
        world.CreateEntity(new State(page, Request: 0, GameTimer.Now, Notice: ""));
        return Dispatch.Just(_ => new OnSelectedTabMessage(page, IsForce: true));
    }

    /// <summary>The town needs again what the dungeon has left it.</summary>
    static TitleRunner.NextScene LeaveForAccount(World world)
    {
        CacheManager.Set(CacheKey.Rules, Rules.Of(world));
        if (world.Entities.First<State>().TryGet(out var hub))
            CacheManager.Set(
                CacheKey.TownPlace, new TownPlace(MintContentsRunner.ContentsType.Shop, hub.CurrentSelectedType));
        return TitleRunner.NextScene.MintContents;
    }

    /// <summary>The player leaves, and nothing of the open page may stay.</summary>
    public static void ClearPage(World world)
    {
        ClearTabs(world);
        world.Entities.FirstEntity<State>().Inspect(hub => hub.Destroy());
    }

    /// <summary>Asks the server.</summary>
    public static async Task<bool> IsOpen(TabType tab, CancellationToken cancel) =>
        (await ApiList.MaintenanceGameStatus(cancel, isErrorCheck: true)).IsSuccessful && !IsClosed(tab);

    /// <summary>Whether shop or market was closed for this call. The player has not been told yet.</summary>
    public static bool CheckMaintenanceError(ApiResult result) => result.Response is ErrorResult
    {
        ErrorCode: ApiErrors.SHOP_MAINTENANCE or ApiErrors.MARKET_MAINTENANCE,
    };

    internal static State HubOf(ReadOnlyWorld world) =>
        world.Entities.First<State>().WithDefault(new(default, 0, default, ""));

    /// <summary>Whether the page is closed, as far as the server has said.</summary>
    public static bool IsClosed(TabType tab) => GameStatus.GetMaintenanceData.Unwrap(
        window => IsMarket(tab)
            ? window.IsMarketPartMaintenance || GameStatus.GetGameFase == GamePhase.Beta
            : window.IsShopPartMaintenance, true);

    static bool IsMarket(TabType tab) => tab is TabType.Market or TabType.MyPage;

    static Look LookOf(State hub, bool hasTrade) => new(
        hub.CurrentSelectedType == TabType.MyPage && GuestContents.IsGuestloggedIn()
            ? TabType.Market
            : hub.CurrentSelectedType,
        PlayerData.UserAllowListElements.GetAll().Where(permit => permit.CanBeUsed(GameTimer.Now))
            .Sum(permit => permit.PurchasableNum),
        ShopNotificationRunner.GetAllowListNotification(), ShopNotificationRunner.GetMyPageNotification(),
        // Guests cannot trade, so they have no stall. Whoever looks for his learns at the market why.
        // Whoever was led to another page before its time finds the way back.
        Pages: GameStatus.GetGameFase == GamePhase.Beta || (!hasTrade && hub.CurrentSelectedType == TabType.Shop) ? 1
            : GuestContents.IsGuestloggedIn() ? 3 : 4, hub.Notice);

    static Command OnSelectedTab(World world, OnSelectedTabMessage message)
    {
        if (!world.Entities.First<State>().TryGet(out var hub)
            || (hub.CurrentSelectedType == message.SelectedType && !message.IsForce))
            return Command.None;
        var request = hub.Request + 1;
        world.Entities.InspectFirst<State>((ref state) =>
            state = state with { CurrentSelectedType = message.SelectedType, Request = request, Notice = "" });
        ClearTabs(world);
        MintContentsShopRunner.SetLoading(world, true);
        return Dispatch.FromTask(async (_, cancel) => new CreateTabMessage(
            request, await IsOpen(message.SelectedType, cancel) && await ReadTrades(message.SelectedType, cancel)));
    }

    /// <summary>What the badges count, and what the pages of the market show.</summary>
    static async Task<bool> ReadTrades(TabType tab, CancellationToken cancel)
    {
        Task<bool>[] shop = IsClosed(TabType.Shop) ? [] : [PlayerData.UserAllowListElements.SyncFromServer(cancel)];
        Task<bool>[] market = IsClosed(TabType.Market) ? [] :
        [
            PlayerData.UserFavoriteMarketProducts.SyncFromServer(cancel),
            PlayerData.UserSellAdventurerProducts.SyncFromServer(cancel),
            PlayerData.UserSellItemProducts.SyncFromServer(cancel),
            PlayerData.UserBoughtProductLogs.SyncFromServer(cancel),
            PlayerData.UserSoldProductLogs.SyncFromServer(cancel),
        ];
        await Task.WhenAll([.. shop, .. market]);
        return (IsMarket(tab) ? market : shop).All(reading => reading.Result);
    }

    Command OnCreateTab(World world, CreateTabMessage message)
    {
        if (!world.Entities.First<State>().TryGet(out var hub) || message.Request != hub.Request)
            return Command.None;
        if (!message.IsOpen)
            return Dispatch.Just<CheckMaintenanceMessage>();
        pages[hub.CurrentSelectedType].Open(world);
        // Only the shop has to load. The other pages are there at once.
        MintContentsShopRunner.SetLoading(world, hub.CurrentSelectedType == TabType.Shop);
        return Command.Batch(
            Dispatch.Just(_ => new InGameRunner.GetBCGPointMessage(ChangeUtType.None)),
            Dispatch.Just<AllowListTabInfoRunner.UpdateAllowListMessage>());
    }

    static void ClearTabs(World world) =>
        world.Entities.FirstEntity<TabInfoState>().Inspect(page => page.Destroy());

    static Command OnCheckMaintenance(World world, CheckMaintenanceMessage message)
    {
        if (!world.Entities.First<State>().TryGet(out var hub))
            return Command.None;
        ClearTabs(world);
        return Dispatch.FromTask(async (_, cancel) =>
        {
            var answer = await ApiList.MaintenanceGameStatus(cancel, isErrorCheck: false);
            return new OpenMaintenanceMessage(
                hub.Request, answer.IsSuccessful && IsClosed(hub.CurrentSelectedType));
        });
    }

    /// <summary>The page can be tried again. Whoever has lost the connection has been told so already.</summary>
    Command OnOpenMaintenance(World world, OpenMaintenanceMessage message)
    {
        if (!world.Entities.First<State>().TryGet(out var now) || now.Request != message.Request)
            return Command.None;
        var closed = Localizer.GetString("COMMON_PopupMessage_MAINTENANCE");
        world.Entities.InspectFirst<State>((ref hub) => hub.Notice =
            !message.IsClosed ? Localizer.GetString("ERORR_Message_0")
            : MaintenanceNotice.Current().Text is { Length: > 0 } notice ? notice
            : closed);
        MintContentsShopRunner.SetLoading(world, false);
        if (message.IsClosed)
            PopupRunner.OpenMessagePopup(
                world, "", closed, Localizer.GetString("COMMON_Common_OK"), OkCommand: PopupRunner.CloseAll(popups));
        return Command.None;
    }

    static Command UpdateBadges(World world)
    {
        ShopNotificationRunner.TellOfChange(world);
        return Command.None;
    }

    static Command OnUpdateMyPageNotification(
        World world, MyPageTabInfoRunner.UpdateMyPageNotificationMessage message)
    {
        ShopNotificationRunner.ReadMyPageTime = message.NowDateTime;
        return UpdateBadges(world);
    }
}
