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
                popups, () => new InformationSlotDetailUI(), BindNews, width: 1200))),
        Updater.CaseOf<OnSelectedTabMessage>(OnSelectedTab),
        Updater.CaseOf<LoadMerchandiseMessage>(OnLoadMerchandise),
        Updater.CaseOf<RefreshCurrentTabMessage>((world, _) => Reload(world)),
        DetailUpdater(), PurchaseUpdater());

    static Command BindNews(NewsState news, ReadOnlyEntity entity, ReadOnlyWorld world, InformationSlotDetailUI view)
    {
        view.Show(NoticeLooks.LetterOf(news.Notice) with { IsSilent = null, HasShop = false });
        if (NoticeLooks.PlaceOf(news.Notice) is not { } place)
            return Command.None;
        (view.Way.IsVisible, view.Way.Icon, view.Way.Text) = (true, "arrow_next", ItemUse.ToPlace(place));
        return Dispatch.OnEvent(view.Way.ToListenable(), _ => new TownWays.LeadToMessage(new(place)));
    }

    static Command BindShelves(State state, ReadOnlyEntity entity, ReadOnlyWorld world, ShopTabInfoUI view)
    {
        var looks = new ShelfLooks(
            view, state.CurrentSelectedType, state.Wanted, ShopLooks.PurseOf(world),
            InGameInventoryItemRunner.ItemsOf(world));
        view.ShowOffer = looks.ShowOffer;
        return Command.Batch(
            Dispatch.Just(_ => new OnSelectedTabMessage(state.CurrentSelectedType, IsForce: true)),
            Render.WithEntity<State>(entity.Id).OnChanged((tab, _) => tab, (tab, _, now) =>
            {
                if (tab.Shelf is not { } shelf)
                    return;
                looks.Fill(tab.CurrentSelectedType, shelf, ShopLooks.PurseOf(now));
                ShopNotificationRunner.SetAdventurerSaleRead(now);
            }),
            Render.OnChanged(
                now => (
                    Purse: ShopLooks.PurseOf(now), Bag: InGameInventoryItemRunner.ItemsOf(now),
                    ShopLooks.TickOf(looks.Shelf.Ends)),
                (known, _, now) => looks.Count(
                    now.Entities.First<State>().WithDefault(state).CurrentSelectedType, known.Purse, known.Bag)),
            Dispatch.OnChangedIf(_ => looks.Shelf.Ended, (ended, _, _) =>
                ended > 0 ? new RefreshCurrentTabMessage() : default(Maybe<RefreshCurrentTabMessage>)),
            Dispatch.OnEvent(view.OnTabChanged, (tab, _) => new OnSelectedTabMessage(tab, IsForce: false)),
            Dispatch.OnEvent(
                view.OnMerchandiseClicked, (place, _) => new ClickedMerchandiseMessage(looks.Goods[place])),
            Dispatch.OnEvent(
                view.OnPickupClicked, (place, _) => new ClickedMerchandiseMessage(looks.Shelf.Pickups[place])),
            Render.OnEvent(view.OnLawClicked, _ => JavaScriptLib.OpenURL(GameStatus.TransactionLawURL)));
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
        var customer = Customer.Of(world, tab.Wanted);
        return Dispatch.FromTask(async (_, cancel) => new LoadMerchandiseMessage(
            request, await Load(message.SelectedType, customer, run, cancel)));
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
