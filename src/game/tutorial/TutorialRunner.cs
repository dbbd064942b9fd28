namespace OSTREL.InGame;

/// <summary>
/// Leads a new player through the first evening, one task after the other. Whoever has already done a thing is not
/// asked for it. Some tasks open a feature; until then a newcomer has less to look at.
/// </summary>
public sealed partial class TutorialRunner(SideCommonUI side, InGameLayout layout) : IInGameRunner
{
    static readonly TimeSpan TimeBetweenCalls = TimeSpan.FromSeconds(20);

    public InGameOrder Order => InGameOrder.Tutorial;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Render.OnChanged(
            HasInbox, (isOpen, _, _) => side.ShowInbox(isOpen))),
        Updater.CaseOf<InGameRunner.GetUserApiResponseMessage>(OnUser),
        Updater.CaseOf<InGameRunner.InitMessage>(OnInit),
        Updater.CaseOf<EndOfInitMessage>(OnEndOfInit),
        Updater.CaseOf<InGameStageRunner.NextLoadedStageMessage>(OnNextRoom),
        Updater.CaseOf<CompletedTaskMessage>(OnCompletedTask),
        Updater.CaseOf<TellServerMessage>(OnTellServer),
        Updater.CaseOf<NextTaskMessage>(OnNextTask),
        Updater.CaseOf<RequestedUserFinishTutorialMessage>(OnFinished),
        GuideUpdater(), ConditionUpdater());

    Command OnUser(World world, InGameRunner.GetUserApiResponseMessage message)
    {
        if (message.UserTokenData is not { } user)
            return Command.None;
        world.CreateEntity(ProgressOf(user));
        if (!user.IsTutorialCompleted)
            world.CreateEntity(new TutorialEnemyLoopState(
                "tutorial_User_Stack_" + user.UserHash,
                MasterData.GameIntSetting.GetDataByLabel("TUTORIAL_ENEMY_LOOP_STACK_LIMIT") - 1));
        return Command.None;
    }

    /// <summary>Without what opens by depth: that is not known yet.</summary>
    public static TutorialProgressState ProgressOf(UserTokenData user)
    {
        var last = MasterData.TutorialDatas.GetAll().Max(task => task.Id);
        // A guild that is a minute old has not begun with anything. There were more lessons once.
        var done = user.IsTutorialCompleted ? last : (uint)Math.Clamp((user.CurrentTutorialId ?? 1) - 1, 0, last - 1);
        return new(
            done, last, user.IsTutorialCompleted, (int)UnlockedUntil(done), IsUnlockLegacyShop: false,
            IsUnlockTeleport: false);
    }

    static UnlockType UnlockedUntil(uint done) => MasterData.TutorialDatas.GetAll()
        .Where(task => task.Id <= done).Select(FeatureOf).Append(UnlockType.None).Max();

    static UnlockType FeatureOf(TutorialData task) => task.GuideParam1 switch
    {
        "login_bonus" => UnlockType.LoginBonus,
        "return_to_town" => UnlockType.Prestige,
        "information" => UnlockType.Notify,
        _ => UnlockType.None,
    };

    static Command OnInit(World world, InGameRunner.InitMessage _)
    {
        UnlockByDepth(world);
        return Command.Batch(
            HasNotices(world)
                ? Dispatch.Just(_ => new InformationRunner.StartupMessage(IsArriving: true))
                : Dispatch.Just<RetryableTransactionRunner.StartTransactionMonitoringMessage>(),
            Dispatch.FromTask(async (_, cancel) =>
            {
                await Frames.Current.WaitUntil(ScreenManager.IsLoaded, cancel);
                return new EndOfInitMessage();
            }));
    }

    static bool HasNotices(World world) => IsOpen(world, UnlockType.Notify);

    internal static bool HasInbox(ReadOnlyWorld world) => IsOpen(world, UnlockType.LoginBonus);

    static bool IsOpen(ReadOnlyWorld world, UnlockType feature) =>
        TutorialProgressState.Of(world).CurrentUnlockTypeIndex >= (int)feature;

    static Command OnNextRoom(World world, InGameStageRunner.NextLoadedStageMessage _)
    {
        UnlockByDepth(world);
        return Dispatch.Just<CheckIsDoneMessage>();
    }

    /// <summary>Relics stay open to whoever has once been deep enough, shortcuts only there.</summary>
    static void UnlockByDepth(World world)
    {
        var floor = Run.Of(world).Floor;
        var deepest = FloorInfoData.CalculateCurrentRoom(floor.DeepestReachFloor, floor.DeepestReachRoom);
        var dungeon = Run.Of(world).DungeonId;
        var room = Run.Of(world).RoomTotal;
        world.Entities.InspectFirst<TutorialProgressState>((ref progress) =>
        {
            progress.IsUnlockLegacyShop |= deepest >= MasterData.Dungeon.GetData(dungeon).LegacyAbleRoomCount;
            progress.IsUnlockTeleport = room >= MasterData.GameIntSetting.GetDataByLabel("TELEPORT_START_ROOM");
        });
    }

    static Command OnEndOfInit(World world, EndOfInitMessage _) =>
        TutorialProgressState.Of(world).IsCompleted ? Command.None : Begin(world);

    static Command Begin(World world)
    {
        var done = TutorialProgressState.Of(world).CompletedId;
        if (MasterData.TutorialDatas.TryGetData(done + 1, out var task))
            world.CreateEntity(new TaskState(
                task, CurrentCount: 0, PriceOf(Rules.Of(world), task), Run.Of(world).RoomTotal, IsGuided: false,
                IsCompleted: false));
        return Dispatch.Just<CheckIsDoneMessage>();
    }

    /// <summary>
    /// The reward is the player's at once. Whatever report tells of its gold also tells that the task is done.
    /// </summary>
    static Command OnCompletedTask(World world, CompletedTaskMessage _)
    {
        var task = world.Entities.First<TaskState>().WithDefault(default).Data;
        world.Entities.InspectFirst<TutorialProgressState>((ref progress) => progress.CompletedId = task.Id);
        if (task.Id == TutorialProgressState.Of(world).LastId)
            world.Entities.InspectFirst<InGameStageRunner.UpdateDungeonTaskState>(
                (ref state) => state.TaskSet.Add(UpdateDungeonTaskType.FINISH_TUTORIAL));
        if (task.Reward < 1)
            return Leave(task.Id);
        world.Entities.InspectFirst<PlayerState>(
            (ref player) => player.Coin = player.Coin.WithAdded(task.Reward, CoinChangeReason.Other));
        return Command.Batch(
            Leave(task.Id), Dispatch.Just(_ => new TutorialPopupRunner.OpenRewardWindowUIMessage(
                task.Id, task.Reward, Localizer.GetString($"TUTORIAL_{task.Id:D3}_REWARD"))));
    }

    static Command Leave(uint taskId) => Command.Batch(
        Dispatch.Just<TutorialPopupRunner.CloseFingerMessage>(),
        Dispatch.Just<TutorialPopupRunner.TutorialWindowUICloseMessage>(),
        Dispatch.Just(_ => new TellServerMessage(taskId)));

    static Command OnTellServer(World world, TellServerMessage message) =>
        message.CompletedId == TutorialProgressState.Of(world).LastId
            ? Finish()
            : Advance(message.CompletedId, world.Entities.First<TaskState>().WithDefault(default).Data.Reward > 0);

    static Command Advance(uint taskId, bool isPaid) => Dispatch.FromTask(async (world, cancel) =>
    {
        var isKnown = !isPaid || (await RunReport.Send("Tutorial_Reward", world, cancel)).IsSuccessful;
        return new NextTaskMessage(
            taskId, isKnown && (await ApiList.UserAdvenceTutorial(taskId + 1, cancel)).IsSuccessful);
    });

    static Command OnNextTask(World world, NextTaskMessage message)
    {
        if (!message.IsSuccessful)
            return TellAgain(message.CompletedId);
        world.Entities.FirstEntity<TaskState>().Inspect(entity => entity.Destroy());
        world.Entities.InspectFirst<TutorialProgressState>(
            (ref progress) => progress.CompletedId = message.CompletedId);
        return Command.Batch(Unlock(world, UnlockedUntil(message.CompletedId)), Begin(world));
    }

    /// <summary>The player has done his part, and must not wait for the next start to be taught the rest.</summary>
    static Command TellAgain(uint taskId) => Dispatch.FromLoopTask(async cancel =>
    {
        await Frames.Current.Delay(TimeBetweenCalls, cancel);
        return new TellServerMessage(taskId);
    });

    static Command Finish() => Dispatch.FromTask(async (world, cancel) =>
    {
        await RunReport.Send("FinishTutorial", world, cancel);
        var result = await ApiList.UserFinishTutorial(cancel);
        return new RequestedUserFinishTutorialMessage(result.IsSuccessful, result.Response as GetUserResponse);
    });

    Command OnFinished(World world, RequestedUserFinishTutorialMessage message)
    {
        if (message.Response is not { UserTokenData.IsTutorialCompleted: true })
            return TellAgain(TutorialProgressState.Of(world).LastId);
        world.Entities.WithAny<TaskState, TutorialEnemyLoopState>().ForEachEntity(entity => entity.Destroy());
        world.Entities.InspectFirst<TutorialProgressState>((ref progress) =>
            (progress.CompletedId, progress.IsCompleted) = (progress.LastId, true));
        return Command.Batch(
            DebutRunner.Begin(),
            // By then gifts and notices have had their turn.
            ReadingRunner.InTurn("Account", Render.Just(_ =>
                side.SetOptionNoticeBatch(GuestContents.IsGuestloggedIn()))));
    }
}
