using static OSTREL.Database.Master.TutorialData;

namespace OSTREL.InGame;

/// <summary>When a task is due, and what ends it: something that happens, or something that is already so.</summary>
public sealed partial class TutorialRunner
{
    const int EnoughPractice = 8;

    /// <summary>A lesson about taps ends in this room if nobody taps, the longer one after so many rooms.</summary>
    const int RoomWithoutTap = 3, RoomsWithoutTaps = 2;

    /// <summary>After so many rooms a lesson ends that the player has no gold for, or leaves for later.</summary>
    const int RoomsUnpaid = 5;

    /// <summary>How long the line about the first gold stays, and one that only tells what has opened.</summary>
    static readonly TimeSpan ReadingTime = TimeSpan.FromSeconds(3), NewsTime = TimeSpan.FromSeconds(6);

    Updater ConditionUpdater() => Updater.Batch(
        Ends<InGameTapRunner.AttackMessage>(CompletionEnum.TapAttack),
        // Taps between two monsters count, too.
        Ends<InGameTapRunner.TapMessage>(CompletionEnum.CountEnd, IsLastTap),
        Ends<InGameEnemyRunner.DiedMessage>(CompletionEnum.DefeatEnemy, (_, _, died) => !died.IsDeathCompulsory),
        Ends<InGamePlayerRunner.RewardCalculationMessage>(CompletionEnum.GetGold),
        Ends<InGamePartyRunner.RequestedUnlockSlotMessage>(
            CompletionEnum.PartySlotUnlock,
            (_, task, reply) => reply.IsSuccessful && reply.SelectSlotOrder == task.CompletionNum),
        Ends<AutoPartyRunner.OnClickAutoPartyMessage>(CompletionEnum.AutoPartyCompletion),
        Ends<PlayerInfoUIRunner.StartupActiveSkillMessage>(
            CompletionEnum.ActiveSkillUse, (_, task, started) => started.OnSkills.Contains((uint)task.CompletionNum)),
        Ends<TutorialPopupRunner.OnCloseTutorialWindowDetailUIMessage>(
            CompletionEnum.TutorialImageClose, (_, task, closed) => closed.Id == task.Id),
        Ends<PlayerInfoUIRunner.OnRetornToTownClickMessage>(CompletionEnum.ReturnToTown),
        Ends<InGamePrestigeRunner.RequestedPrestigeDataMsg>(
            CompletionEnum.ReturnToTownCompletion, (_, _, reply) => reply.IsSuccess),
        Ends<InGamePrestigeRunner.ReturnStageTransitionMessage>(CompletionEnum.ReturnToDungeonCompletion),
        Ends<InGameSkillBoardRunner.OpenMsg>(CompletionEnum.SkillTreeOpen),
        Ends<WaitedMessage>(CompletionEnum.Wait, (_, task, waited) => waited.TaskId == task.Id),
        Checks<GoldPurchase.BoughtMessage>(),
        Checks<LegacyItemShopRunner.RequestDiscoverLegacyItemMessage>(),
        Updater.CaseOf<InGameEnemyRunner.SpawnedMessage>(OnSpawned),
        Updater.CaseOf<InGameEnemyRunner.DiedMessage>(OnDied),
        Updater.CaseOf<TutorialPopupRunner.OnCloseTutorialWindowDetailUIMessage>(OnPagesClosed));

    static Updater Ends<M>(CompletionEnum completion, Func<World, TutorialData, M, bool>? isMeant = null)
        where M : struct, IMessage => Updater.CaseOf<M>((world, message) =>
            Current(world).TryGet(out var task) && task.Data.GetCompletionEnum == completion
            && isMeant?.Invoke(world, task.Data, message) != false
                ? Complete(world)
                : Command.None);

    static Updater Checks<M>() where M : struct, IMessage =>
        Updater.CaseOf<M>((_, _) => Dispatch.Just<CheckIsDoneMessage>());

    /// <summary>The first word counts: a task that is done is not done again.</summary>
    static Command Complete(World world)
    {
        if (!Current(world).TryGet(out var task))
            return Command.None;
        world.Entities.InspectFirst<TaskState>((ref state) => state.IsCompleted = true);
        var time = EndsByItself(task.Data) ? NewsTime
            : task.Data.GetCompletionEnum == CompletionEnum.GetGold ? ReadingTime
            : TimeSpan.Zero;
        return time > TimeSpan.Zero
            ? Dispatch.Delay(time, _ => new CompletedTaskMessage())
            : Dispatch.Just<CompletedTaskMessage>();
    }

    /// <summary>The task only opens something. Whether the player goes there is up to him.</summary>
    static bool EndsByItself(TutorialData task) => FeatureOf(task) > UnlockType.None;

    static bool IsDue(World world, TutorialData task) => task.GetActivationEnum switch
    {
        ActivationEnum.ReachRoomActivation => Run.Of(world).RoomTotal >= task.ActivationNum,
        ActivationEnum.PlayerLevelActivation => LevelOf(world) >= task.ActivationNum,
        ActivationEnum.BossLose => HasLostBoss(world),
        ActivationEnum.PossessionGold => task.ActivationNum > 0,
        ActivationEnum.None => false,
        _ => true,
    };

    static bool IsDone(World world, TutorialData task) => task.GetCompletionEnum switch
    {
        CompletionEnum.TapAttack => Run.Of(world).RoomTotal >= RoomWithoutTap,
        // The first blows may have been enough before anybody could cheer him on.
        CompletionEnum.DefeatEnemy => Run.Of(world).Room.NowEnemyCount > 1 || Run.Of(world).RoomTotal > 1,
        // Who stands well already would press a button that does nothing. The adviser tells when it helps.
        CompletionEnum.AutoPartyCompletion => world.Entities.First<AutoPartyRunner.State>()
            .Unwrap(auto => !auto.Helps, true),
        CompletionEnum.TutorialImageClose => task.Id == BossPages?.Id
            && world.Entities.First<TutorialEnemyLoopState>().Unwrap(loop => loop.KnowsBosses, false),
        CompletionEnum.PlayerLevelCompletion => LevelOf(world) >= task.CompletionNum,
        CompletionEnum.ReachRoomCompletion => Run.Of(world).RoomTotal >= task.CompletionNum,
        // Nobody is asked for the third slot who gets along without the second.
        CompletionEnum.PartySlotUnlock => world.Entities
            .Any<InGamePartyRunner.SlotState>(slot => slot.Order == task.CompletionNum - 1 && !slot.IsUnlock)
            || world.Entities.First<InGamePartyRunner.SlotState>((_, slot) => slot.Order == task.CompletionNum)
            // Who has been home without that slot does not miss it; who has it finds it empty.
            .Unwrap(slot => slot.IsUnlock ? slot.IsEnbale : Run.Of(world).HasReturned, false),
        CompletionEnum.ActiveSkillUnlock => HasLearned(world, task.CompletionNum),
        CompletionEnum.ActiveSkillUse => !HasLearned(world, task.CompletionNum)
            || world.Entities.Any<PlayerInfoUIRunner.ActiveSkillState>(
                skill => skill.SkillId == task.CompletionNum && skill.IsActive),
        CompletionEnum.ReturnToTown or CompletionEnum.ReturnToTownCompletion => Run.Of(world).HasReturned,
        CompletionEnum.ReturnToDungeonCompletion => Run.Of(world).Battle.PrestigeProgress
                == InGameBattleRunner.PrestigeProgress.None,
        // The adviser will tell when there is a point to spend.
        CompletionEnum.SkillTreeOpen => !SkillBoardLooks.CanFurnish(world.Entities),
        CompletionEnum.DiscoverLegacyItem => PlayerData.UserLegacyItems.GetCount > 0,
        _ => false,
    };

    static bool HasLearned(World world, int id) => world.Entities
        .First<PlayerActiveSkillState>((_, skill) => skill.SkillId == id).Unwrap(skill => skill.Level > 0, false);

    /// <summary>
    /// The player has spent the gold on something else, or keeps his skill for later, and gets on all the same.
    /// </summary>
    static bool HasOtherPlans(World world, TaskState task) => Run.Of(world).RoomTotal >= task.Room + RoomsUnpaid
        && (Run.Of(world).Gold < task.Price
            || task.Data.GetCompletionEnum == CompletionEnum.ActiveSkillUse);

    static bool HasStoppedTapping(World world, TaskState task) =>
        task.Data.GetCompletionEnum == CompletionEnum.CountEnd
        && Run.Of(world).RoomTotal >= task.Room + RoomsWithoutTaps;

    static uint LevelOf(World world) => Run.Of(world).Player.Level;

    /// <summary>The party fights ordinary monsters because the boss was too strong.</summary>
    internal static bool HasLostBoss(ReadOnlyEntityCollection entities) => entities.First<RoomInfoState>()
        .Unwrap(room => room.IsSwitchEnemy && room.NowEnemyCount > room.MaxEnemyCount, false);

    /// <summary>The next thing that the player is asked to do is to let somebody in.</summary>
    internal static bool AwaitsFriend(ReadOnlyEntityCollection entities) => entities.First<TaskState>().Unwrap(
        task => !task.IsCompleted && task.Data.GetCompletionEnum == CompletionEnum.PartySlotUnlock, false);

    static bool HasLostBoss(ReadOnlyWorld world) => HasLostBoss(world.Entities);

    /// <summary>A newcomer has practised for a while and may not know how to call the boss back.</summary>
    internal static bool HasPractised(ReadOnlyWorld world) =>
        world.Entities.First<TutorialEnemyLoopState>().TryGet(out var loop) && HasLostBoss(world.Entities)
        && loop.Stack >= EnoughPractice;

    static bool IsLastTap(World world, TutorialData task, InGameTapRunner.TapMessage _)
    {
        var count = 0;
        world.Entities.InspectFirst<TaskState>((ref state) => count = ++state.CurrentCount);
        return count >= CountOf(task);
    }

    /// <summary>The first boss of all waits until the player has read about the time limit.</summary>
    static Command OnSpawned(World world, InGameEnemyRunner.SpawnedMessage message) =>
        message.IsBoss && BossPages is { } task
        && world.Entities.First<TutorialEnemyLoopState>().Unwrap(loop => !loop.KnowsBosses, false)
            ? Dispatch.Just(_ => new ReadingRunner.ReadMessage(new(
                KeyOf(task), Dispatch.Just(_ => new TutorialPopupRunner.OpenTutorialWindowDetailUIMessage(
                    GroupOf(task), task.Id, StopsTime: true)),
                ReadingRunner.PageKind.AboutBoss)))
            : Command.None;

    /// <summary>The picture of the lesson about bosses takes a moment to paint, and a boss comes soon.</summary>
    public static Task PaintFirstLesson() =>
        BossPages is { } task ? TutorialPopupRunner.Paint(GroupOf(task)) : Task.CompletedTask;

    /// <summary>Whoever keeps practising hears how bosses work.</summary>
    static Command OnDied(World world, InGameEnemyRunner.DiedMessage message)
    {
        if (!world.Entities.First<TutorialEnemyLoopState>().TryGet(out var loop))
            return Command.None;
        var isBoss = Run.Of(world).Enemy.IsBoss;
        if (isBoss && message.IsDeathCompulsory)
            loop.Stack = 0;
        else if (HasLostBoss(world) && loop.Stack < loop.StackLimit)
            loop.Stack++;
        else if (HasLostBoss(world) && !loop.KnowsBosses && BossPages is { } task
            && world.Entities.Count<PopupRunner.State>() == 0)
            return ShowPages(task);
        return Command.None;
    }

    /// <summary>After the lesson about bosses a newcomer hears once how to see more of the fight.</summary>
    Command OnPagesClosed(World world, TutorialPopupRunner.OnCloseTutorialWindowDetailUIMessage message)
    {
        if (message.Id != BossPages?.Id || !world.Entities.First<TutorialEnemyLoopState>().TryGet(out var loop))
            return Command.None;
        var isFirst = !loop.KnowsBosses;
        (loop.Stack, loop.KnowsBosses) = (0, true);
        var progress = TutorialProgressState.Of(world);
        return !isFirst || progress.CompletedId >= message.Id ? Command.None
            : ReadingRunner.InTurn("Stage", Render.Just(_ =>
            {
                if (!layout.IsPanelLow)
                    layout.Speech.Say(new("arrow_down", Localizer.GetString("TUTORIAL_STAGE_TEXT")));
            }));
    }

    static TutorialData? BossPages => MasterData.TutorialDatas.GetAll().FirstOrDefault(
        task => task is { GetGuideTypeEnum: GuideTypeEnum.TutorialImage, GuideParam1: "1" });
}
