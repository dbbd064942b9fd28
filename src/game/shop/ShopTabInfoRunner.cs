using OSTREL.Town;
using static OSTREL.InGame.ShopTabInfoUI;

namespace OSTREL.InGame;

/// <summary>
/// The shelves of the guild's shop. Prices, stock and limits are the server's. What is shown is as it was when the
/// player came to the shelf; whatever changes there has it filled anew.
/// </summary>
public sealed partial class ShopTabInfoRunner(ShopMarketInfoUI hub, PopUpUI popups) : IShopPage
{
    public ShopMarketInfoUI.TabType Tab => ShopMarketInfoUI.TabType.Shop;

    public void Open(World world)
    {
        var wanted = TownPlace.Take(world)?.Ware;
        world.CreateEntity(
            new ShopMarketInfoRunner.TabInfoState(),
            new State(wanted?.Shelf ?? TabType.PickUp, Request: 0, Shelf: null, wanted));
    }

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            Spawner<State>.Spawn(Spawnable.FromTemplate(() => new ShopTabInfoUI(), hub.Window), BindShelves),
            PopupRunner.SpawnContent<MerchandiseDetailState, ShopItemDetailUI>(
                popups, () => new ShopItemDetailUI(), BindDetail),
            PopupRunner.SpawnContent<NewsState, InformationSlotDetailUI>(
                popups, () => new InformationSlotDetailUI(), (news, _, _, view) =>
                {
                    view.Show(NoticeLooks.LetterOf(news.Notice) with { IsSilent = null, HasShop = false });
                    return Command.None;
                }, width: 1200))),
        Updater.CaseOf<OnSelectedTabMessage>(OnSelectedTab),
        Updater.CaseOf<LoadMerchandiseMessage>(OnLoadMerchandise),
        Updater.CaseOf<RefreshCurrentTabMessage>((world, _) => Reload(world)),
        DetailUpdater(), PurchaseUpdater());

    static Command BindShelves(State state, ReadOnlyEntity entity, ReadOnlyWorld world, ShopTabInfoUI view)
    {
        var (shelf, purse) = (new Shelf([], []), ShopLooks.PurseOf(world));
        var bag = InGameInventoryItemRunner.ItemsOf(world);
        var seen = new Dictionary<TabType, (MerchandiseData[] Goods, int Handy)>();
        MerchandiseData[] goods = [];
        var wanted = state.Wanted;
        view.ShowOffer = (card, place) => card.Show(ShopLooks.CardOf(goods[place], purse, bag));
        return Command.Batch(
            Dispatch.Just(_ => new OnSelectedTabMessage(state.CurrentSelectedType, IsForce: true)),
            Render.WithEntity<State>(entity.Id).OnChanged((tab, _) => tab, (tab, _, now) =>
            {
                if (tab.Shelf is null)
                    return;
                (shelf, purse) = (tab.Shelf, ShopLooks.PurseOf(now));
                Arrange(tab.CurrentSelectedType);
                Paint(view, shelf);
                ShopNotificationRunner.SetAdventurerSaleRead(now);
            }),
            Render.OnChanged(now => (
                Purse: ShopLooks.PurseOf(now), Bag: InGameInventoryItemRunner.ItemsOf(now),
                ShopLooks.TickOf(shelf.Ends)), (known, _, now) =>
            {
                var hasWaited = purse == default;
                (purse, bag) = (known.Purse, known.Bag);
                // What is on the shelf changes its place for nobody who reads there, but he who knew no balance has
                // seen none of it in its place.
                if (hasWaited && now.Entities.First<State>().TryGet(out var tab))
                    Arrange(tab.CurrentSelectedType);
                view.Refresh();
            }),
            Dispatch.OnChangedIf(_ => shelf.Ended, (ended, _, _) =>
                ended > 0 ? new RefreshCurrentTabMessage() : default(Maybe<RefreshCurrentTabMessage>)),
            Dispatch.OnEvent(view.OnTabChanged, (tab, _) => new OnSelectedTabMessage(tab, IsForce: false)),
            Dispatch.OnEvent(
                view.OnMerchandiseClicked, (place, _) => new ClickedMerchandiseMessage(goods[place])),
            Dispatch.OnEvent(view.OnPickupClicked, (place, _) => new ClickedMerchandiseMessage(shelf.Pickups[place])),
            Render.OnEvent(view.OnLawClicked, _ => JavaScriptLib.OpenURL(GameStatus.TransactionLawURL)));

        void Arrange(TabType type)
        {
            (goods, var handy) = shelf.ArrangeFor(purse, seen.GetValueOrDefault(type, ([], 0)));
            if (purse != default)
                seen[type] = (goods, handy);
            view.Show(new(
                type, [.. shelf.Pickups.Select(pickup => ShopLooks.PickupOf(pickup, purse))], goods.Length,
                GameStatus.HasTransactionLaw, !shelf.IsPlain, handy));
            if (wanted is { } ware && Array.FindIndex(goods, one => ware.Is(one.Product)) is >= 0 and var place)
                Frames.Current.Forget(async () =>
                {
                    // Behind the curtain nobody would see it.
                    await Frames.Current.WaitUntil(ScreenManager.IsLoaded, default);
                    view.PointOut(place);
                });
            // Until he knows what he has, all may change its place again.
            if (purse != default || type != state.CurrentSelectedType)
                wanted = null;
        }
    }

    /// <summary>The pictures take a moment, and nobody waits for them.</summary>
    static void Paint(ShopTabInfoUI view, Shelf shelf)
    {
        foreach (var (pickup, goods) in view.Pickups.Zip(shelf.Pickups))
            Frames.Current.Forget(async () => pickup.Picture = await ScenePictures.Get(ShopLooks.SceneOf(goods)));
    }

    static Command OnSelectedTab(World world, OnSelectedTabMessage message)
    {
        if (!world.Entities.First<State>().TryGet(out var tab)
            || (tab.CurrentSelectedType == message.SelectedType && !message.IsForce))
            return Command.None;
        var request = tab.Request + 1;
        world.Entities.InspectFirst<State>((ref state) => state =
            state with { CurrentSelectedType = message.SelectedType, Request = request, Shelf = null });
        MintContentsShopRunner.SetLoading(world, true);
        var run = world.Entities.First<MintContentsShopRunner.State>().Unwrap(shop => shop.UserDungeonId, 1u);
        var (hasTrade, isNewcomer) = (
            TownDoors.HasTrade(world.AsReadOnly()), TownDoors.IsNewcomer(world.AsReadOnly()));
        return Dispatch.FromTask(async (_, cancel) =>
            new LoadMerchandiseMessage(request, await Load(message.SelectedType, hasTrade, isNewcomer, run, cancel)));
    }

    static Command Reload(World world) => world.Entities.First<State>().TryGet(out var tab)
        ? Dispatch.Just(_ => new OnSelectedTabMessage(tab.CurrentSelectedType, IsForce: true))
        : Command.None;

    static Command OnLoadMerchandise(World world, LoadMerchandiseMessage message)
    {
        if (!world.Entities.First<State>().TryGet(out var tab) || tab.Request != message.Request)
            return Command.None;
        if (message.Shelf is not { } shelf)
            return Dispatch.Just<ShopMarketInfoRunner.CheckMaintenanceMessage>();
        world.Entities.InspectFirst<State>((ref state) => state.Shelf = shelf);
        MintContentsShopRunner.SetLoading(world, false);
        if (tab.CurrentSelectedType == TabType.PickUp)
            ShopNotificationRunner.SetProducts(world, [.. shelf.Goods.Select(goods => goods.Product)]);
        return Dispatch.Just(_ => new InGameEventRunner.CompletedBeginnerMissionConditionMessage(
            BeginnerMissionData.CompletionEnum.TransitionToShop));
    }
}
