using OSTREL.Town;
using static OSTREL.InGame.ShopMarketInfoUI;
using static OSTREL.Town.MintContentsRunner;

namespace OSTREL.InGame;

/// <summary>
/// Shop and market as places of the town. What can be done there is up to <see cref="ShopMarketInfoRunner"/>.
/// </summary>
public sealed class MintContentsShopRunner(
    MintContentsLayout layout, ShopMarketInfoUI view, TownHost host, ITownPainter painter) : IMintContentsTab
{
    /// <summary>There while the player is in the shop or on the market.</summary>
    /// <param name="UserDungeonId">The run to which relic points and skill points go.</param>
    /// <param name="IsLoading">The chosen page is on its way.</param>
    public record struct State(uint UserDungeonId, bool IsLoading) : IState;

    (ShopNotificationRunner.State When, int News) news;

    public ContentsType Contents => ContentsType.Shop;
    public MintContentsOrder MintOrder => MintContentsOrder.Shop;

    public Updater GetUpdater() => Updater.FromCommand(
        Spawner<State>.Spawn(Spawnable.FromTemplate(() => view, layout.Pages), Bind));

    /// <summary>Remembers the answer: it is asked for in every frame, and takes a look at all that was sold.</summary>
    public int News(ReadOnlyWorld world)
    {
        var now = ShopNotificationRunner.StateOf(world);
        if (news.When != now)
            news = (now, ShopNotificationRunner.GetMyPageNotification()
                || ShopNotificationRunner.GetAllowListNotification()
                || ShopNotificationRunner.GetPickUpAdventurerNotification(world) ? -1 : 0);
        return news.News;
    }

    /// <summary>Before the player knows of the market, it is a shop like any other.</summary>
    public bool IsIdle(ReadOnlyWorld world) => !TownDoors.HasTrade(world);

    public Command Open(World world)
    {
        // Who has never been down there has no run yet.
        var dungeon = MasterData.Dungeon.GetMain().Id;
        var run = PlayerData.UserDungeon.GetAll().FirstOrDefault(run => run.DungeonId == dungeon);
        world.CreateEntity(new State(run?.Id ?? 1, IsLoading: true));
        return ShopMarketInfoRunner.Open(world);
    }

    public void Close(World world)
    {
        world.Entities.FirstEntity<State>().Inspect(entity => entity.Destroy());
        ShopMarketInfoRunner.ClearPage(world);
    }

    public static void SetLoading(World world, bool isLoading) =>
        world.Entities.InspectFirst<State>((ref state) => state.IsLoading = isLoading);

    Command Bind(State state, ReadOnlyEntity entity, ReadOnlyWorld world, ShopMarketInfoUI view) => Command.Batch(
        host.Welcome(view.Frame, ContentsType.Shop, "SHOP_HELLO"),
        Render.Just(_ => painter.Foresee("market", view.Frame.Place.Format)),
        Render.WithEntity<State>(entity.Id).OnChanged(
            (shop, _) => shop.IsLoading, (isLoading, _, _) => view.LoadDisplay(isLoading)),
        Render.OnChanged(IsAtMarket, (isAtMarket, before, _) =>
        {
            if (before == Maybe.Nothing && !isAtMarket)
                return;
            painter.Show(view.Frame.Place, isAtMarket ? "market" : "shop");
            view.Frame.Place.Say(TownHost.GreetingOf(isAtMarket ? "MARKET_HELLO" : "SHOP_HELLO"));
        }));

    static bool IsAtMarket(ReadOnlyWorld world) => world.Entities.First<ShopMarketInfoRunner.State>()
        .Unwrap(hub => hub.CurrentSelectedType is TabType.Market or TabType.MyPage, false);
}
