using OSTREL.Cache;
using OSTREL.Title;

namespace OSTREL.InGame;

/// <summary>
/// Takes the party to the dungeon of an event and back. When the event ends while it is there, it has to go home.
/// </summary>
public sealed class InGameDungeonSwitchRunner(
    IStageView stage, IStageTransition rooms, InGameApplication application, PopUpUI popups) : IInGameRunner
{
    const float SecondsBetweenChecks = 1;

    /// <param name="Offer">The way to the other dungeon, if there is one.</param>
    public record struct TimerState(float NowTimer, DungeonSwitchLook? Offer) : IState;

    /// <summary>There from the player's yes until the party has gone.</summary>
    public record struct SwitchingState : IState;

    /// <param name="Notice">The window that tells the player that this dungeon is closed.</param>
    public record struct EndedState(EntityId Notice) : IState;

    /// <param name="IsMeant">The button has said where it leads, and no tap for a chest can have hit it.</param>
    public readonly record struct OnSwitchClickedMessage(uint DestinationDungeonId, bool IsMeant = false) : IMessage;
    public readonly record struct StartSwitchMessage(uint DestinationDungeonId) : IMessage;
    readonly record struct DepartMessage(uint DestinationDungeonId) : IMessage;
    public readonly record struct SwitchedMessage(uint DestinationDungeonId, bool IsSuccess) : IMessage;

    public InGameOrder Order => InGameOrder.DungeonSwitch;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Dispatch.OnEvent(
            stage.OnDungeonSwitch, (dungeon, _) => new OnSwitchClickedMessage(dungeon))),
        Updater.CaseOf<OnSwitchClickedMessage>(OnSwitchClicked),
        Updater.CaseOf<StartSwitchMessage>(OnStartSwitch),
        Updater.CaseOf<DepartMessage>(OnDepart),
        Updater.CaseOf<SwitchedMessage>(OnSwitched),
        Updater.CaseOf<InGameRunner.SpawnLoadedMessage>(OnSpawnLoaded),
        Updater.CaseOf<InGameRunner.UpdateMessage>(OnUpdate));

    /// <summary>The dungeon that is always open, then the one of an event if there is any.</summary>
    public static List<DungeonData> GetActiveDungeons()
    {
        var now = GameTimer.Now;
        return
        [
            MasterData.Dungeon.GetMain(),
            .. MasterData.Dungeon.GetActives().Where(dungeon => dungeon.EventId is { } id
                && MasterData.EventDatas.TryGetData((uint)id, out var happening) && happening.IsActive(now)).Take(1),
        ];
    }

    /// <summary>Lets a button lead to this dungeon, unless the party is there.</summary>
    public static Command Lead(Button way, uint dungeon) => Command.Batch(
        Render.OnChanged(
            world => OfferIn(world) is { } offer && offer.DungeonId == dungeon ? offer.Name : "",
            (name, _, _) => (way.IsVisible, way.Text) = (name.Length > 0, Localizer.GetStringFormat("EVENT_GO", name))),
        Dispatch.OnEvent(way.ToListenable(), _ => new OnSwitchClickedMessage(dungeon, IsMeant: true)));

    /// <summary>The door stands where one also taps for chests, so nobody goes without a word.</summary>
    static Command OnSwitchClicked(World world, OnSwitchClickedMessage message)
    {
        // Who has said yes may have to wait for the next monster, and is not asked again meanwhile.
        if (!Run.IsInProgress(world) || world.Entities.Count<SwitchingState>() > 0)
            return Command.None;
        var start = Dispatch.Just(_ => new StartSwitchMessage(message.DestinationDungeonId));
        // By this button the player has said yes already. What is new to him he reads when he is there.
        if (message.IsMeant)
            return start;
        var dungeon = MasterData.Dungeon.GetData(message.DestinationDungeonId);
        // The first time he learns where it leads, and that is question enough.
        if (SubTutorialRunner.Explain(dungeon, start).TryGet(out var explain))
            return explain;
        PopupRunner.OpenMessagePopup(
            world, Localizer.GetStringFormat("INGAME_PopupDungeonSwitch_TITLE", Localizer.GetString(dungeon.Label)),
            Localizer.GetStringFormat(
                "INGAME_PopupDungeonSwitch_MESSAGE", Localizer.GetString(dungeon.Label.Replace("_NAME", "_TEXT"))),
            Localizer.GetString("COMMON_Common_OK"), Localizer.GetString("COMMON_Common_CANCEL"), OkCommand: start);
        return Command.None;
    }

    Command OnStartSwitch(World world, StartSwitchMessage message)
    {
        if (world.Entities.Count<SwitchingState>() > 0 || world.AsReadOnly().HasEnded)
            return Command.None;
        world.CreateEntity(new SwitchingState());
        // The window of an event would offer the way once more.
        return Command.Batch(
            PopupRunner.CloseAll(popups), Dispatch.Just(_ => new DepartMessage(message.DestinationDungeonId)));
    }

    Command OnDepart(World world, DepartMessage message)
    {
        if (world.AsReadOnly().HasEnded)
            return Command.None;
        // An enemy that has just fallen still brings its gold, and a boss the next room.
        if (Run.IsInProgress(world) && !Run.Of(world).Enemy.Spawned)
            return Dispatch.Just(_ => message);
        world.Entities.InspectFirst<InGameBattleRunner.State>((ref battle) => battle.IsInProgress = false);
        world.Entities.ForEach<EnemyAttackState>((ref attack) => attack.AttackResetExit());
        world.Entities.ForEach<MimicRunner.MimicState>((ref mimic) => mimic.Despawn = true);
        world.Entities.InspectFirst<InGameStageRunner.UpdateDungeonTaskState>(
            (ref state) => state.TaskSet.Add(UpdateDungeonTaskType.Leave));
        Bgm.FadeOut();
        var (battle, report) = (Run.Of(world).Battle, RunReport.GetUpdateDungeonRequest(world));
        return Dispatch.FromLoopTask(async cancel => new SwitchedMessage(
            message.DestinationDungeonId, await Go(battle, report, message.DestinationDungeonId, cancel)));
    }

    /// <summary>
    /// Out of the picture, into the dark, and into the other dungeon. Says whether the party is there.
    /// </summary>
    async Task<bool> Go(
        InGameBattleRunner.State battle, UpdateDungeonRequest report, uint destination, CancellationToken cancel)
    {
        await rooms.MoveToPosition(isReturnPos: true).OrWithout();
        // Whoever has started over meanwhile must not be left in the dark.
        cancel.ThrowIfCancellationRequested();
        await GateCurtain.Close();
        using var mask = ApiMask.On();

        // What is left in a dungeon that has closed is gone with it.
        if (GetActiveDungeons().Exists(dungeon => dungeon.Id == battle.DungeonId)
            && !(await ApiList.UpdateDungeon("SwitchDungeon", battle.UserDungeonId, report, cancel)).IsSuccessful)
            return false;
        application.IsUpdateDungeonLocked = true;
        return (await ApiList.DungeonEnter((int)destination, cancel)).IsSuccessful;
    }

    /// <summary>The scene begins anew in the other dungeon. If nobody got there, the party fights on here.</summary>
    Command OnSwitched(World world, SwitchedMessage message)
    {
        var here = Run.Of(world).DungeonId;
        if (message.IsSuccess)
        {
            CacheManager.Set(CacheKey.InGameStart, new InGameStartCache(
                IsSwitchedDungeon: message.DestinationDungeonId != here,
                IsReEnteredDungeon: message.DestinationDungeonId == here));
            return Dispatch.Just(_ => new InGameRunner.SceneChangeMessage(InGameNextSceneType.Reload));
        }

        application.IsUpdateDungeonLocked = false;
        world.Entities.WithAny<SwitchingState, EndedState>().ForEachEntity(entity => entity.Destroy());
        world.Entities.InspectFirst<InGameBattleRunner.State>((ref battle) => battle.IsInProgress = true);
        Bgm.FadeIn();
        return Command.FromTask(async _ =>
        {
            await ScreenManager.FadePanelClose();
            await rooms.MoveToPosition(isReturnPos: false).OrWithout();
        });
    }

    static Command OnSpawnLoaded(World world, InGameRunner.SpawnLoadedMessage _)
    {
        world.CreateEntity(new TimerState(SecondsBetweenChecks, Offer: null));
        return Command.None;
    }

    static Command OnUpdate(World world, InGameRunner.UpdateMessage message)
    {
        var isDue = false;
        world.Entities.InspectFirst<TimerState>((ref timer) =>
        {
            timer.NowTimer += message.Dt;
            isDue = timer.NowTimer >= SecondsBetweenChecks;
            if (isDue)
                timer.NowTimer = 0;
        });
        if (!isDue)
            return Command.None;

        var open = GetActiveDungeons();
        var here = Run.Of(world).DungeonId;
        var other = open.Find(dungeon => dungeon.Id != here);
        // Nobody notices a new door beside a boss. The way back is always there.
        var isLate = other is { IsMain: false } && Run.Of(world).Enemy.IsBoss;
        var offer = OfferOf(world, other);
        world.Entities.InspectFirst<TimerState>((ref timer) =>
            timer.Offer = isLate && timer.Offer is null ? null : offer);
        return open.Exists(dungeon => dungeon.Id == here) ? Command.None : GoHome(world, open[0].Id);
    }

    /// <summary>The way out of this dungeon, or in town to the one that was not entered last.</summary>
    static DungeonSwitchLook? OfferIn(ReadOnlyWorld world) =>
        world.Entities.First<TimerState>().TryGet(out var timer) ? timer.Offer
        : !world.Entities.First<UserState>().TryGet(out var user) ? null
        : OfferOf(world, GetActiveDungeons().Find(dungeon => dungeon.Id != user.EnteredDungeonId));

    /// <summary>The way back is open to everybody.</summary>
    static DungeonSwitchLook? OfferOf(ReadOnlyWorld world, DungeonData? other) =>
        other is null || (!other.IsMain && !DebutRunner.HasMet(world, other.EventId))
            ? null
            : new(
                other.Id, Localizer.GetString(other.Label), other.ButtonAsset,
                other.IsMain ? "" : TimeText(other.EndAt - GameTimer.Now),
                CanSwitch: !world.Entities.Any<SwitchingState>(_ => true));

    /// <summary>The time left in its largest unit. A minute that has begun counts whole.</summary>
    internal static string TimeText(TimeSpan left)
    {
        left += TimeSpan.FromSeconds(59);
        return left.Days >= 1 ? Localizer.GetStringFormat("EVENT_DUNGEON_Common_LEFTTIMEDAYS", left.Days)
            : left.Hours >= 1 ? Localizer.GetStringFormat("EVENT_DUNGEON_Common_LEFTTIMEHOURS", left.Hours)
            : Localizer.GetStringFormat("EVENT_DUNGEON_Common_LEFTTIMEMINUTES", Math.Max(left.Minutes, 1));
    }

    /// <summary>A return to the town that has begun comes first: its rewards would be lost.</summary>
    static Command GoHome(World world, uint home)
    {
        if (Run.Of(world).Battle.PrestigeProgress != InGameBattleRunner.PrestigeProgress.None)
            return Command.None;
        var leave = Dispatch.Just(_ => new StartSwitchMessage(home));
        // A way to another place closes the notice unanswered. Nobody can stay here all the same.
        if (world.Entities.First<EndedState>().TryGet(out var ended))
            return world.Entities.Get(ended.Notice).TryGet(out _) ? Command.None : leave;
        world.Entities.InspectFirst<InGameBattleRunner.State>((ref battle) => battle.IsInProgress = false);
        world.CreateEntity(new EndedState(PopupRunner.OpenMessagePopup(
            world, Localizer.GetString("INGAME_PopupDungeonEnded_TITLE"),
            Localizer.GetString("INGAME_PopupDungeonEnded_MESSAGE"), Localizer.GetString("COMMON_Common_OK"),
            OkCommand: leave)));
        return Command.None;
    }
}
