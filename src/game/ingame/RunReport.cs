namespace OSTREL.InGame;

/// <summary>
/// Keeps the server's copy of the run current. Each report tells all of the run, as it is when its turn has come, and
/// names what differs from the last one. So nobody has to note down what he changes, and what a lost report has told is
/// news again in the next.
/// </summary>
public sealed class RunReport(InGameApplication application)
{
    const string LeavingCaller = "App_Quit";

    /// <summary>A player who pulls the plug loses ten seconds at most; one of them is for the way.</summary>
    const float SecondsBetweenReports = 9;

    /// <param name="Told">What the server has heard. Nothing at first, and after a refusal.</param>
    /// <param name="Caller">Who wants the next report at once; empty for nobody.</param>
    record struct State(UpdateDungeonRequest Told, string Caller, float Seconds, bool IsOnItsWay) : IState;

    readonly record struct ReportedMessage : IMessage;
    readonly record struct ReportRefusedMessage(UpdateDungeonRequest Report) : IMessage;

    public Updater GetUpdater() => Updater.Batch(
        Updater.Init(OnStart),
        Updater.CaseOf<InGameRunner.UpdateMessage>(OnUpdate),
        Updater.CaseOf<PopupRunner.ErrorHandleMessage>(OnStartingOver),
        Updater.CaseOf<ReportedMessage>(OnReported),
        Updater.CaseOf<InGameRunner.AwaitUpdateDungeonMessage>(OnAwaitUpdateDungeon),
        Updater.CaseOf<InGameRunner.GetUpdateDungeonRequestEventEndedMessage>(OnWritten),
        Updater.CaseOf<ReportRefusedMessage>(OnRefused));

    /// <summary>
    /// Something has been bought. One report is on its way at a time, and what comes while it is goes with the next.
    /// </summary>
    public static void Soon(World world, string callerName) =>
        world.Entities.InspectFirst<State>((ref state) => state.Caller = callerName);

    /// <summary>
    /// For those who need the server to know before they go on. Fails when the scene is over: by then the next one may
    /// have entered the dungeon, and would answer for this one.
    /// </summary>
    public static async Task<ApiResult> Send(string callerName, ReadOnlyWorld world, CancellationToken cancel)
    {
        if (world.HasEnded)
            return default;
        var result = await ApiList.UpdateDungeon(
            callerName, Run.Of(world).Id, GetUpdateDungeonRequest(world), cancel);
        if (result.Response is UpdateDungeonResponse reply)
            PlayerData.UserDungeonPartySlots.UpdateByData(UpdateDungeonHelper.UpdateDungeonSlotDataToPartySlotData(
                reply.UpdateDungeonUserDungeonPartySlotData));
        return result;
    }

    /// <summary>The run as the world holds it now.</summary>
    public static UpdateDungeonRequest GetUpdateDungeonRequest(ReadOnlyWorld world)
    {
        var (entities, run) = (world.Entities, Run.Of(world));
        var report = new UpdateDungeonRequest
        {
            Gold = $"{LargeNumber.Floor(run.Gold)}",
            Mp = (int)Run.Of(entities).Mp.Mp,
            PlayerLevel = $"{run.Player.Level}",
            CurrentEnemyNum = run.Room.AllNowEnemyCount,
            UserDungeonPartySlots =
            [
                .. entities.ToList<InGamePartyRunner.SlotState>()
                    .Where(slot => slot is { IsUnlock: true, IsEnbale: true })
                    .Select(slot => new UpdateDungeonRequest.PartySlot
                    {
                        Id = slot.UserTableId, Level = $"{slot.Level}",
                    }),
            ],
            UserDungeonActiveSkills =
            [
                .. entities.ToList<PlayerActiveSkillState>()
                    .Where(skill => skill.Level > 0)
                    .Select(skill => new UpdateDungeonRequest.ActiveSkill
                    {
                        Id = skill.SkillId, Level = $"{skill.Level}",
                    }),
            ],
            Adventurers = entities.First<InGameEnemyRunner.UpdateDungeonStatusAdventurerState>()
                .Unwrap(state => state.Adventurers.ToArray(), []),
            TutorialId = TutorialRunner.TutorialProgressState.Of(entities).NextId,
        };
        var tasks = entities.First<InGameStageRunner.UpdateDungeonTaskState>()
            .Unwrap(state => state.TaskSet.TaskList, []);
        var told = entities.First<State>().Unwrap(state => state.Told, new());
        report.Tasks = [.. Differences(told, report).Concat(tasks).Distinct().Select(task => task.ToTaskString())];
        return report;
    }

    static IEnumerable<UpdateDungeonTaskType> Differences(UpdateDungeonRequest told, UpdateDungeonRequest now)
    {
        if (now.PlayerLevel != told.PlayerLevel)
            yield return UpdateDungeonTaskType.UpdatePlayerLevel;
        if (!now.UserDungeonActiveSkills.SequenceEqual(told.UserDungeonActiveSkills))
            yield return UpdateDungeonTaskType.UpdateActiveSkills;
        if (!now.UserDungeonPartySlots.SequenceEqual(told.UserDungeonPartySlots))
            yield return UpdateDungeonTaskType.UpdatePartySlots;
        if (now.Adventurers.Length > 0)
            yield return UpdateDungeonTaskType.UpdateAdventurerStatuses;
        if (now.CurrentEnemyNum != told.CurrentEnemyNum)
            yield return UpdateDungeonTaskType.UpdateCurrentEnemyNum;
        if (now.Mp != told.Mp)
            yield return UpdateDungeonTaskType.UpdateMp;
    }

    Command OnStart(World world)
    {
        world.CreateEntity(new State(new(), Caller: "", Seconds: 0, IsOnItsWay: false));
        return Command.Batch(
            Dispatch.OnEvent(application.UpdateDungeonEvent, OnLeaving),
            Dispatch.OnEvent(WebRequest.Instance.GetUpdateDungeonRequestEvent, OnTurn),
            Dispatch.OnEvent(WebRequest.Instance.RefusedReportEvent, (report, _) => new ReportRefusedMessage(report)));
    }

    /// <summary>The window is about to close, so the call begins here and not in the next frame.</summary>
    InGameRunner.AwaitUpdateDungeonMessage OnLeaving(ReadOnlyWorld world)
    {
        var task = Send(LeavingCaller, world, CancellationToken.None);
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

    static Command OnAwaitUpdateDungeon(World world, InGameRunner.AwaitUpdateDungeonMessage message) =>
        Dispatch.FromTask(async (_, _) =>
        {
            await message.task;
            return new InGameRunner.UpdatedDungeonMessage();
        });

    static InGameRunner.GetUpdateDungeonRequestEventEndedMessage OnTurn(string callerName, ReadOnlyWorld world)
    {
        var report = GetUpdateDungeonRequest(world);
        report.CallerName = callerName;
        var isLeaving = callerName == LeavingCaller;
        if (isLeaving)
        {
            report.Tasks = [.. report.Tasks, UpdateDungeonTaskType.Leave.ToTaskString()];
            WebRequest.Instance.AddUpdateDungeonUpdateRequest(report);
        }
        return new(report, isLeaving, world.Entities.First<InGameStageRunner.UpdateDungeonTaskState>()
            .Unwrap(state => state.TaskSet.TaskList.Count, 0));
    }

    /// <summary>
    /// What has been written down need not be told again. What came in since waits for the next report.
    /// </summary>
    static Command OnWritten(World world, InGameRunner.GetUpdateDungeonRequestEventEndedMessage message)
    {
        var report = message.UpdateDungeonRequest;
        world.Entities.InspectFirst<InGameEnemyRunner.UpdateDungeonStatusAdventurerState>(
            (ref state) => state.Adventurers.RemoveAll(report.Adventurers.Contains));
        world.Entities.InspectFirst<InGameStageRunner.UpdateDungeonTaskState>(
            (ref state) => state.TaskSet.RemoveTasks(message.RemoveTaskCount));
        world.Entities.InspectFirst<State>((ref state) => (state.Told, state.Seconds) = (report, 0));
        if (!message.IsWebRequestReady)
            WebRequest.Instance.AddUpdateDungeonUpdateRequest(report);
        return Command.None;
    }

    /// <summary>The next report tells it once more. Whoever was struck again since has a newer status.</summary>
    static Command OnRefused(World world, ReportRefusedMessage message)
    {
        world.Entities.InspectFirst<InGameEnemyRunner.UpdateDungeonStatusAdventurerState>((ref state) =>
        {
            var newer = state.Adventurers.Select(adventurer => adventurer.Id).ToHashSet();
            state.Adventurers.AddRange(
                message.Report.Adventurers.Where(adventurer => !newer.Contains(adventurer.Id)));
        });
        world.Entities.InspectFirst<State>((ref state) => state.Told = new());
        return Command.None;
    }

    /// <summary>Whoever has bought something is heard at once. Gold and MP report themselves now and then.</summary>
    Command OnUpdate(World world, InGameRunner.UpdateMessage message)
    {
        var caller = "";
        world.Entities.InspectFirst<State>((ref state) =>
        {
            state.Seconds += message.Dt;
            if (state.IsOnItsWay || application.IsUpdateDungeonLocked)
                return;
            caller = state.Caller;
            if (caller == "" && state.Seconds >= SecondsBetweenReports)
            {
                state.Seconds = 0;
                caller = HasNews(state.Told, world) ? "Run_Update" : "";
            }
            (state.Caller, state.IsOnItsWay) = ("", caller != "");
        });
        if (caller == "")
            return Command.None;
        return Dispatch.FromTask(async (now, cancel) =>
        {
            await Send(caller, now, cancel);
            return new ReportedMessage();
        });
    }

    static bool HasNews(UpdateDungeonRequest told, World world) =>
        GetUpdateDungeonRequest(world) is var now && (now.Gold != told.Gold || now.Tasks.Length > 0);

    static Command OnReported(World world, ReportedMessage _)
    {
        world.Entities.InspectFirst<State>((ref state) => state.IsOnItsWay = false);
        return Command.None;
    }
}
