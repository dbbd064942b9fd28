namespace OSTREL.InGame;

/// <summary>
/// Settles at the gate what the party has done while the player was away, and tells the server now and then that he is
/// still there.
/// </summary>
public sealed class IdleRewardRunner(PopUpUI ui) : IInGameRunner
{
    const int AUTO_SAVE_TIMIG_SECOND = 60;

    /// <summary>Less time than this elsewhere in the game does not count as an absence.</summary>
    static readonly TimeSpan Visit = TimeSpan.FromMinutes(10);

    /// <summary>When the server last heard of the player, by the real time since the start.</summary>
    public record struct TimerState(float StartTime) : IState;

    /// <param name="Words">With the time that he was away.</param>
    public record struct RenderState(int Rooms, string Gold, string Words) : IState;

    public readonly record struct RequestIdleRewardReceiveMessage(UserDungeonData UserDungeonData) : IMessage;
    public readonly record struct RequestedIdleRewardReceiveMessage(
        bool IsSuccess, IdleRewardReceiveResponse? Response, int PrevFoor, int PrevRoom, uint UserDungeonId) : IMessage;

    public readonly record struct OpenWelcomeBackPopupMessage(LargeNumber Gold, string TimeText, int Rooms) : IMessage;
    public readonly record struct RequestUpdateUserDungeonApiMsg : IMessage;
    public readonly record struct RequestedUpdateUserDungeonApiMsg : IMessage;

    public InGameOrder Order => InGameOrder.IdleReward;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(PopupRunner.SpawnContent<RenderState, WelcomeBackUI>(
            ui, () => new WelcomeBackUI(), BindWelcome, width: 1040)),
        Updater.CaseOf<InGameRunner.SpawnLoadedMessage>(OnSpawnLoaded),
        Updater.CaseOf<RequestIdleRewardReceiveMessage>(OnRequest),
        Updater.CaseOf<RequestedIdleRewardReceiveMessage>(OnReceived),
        Updater.CaseOf<InGameRunner.UpdateMessage>(OnUpdate),
        Updater.CaseOf<RequestUpdateUserDungeonApiMsg>(OnAutoSave),
        Updater.CaseOf<OpenWelcomeBackPopupMessage>(OnOpenWelcomeBack));

    static Command OnRequest(World world, RequestIdleRewardReceiveMessage message) =>
        Dispatch.FromTask(async (_, cancel) =>
        {
            var run = message.UserDungeonData;
            var result = await ApiList.IdleRewardReceive(run.Id, cancel);
            return new RequestedIdleRewardReceiveMessage(
                result.IsSuccessful, result.Response as IdleRewardReceiveResponse, run.CurrentFloor, run.CurrentRoom,
                run.Id);
        });

    static Command OnReceived(World world, RequestedIdleRewardReceiveMessage message)
    {
        if (message.Response is not { InactiveTime: > 0 } reward)
            return Dispatch.Just(_ => new InGameRunner.PreSpawnLoadMessage(
                message.IsSuccess, PlayerData.UserDungeon.GetData(message.UserDungeonId)));

        var (gold, rooms) = (LargeNumberExtra.Parse(reward.InactiveGoldDrop), (int)reward.InactiveRoomSkippedAmount);
        var away = TimeSpan.FromSeconds(reward.InactiveTime);
        var isVisit = away < Visit && world.Entities.First<StartState>().WithDefault(default).IsFromWithin;
        // The server has paid already, so the run is read again. Nobody has to close the popup for it to begin.
        return Command.Batch(
            isVisit
                ? Dispatch.Just(_ => new MeanwhileRunner.EarnedMessage(gold, rooms))
                : Dispatch.FromTask(async (_, cancel) =>
                {
                    await PlayerData.UserSoldProductLogs.SyncFromServer(cancel);
                    return new OpenWelcomeBackPopupMessage(gold, TimeText(away), rooms);
                }),
            Dispatch.FromTask(async (_, cancel) => await PlayerData.UserDungeon.SyncFromServer(cancel)
                ? new InGameRunner.PreSpawnLoadMessage(true, PlayerData.UserDungeon.GetData(message.UserDungeonId))
                : new InGameRunner.PreSpawnLoadMessage(false, null)));
    }

    /// <summary>Hours and minutes, as far as there are any. Whoever was away at all was away for a minute.</summary>
    internal static string TimeText(TimeSpan time)
    {
        var (hours, minutes) = ((int)time.TotalHours, time.Minutes);
        var text = hours > 0 ? $"{hours}{Localizer.GetString("INGAME_Common_H")}" : "";
        return hours > 0 && minutes == 0
            ? text.TrimEnd()
            : $"{text}{Math.Max(minutes, 1)}{Localizer.GetString("INGAME_Common_M")}";
    }

    static Command OnOpenWelcomeBack(World world, OpenWelcomeBackPopupMessage message)
    {
        // Whoever comes from the other dungeon had his party with him.
        var wasElsewhere = world.Entities.First<StartState>().WithDefault(default).EnterType == DungeonEnterType.Switch;
        var way = wasElsewhere ? "ELSEWHERE" : message.Rooms > 0 ? "AWAY" : "PRACTISED";
        world.CreateEntity(
            new PopupRunner.State { TitleName = Localizer.GetString("INGAME_WelcomeBackUI_TITLE") },
            new RenderState(
                message.Rooms, Numbers.Short(message.Gold.Shown),
                Localizer.GetStringFormat($"INGAME_WelcomeBackUI_{way}", message.TimeText)));
        return Command.None;
    }

    Command BindWelcome(RenderState state, ReadOnlyEntity entity, ReadOnlyWorld world, WelcomeBackUI view)
    {
        var id = entity.Id;
        view.Set(state.Words, state.Rooms, state.Gold);
        if (StallNews.Take() is { } sales)
            view.ShowSales(sales);
        return Command.Batch(
            Command.Just(() => view.OnContinueButton.Listen(() => ui.Close(id, PopUpUI.CloseType.OK))),
            Command.FromTask(async cancel =>
            {
                await Frames.Current.WaitUntil(ScreenManager.IsLoaded, cancel);
                await view.Celebrate();
            }));
    }

    static Command OnSpawnLoaded(World world, InGameRunner.SpawnLoadedMessage _)
    {
        world.CreateEntity(new TimerState(Now));
        return Command.None;
    }

    static Command OnUpdate(World world, InGameRunner.UpdateMessage _)
    {
        if (!Run.IsInProgress(world)
            || !world.Entities.First<TimerState>().TryGet(out var timer)
            || Now - timer.StartTime <= AUTO_SAVE_TIMIG_SECOND)
            return Command.None;
        world.Entities.InspectFirst<TimerState>((ref state) => state.StartTime = Now);
        return Dispatch.Just<RequestUpdateUserDungeonApiMsg>();
    }

    static Command OnAutoSave(World world, RequestUpdateUserDungeonApiMsg _) => Dispatch.FromTask(async (now, cancel) =>
    {
        var run = Run.Of(now).Id;
        await ApiList.UpdateUserDungeon(cancel, run);
        return new RequestedUpdateUserDungeonApiMsg();
    });

    static float Now => (float)Frames.Current.RealTime.TotalSeconds;
}
