using OSTREL.Cache;

namespace OSTREL.InGame;

/// <summary>
/// Decides which tab is open. A tab is open while its runner's state exists; the runner makes and removes the view by
/// it.
/// </summary>
public sealed partial class InGameFooterRunner(FooterUI view, Screen screen) : IInGameRunner
{
    const float SlideSeconds = 0.5f;

    /// <summary>So soon after a press the panel does not step aside: the player may want the next button.</summary>
    const float SecondsOfShopping = 3;

    public InGameOrder Order => InGameOrder.Footer;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            // Whoever presses a tab wants to see what is in it.
            Dispatch.OnEvent(view.OnClick, (type, _) => new CheckSliderWindowLoadMessage(
                ShouldGetState: false, IsUseButton: false, IsLockScaling: false, HalfSize: false, (int)type)),
            Dispatch.OnEvent(view.OnScalingClick, world => new OnSliderWindowScalingMessage(!Panel(world).HalfSize)),
            Render.OnChanged(
                // Whoever arrives finds the panel where it belongs, and does not see it slide.
                world => Panel(world).HalfSize,
                (isLow, _, _) => view.SliderWindowAnim(ScreenManager.IsLoaded() ? SlideSeconds : 0, isLow)),
            Render.OnChanged(
                // The guild master's magic points belong to his head, and nothing lies below them.
                world => Panel(world) is { HalfSize: true, CurrentTypeIndex: not (int)FooterType.PlayerInfo } panel
                    ? (FooterType)panel.CurrentTypeIndex
                    : (FooterType?)null,
                (tab, _, _) => view.ShowHeadOnly(tab is not null, hasRoom: tab != FooterType.PartyInfo)),
            Render.OnChanged(IsShopLocked, (isLocked, _, world) => ShowLock(isLocked, world)),
            Render.OnChanged(
                world => (Boxes(world).HasLucky, InGameInventoryItemRunner.CaughtState.Of(world).HasAny),
                (news, _, _) => view.SetPlayerTabNotificationIcon(news.HasLucky, news.HasAny)),
            Render.OnChanged(Boxes, (boxes, _, _) =>
            {
                view.UpdateCampTabNotification(boxes.HasRecruits, CampNormalNotificationName.AdventurerMintContents);
                view.UpdateCampTabNotification(boxes.HasStones, CampNormalNotificationName.Monument);
            }),
            Render.OnChanged(
                world => ShopNotificationRunner.StateOf(world).IsUpdateNotification,
                (_, _, world) => ShowShopNews(world)))),
        Updater.CaseOf<InGameRunner.SpawnLoadedMessage>(OnSpawnLoaded),
        Updater.CaseOf<CheckSliderWindowLoadMessage>(OnCheckSliderWindowLoad),
        Updater.CaseOf<OnSliderWindowScalingMessage>(OnSliderWindowScaling),
        Updater.CaseOf<StepAsideMessage>(OnStepAside),
        Updater.CaseOf<InGameRunner.RequestedEnterDungeonMessage>(OnRequestedEnterDungeon),
        ShopUpdater());

    /// <summary>Whether the player sees all of this tab, and not only its head.</summary>
    public static bool IsOpen(ReadOnlyWorld world, FooterType tab) =>
        Panel(world) is { HalfSize: false } panel && (FooterType)panel.CurrentTypeIndex == tab;

    static SliderWindowAnimState Panel(ReadOnlyWorld world) =>
        world.Entities.First<SliderWindowAnimState>().WithDefault(default);

    static (bool HasLucky, bool HasRecruits, bool HasStones) Boxes(ReadOnlyWorld world)
    {
        var boxes = world.Entities.First<InGameInventoryItemRunner.ItemBoxNotificationState>().WithDefault(default);
        return (boxes.LuckyBoxNotificationType != 0, boxes.FooterUINotificationIcon, boxes.Monument);
    }

    static bool IsShopLocked(ReadOnlyWorld world) =>
        Panel(world).CurrentTypeIndex == (int)FooterType.Artifact
        && !TutorialRunner.TutorialProgressState.Of(world).IsUnlockLegacyShop;

    void ShowLock(bool isLocked, ReadOnlyWorld world)
    {
        var (floor, room) = isLocked
            ? FloorInfoData.CalculateCurrentFloorRoom(
                MasterData.Dungeon.GetData(Run.Of(world).DungeonId).LegacyAbleRoomCount)
            : (1, 1);
        view.SetLockPanel(isLocked, $"{floor}", $"{room}");
    }

    void ShowShopNews(ReadOnlyWorld world)
    {
        // A newcomer has enough to look at.
        view.SetAdventurerSaleNotificationIcon(
            TutorialRunner.TutorialProgressState.Of(world).IsCompleted
            && ShopNotificationRunner.GetPickUpAdventurerNotification(world));
        view.UpdateCampTabNotification(
            ShopNotificationRunner.GetMyPageNotification() || ShopNotificationRunner.GetAllowListNotification(),
            CampNormalNotificationName.Shop);
    }

    /// <summary>
    /// The panel stands high, for all to see what their gold can buy. Before the very first blow there is none, and the
    /// fight fills the screen.
    /// </summary>
    static Command OnSpawnLoaded(World world, InGameRunner.SpawnLoadedMessage _)
    {
        world.CreateEntity(new SliderWindowAnimState());
        var isFirst = world.Entities.First<TutorialRunner.TutorialProgressState>()
            .Unwrap(progress => progress is { CompletedId: 0, IsCompleted: false }, false);
        // Whoever comes back from the hall goes on where he was.
        var left = CacheManager.GetOnce<object>(CacheKey.Tab) as SliderWindowAnimState?
            ?? new(false, false, (int)FooterType.PlayerInfo);
        return Dispatch.Just(_ => new CheckSliderWindowLoadMessage(
            ShouldGetState: false, IsUseButton: false, IsLockScaling: isFirst, HalfSize: isFirst || left.HalfSize,
            left.CurrentTypeIndex));
    }

    Command OnCheckSliderWindowLoad(World world, CheckSliderWindowLoadMessage message)
    {
        var panel = world.Entities.First<SliderWindowAnimState>().WithDefault(default);
        if (!view.Loaded)
            return StayInTab();
        if (message.CurrentIndex == (int)FooterType.Shop)
            return Dispatch.Just<MintContentsButtonMessage>();
        if (message.CurrentIndex == panel.CurrentTypeIndex)
        {
            // Whoever is led to something in the open tab must see it.
            world.Entities.InspectFirst<SliderWindowAnimState>((ref state) =>
                (state.HalfSize, state.LastHalfSize) = (
                    state.HalfSize && message.HalfSize,
                    state.LastHalfSize && (message.HalfSize || message.IsLockScaling)));
            return Command.None;
        }

        var isLow = !message.IsUseButton && (message.ShouldGetState ? panel.HalfSize : message.HalfSize);
        world.Entities.InspectFirst<SliderWindowAnimState>((ref state) => state = new(
            message.IsLockScaling ? state.LastHalfSize : isLow, isLow, message.CurrentIndex));
        Close(world, (FooterType)panel.CurrentTypeIndex);
        Open(world, (FooterType)message.CurrentIndex);
        return Command.Batch(
            Render.Just(_ => view.SelectToggle((FooterType)message.CurrentIndex)),
            Dispatch.Just(_ => new OpenSliderWindowMessage(message.CurrentIndex)));
    }

    /// <summary>The pennant has followed the press and must go back. Nobody is on his way to town any more.</summary>
    Command StayInTab()
    {
        CacheManager.Remove(CacheKey.TownPlace);
        return Render.Just(world => view.SelectToggle((FooterType)Panel(world).CurrentTypeIndex));
    }

    static void Close(World world, FooterType type)
    {
        switch (type)
        {
            case FooterType.PlayerInfo: Destroy<PlayerInfoUIRunner.State>(world); break;
            case FooterType.PartyInfo: Destroy<PartyInfoUIRunner.State>(world); break;
            case FooterType.Artifact: Destroy<LegacyItemShopRunner.State>(world); break;
        }
    }

    static void Open(World world, FooterType type)
    {
        switch (type)
        {
            case FooterType.PlayerInfo:
                world.CreateEntity(new PlayerInfoUIRunner.State
                {
                    BuyCount = Preferences.GetInt(
                        InGameContents.BUYCOUNT_PLAYERINFO_KEY, InGameContents.DEFAULT_BUY_COUNT),
                });
                break;
            case FooterType.PartyInfo:
                world.CreateEntity(PartyInfoUIRunner.State.New());
                break;
            case FooterType.Artifact:
                world.CreateEntity(new LegacyItemShopRunner.State());
                break;
        }
    }

    static void Destroy<S>(World world) where S : struct, IState =>
        world.Entities.FirstEntity<S>().Inspect(entity => entity.Destroy());

    static Command OnSliderWindowScaling(World world, OnSliderWindowScalingMessage message)
    {
        world.Entities.InspectFirst<SliderWindowAnimState>(
            (ref state) => (state.LastHalfSize, state.HalfSize) = (message.HalfSize, message.HalfSize));
        return Command.None;
    }

    Command OnStepAside(World world, StepAsideMessage _)
    {
        if (screen.Time - screen.LastPress >= SecondsOfShopping)
            world.Entities.InspectFirst<SliderWindowAnimState>((ref state) => state.HalfSize = true);
        return Command.None;
    }

    Command OnRequestedEnterDungeon(World world, InGameRunner.RequestedEnterDungeonMessage message) =>
        message.UserDungeonData is { } run && MasterData.Dungeon.GetData(run.DungeonId).IsEvent
            ? Render.Just(_ => view.ChangeToEventFooter())
            : Command.None;
}
