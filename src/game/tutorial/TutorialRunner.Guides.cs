using static OSTREL.Database.Master.TutorialData;

namespace OSTREL.InGame;

/// <summary>
/// How the player is told what to do: a line, a finger, a few pictures, or nothing where a door simply opens.
/// </summary>
public sealed partial class TutorialRunner
{
    Updater GuideUpdater() => Updater.Batch(
        Updater.FromCommand(Dispatch.OnChanged(
            world => (IsReading(world.Entities), IsBossThere(world)), (_, _, _) => new CheckIsDoneMessage())),
        Updater.CaseOf<CheckIsDoneMessage>(OnCheckIsDone),
        Updater.CaseOf<DelayDisplayMessage>((world, message) =>
            Current(world).TryGet(out var task) && task.Data.Id == message.TaskId
                ? Guide(world, task.Data)
                : Command.None));

    /// <summary>The task that the player has now; nothing while a finished one waits for the server.</summary>
    static Maybe<TaskState> Current(World world) => world.Entities.First<TaskState>().Filter(task => !task.IsCompleted);

    Command OnCheckIsDone(World world, CheckIsDoneMessage _)
    {
        if (!Current(world).TryGet(out var task))
            return Command.None;
        if (IsDone(world, task.Data))
            return Complete(world);
        if (Overtaking(world, task.Data) is { } next)
            return Skip(world, next.Id - 1);
        if (HasStoppedTapping(world, task) || HasOtherPlans(world, task))
            return Skip(world, task.Data.Id);
        if (task.IsGuided || !IsDue(world, task.Data) || IsReading(world.Entities)
            || (TargetOf(task.Data)?.Tab > FooterType.None && IsBossThere(world)))
            return Command.None;
        world.Entities.InspectFirst<TaskState>((ref state) => state.IsGuided = true);
        var (data, wait) = (task.Data, TimeSpan.FromSeconds(task.Data.DisplayWait));
        // The way home has just opened, and deserves its moment.
        if (FeatureOf(data) == UnlockType.Notify)
            return ReadingRunner.InTurn(KeyOf(data), Dispatch.Just(_ => new DelayDisplayMessage(data.Id)));
        if (data.GetGuideTypeEnum == GuideTypeEnum.TutorialImage)
            Frames.Current.Forget(() => TutorialPopupRunner.Paint(GroupOf(data)));
        return Command.Batch(
            wait > TimeSpan.Zero
                ? Dispatch.Delay(wait, _ => new DelayDisplayMessage(data.Id))
                : Guide(world, data),
            data.GetCompletionEnum == CompletionEnum.Wait
                ? Dispatch.Delay(TimeSpan.FromSeconds(data.CompletionNum), _ => new WaitedMessage(data.Id))
                : Command.None);
    }

    /// <summary>Ends a task without its reward: nobody is paid for what he has not done.</summary>
    static Command Skip(World world, uint lastTask)
    {
        world.Entities.InspectFirst<TaskState>((ref state) => state.IsCompleted = true);
        return Leave(lastTask);
    }

    /// <summary>While the time against a boss runs, no lesson sends the player to a tab.</summary>
    internal static bool IsBossThere(ReadOnlyWorld world) => Run.Find(world).Unwrap(run => run.Enemy.IsBoss, false);

    /// <summary>A window that the player has just opened comes before the next lesson.</summary>
    static bool IsReading(ReadOnlyEntityCollection entities) => entities.Any<PopupRunner.State>(_ => true);

    /// <summary>
    /// Whoever has come so deep that a later task is due needs none of those before it, and must not wait for what it
    /// opens.
    /// </summary>
    static TutorialData? Overtaking(World world, TutorialData task) => MasterData.TutorialDatas.GetAll().LastOrDefault(
        later => later.Id > task.Id && later.GetActivationEnum == ActivationEnum.ReachRoomActivation
            && IsDue(world, later));

    Command Guide(World world, TutorialData task)
    {
        if (task.GetGuideTypeEnum == GuideTypeEnum.TutorialImage)
            return ShowPages(task);
        var feature = FeatureOf(task);
        if (feature > UnlockType.None)
            return Command.Batch(
                Unlock(world, feature), Render.Just(_ => Tell(task)), Dispatch.Just<ReadingRunner.NewsMessage>(),
                Complete(world));
        return Command.Batch(
            Dispatch.Just(_ => new TutorialPopupRunner.OpenTutorialWindowUIMessage(
                Localizer.GetString(task.Text), CountOf(task))),
            TargetOf(task) is { } finger
                ? Dispatch.Just(_ => new TutorialPopupRunner.OpenFingerStateMessage(finger))
                : Command.None);
    }

    /// <summary>
    /// Tells what the task opens, once and soon: a new mark is there already. The next lesson waits for it. Presents
    /// may be found before the words have their turn.
    /// </summary>
    void Tell(TutorialData task) => layout.Speech.Say(new(TutorialUI.Sign, Localizer.GetString(task.Text))
    {
        Turn = Saying.Rank.Urgent, IsImportant = true,
        IsOver = () => FeatureOf(task) == UnlockType.LoginBonus && !side.HasPresents,
    });

    static Command Unlock(World world, UnlockType feature)
    {
        var hadNotices = HasNotices(world);
        world.Entities.InspectFirst<TutorialProgressState>((ref progress) =>
            progress.CurrentUnlockTypeIndex = Math.Max(progress.CurrentUnlockTypeIndex, (int)feature));
        return !hadNotices && HasNotices(world)
            ? Dispatch.Just(_ => new InformationRunner.StartupMessage(IsArriving: false))
            : Command.None;
    }

    static int CountOf(TutorialData task) =>
        task.GetGuideTypeEnum == GuideTypeEnum.Counter && int.TryParse(task.GuideParam1, out var count) ? count : 0;

    static int PriceOf(Rules rules, TutorialData task) => (int)(task.GetCompletionEnum switch
    {
        CompletionEnum.PartySlotUnlock => rules.SlotActivationCost(
            LargeNumberExtra.Parse(MasterData.PartySlots.GetData((uint)task.CompletionNum).GoldCost)),
        CompletionEnum.ActiveSkillUnlock => rules.ActiveSkillUnlockCost(
            MasterData.ActiveSkillLevel.GetAll().Where(level => level.SkillId == task.CompletionNum)).Price,
        _ => 0,
    });

    /// <summary>
    /// Whoever has spent the gold on something else sees how much he has again, and is sent to no button that is off.
    /// </summary>
    /// <returns>What he has, and what he needs.</returns>
    internal static (int Gold, int Price)? Savings(ReadOnlyWorld world) =>
        world.Entities.First<TaskState>().TryGet(out var task) && !task.IsCompleted
        && Run.Of(world).Gold is var gold && gold < task.Price
            ? ((int)gold, task.Price)
            : null;

    static Command ShowPages(TutorialData task) => ReadingRunner.WhenQuiet(KeyOf(task), Dispatch.Just(_ =>
        new TutorialPopupRunner.OpenTutorialWindowDetailUIMessage(GroupOf(task), task.Id)));

    static string KeyOf(TutorialData task) => $"Lesson {task.Id}";

    static int GroupOf(TutorialData task) => int.Parse(task.GuideParam1);

    static TutorialPopupRunner.FingerState? TargetOf(TutorialData task)
    {
        var skillName = Localizer.GetString(MasterData.ActiveSkill.GetData((uint)ActiveSkillType.FatalAssault).Name);
        return (task.GuideParam1, task.GuideParam2) switch
        {
            ("main_view", _) => new(FooterType.None, FightTaps.FieldName),
            ("player", _) => new(FooterType.PlayerInfo, PlayerStatusUI.LevelButton),
            ("party", "slot1" or "slot2") => new(FooterType.PartyInfo, PartyInfoUI.LetIn),
            ("party", "auto_party") => new(FooterType.PartyInfo, PartyToolsUI.AutoButton),
            ("active_skill", "fatal_assault_unlock") =>
                new(FooterType.PlayerInfo, PlayerActiveSkillUI.LevelButton(skillName)),
            ("active_skill", "fatal_assault_use") => new(FooterType.None, skillName),
            ("legacy_item", _) => new(FooterType.Artifact, LegacyItemShopUI.DiscoverButton),
            _ => null,
        };
    }
}
