namespace OSTREL.InGame;

/// <summary>
/// Keeps the server's copy of the run current. Whoever reports only asks for his turn; what is sent is written when the
/// turn has come. Gold and MP report themselves when nobody else has for a while.
/// </summary>
public sealed partial class InGameRunner
{
    const string LeavingCaller = "App_Quit";

    /// <summary>A player who pulls the plug loses ten seconds at most; one of them is for the way.</summary>
    const float SecondsBetweenReports = 9;

    /// <summary>The last report and its age.</summary>
    record struct ReportState(string Gold, int Mp, float Seconds, bool IsOnItsWay) : IState;

    readonly record struct ReportedMessage : IMessage;
    readonly record struct ReportRefusedMessage(UpdateDungeonRequest Report) : IMessage;

    Updater ReportUpdater() => Updater.Batch(
        Updater.CaseOf<UpdateMessage>(OnUpdate),
        Updater.CaseOf<PopupRunner.ErrorHandleMessage>(OnStartingOver),
        Updater.CaseOf<ReportedMessage>(OnReported),
        Updater.CaseOf<AwaitUpdateDungeonMessage>(OnAwaitUpdateDungeon),
        Updater.CaseOf<GetUpdateDungeonRequestEventEndedMessage>(OnReportWritten),
        Updater.CaseOf<ReportRefusedMessage>(OnReportRefused));

    /// <summary>The window is about to close, so the call begins here and not in the next frame.</summary>
    AwaitUpdateDungeonMessage OnLeaving(ReadOnlyWorld world)
    {
        var task = InGameStageRunner.Report(LeavingCaller, world, CancellationToken.None);
        application.Report = task;
        return new(task);
    }

    /// <summary>
    /// Something went wrong, and the party has fought on behind the message about it. The popups end the run next.
    /// </summary>
    Command OnStartingOver(World world, PopupRunner.ErrorHandleMessage _)
    {
        Frames.Current.Forget(application.OnAppQuit);
        return Command.None;
    }

    static Command OnAwaitUpdateDungeon(World world, AwaitUpdateDungeonMessage message) =>
        Dispatch.FromTask(async (_, _) =>
        {
            await message.task;
            return new UpdatedDungeonMessage();
        });

    static GetUpdateDungeonRequestEventEndedMessage OnReportWanted(string callerName, ReadOnlyWorld world)
    {
        var request = InGameStageRunner.GetUpdateDungeonRequest(world);
        request.CallerName = callerName;
        var isLeaving = callerName == LeavingCaller;
        if (isLeaving)
        {
            request.Tasks = [.. request.Tasks, UpdateDungeonTaskType.Leave.ToTaskString()];
            WebRequest.Instance.AddUpdateDungeonUpdateRequest(request);
        }
        var tasks = world.Entities.First<InGameStageRunner.UpdateDungeonTaskState>()
            .Unwrap(state => state.TaskSet.TaskList.Count, 0);
        return new(request, isLeaving, tasks);
    }

    /// <summary>
    /// What has been written down need not be told again. What came in since waits for the next report.
    /// </summary>
    static Command OnReportWritten(World world, GetUpdateDungeonRequestEventEndedMessage message)
    {
        var request = message.UpdateDungeonRequest;
        world.Entities.InspectFirst<InGameEnemyRunner.UpdateDungeonStatusAdventurerState>(
            (ref state) => state.Adventurers.RemoveAll(request.Adventurers.Contains));
        world.Entities.InspectFirst<InGameStageRunner.UpdateDungeonTaskState>(
            (ref state) => state.TaskSet.RemoveTasks(message.RemoveTaskCount));
        world.Entities.InspectFirst<ReportState>(
            (ref state) => (state.Gold, state.Mp, state.Seconds) = (request.Gold, request.Mp, 0));
        if (!message.IsWebRequestReady)
            WebRequest.Instance.AddUpdateDungeonUpdateRequest(request);
        return Command.None;
    }

    /// <summary>The next report tells it once more. Whoever was struck again since has a newer status.</summary>
    static Command OnReportRefused(World world, ReportRefusedMessage message)
    {
        var struck = message.Report.Adventurers;
        world.Entities.InspectFirst<InGameEnemyRunner.UpdateDungeonStatusAdventurerState>((ref state) =>
        {
            var newer = state.Adventurers.Select(adventurer => adventurer.Id).ToHashSet();
            state.Adventurers.AddRange(struck.Where(adventurer => !newer.Contains(adventurer.Id)));
        });
        if (struck.Length > 0)
            world.Entities.InspectFirst<InGameStageRunner.UpdateDungeonTaskState>(
                (ref state) => state.TaskSet.Add(UpdateDungeonTaskType.UpdateAdventurerStatuses));
        world.Entities.InspectFirst<ReportState>((ref state) => state.Gold = "");
        return Command.None;
    }

    Command OnUpdate(World world, UpdateMessage message)
    {
        var isDue = false;
        world.Entities.InspectFirst<ReportState>((ref state) =>
        {
            state.Seconds += message.Dt;
            if (state.Seconds < SecondsBetweenReports || state.IsOnItsWay || application.IsUpdateDungeonLocked)
                return;
            state.Seconds = 0;
            state.IsOnItsWay = isDue = HasChangedSince(state, world);
        });
        if (!isDue)
            return Command.None;
        return Dispatch.FromTask(async (now, cancel) =>
        {
            await InGameStageRunner.Report("Run_Update", now, cancel);
            return new ReportedMessage();
        });
    }

    static bool HasChangedSince(ReportState last, World world) =>
        world.Entities.First<PlayerState>().TryGet(out var player) && world.Entities.First<MpState>().TryGet(out var mp)
        && ($"{LargeNumber.Floor(player.Coin.Value)}", (int)mp.Mp) != (last.Gold, last.Mp);

    static Command OnReported(World world, ReportedMessage _)
    {
        world.Entities.InspectFirst<ReportState>((ref state) => state.IsOnItsWay = false);
        return Command.None;
    }
}
