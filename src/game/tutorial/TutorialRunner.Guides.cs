using Loomwork;
using OSTREL.Database.Master;
using OSTREL.Localization;
using static OSTREL.Database.Master.TutorialData;

namespace OSTREL.InGame;

/// <summary>
/// How the player is told what to do: a line, a finger, a few pictures, or nothing where a door simply opens.
/// </summary>
public sealed partial class TutorialRunner
{
    static Updater GuideUpdater() => Updater.Batch(
        Updater.CaseOf<CheckIsDoneMessage>(OnCheckIsDone),
        Updater.CaseOf<DelayDisplayMessage>((world, message) =>
            Current(world).TryGet(out var task) && task.Data.Id == message.TaskId
                ? Guide(world, task.Data)
                : Command.None));

    /// <summary>Nothing while a finished task waits for the server.</summary>
    static Maybe<TaskState> Current(World world) => world.Entities.First<TaskState>().Filter(task => !task.IsCompleted);

    static Command OnCheckIsDone(World world, CheckIsDoneMessage _)
    {
        if (!Current(world).TryGet(out var task))
            return Command.None;
        if (IsDone(world, task.Data))
            return Complete(world);
        if (task.IsGuided || !IsDue(world, task.Data))
            return Command.None;
        world.Entities.InspectFirst<TaskState>((ref state) => state.IsGuided = true);
        return task.Data.DisplayWait > 0
            ? Dispatch.Delay(TimeSpan.FromSeconds(task.Data.DisplayWait), _ => new DelayDisplayMessage(task.Data.Id))
            : Guide(world, task.Data);
    }

    static Command Guide(World world, TutorialData task)
    {
        if (task.GetGuideTypeEnum == GuideTypeEnum.TutorialImage)
            return ShowPages(task);
        var feature = FeatureOf(task);
        if (feature > UnlockType.None)
            world.Entities.InspectFirst<TutorialProgressState>((ref progress) =>
                progress.CurrentUnlockTypeIndex = Math.Max(progress.CurrentUnlockTypeIndex, (int)feature));
        return feature is UnlockType.LoginBonus or UnlockType.Notify
            ? Command.Batch(Complete(world), feature == UnlockType.Notify ? OpenNotices() : Command.None)
            : Command.Batch(
                Dispatch.Just(_ => new TutorialPopupRunner.OpenTutorialWindowUIMessage(
                    Localizer.GetString(task.Text), CountOf(task), IsNews: feature == UnlockType.Prestige)),
                TargetOf(task) is { } finger
                    ? Dispatch.Just(_ => new TutorialPopupRunner.OpenFingerStateMessage(finger))
                    : Command.None);
    }

    static int CountOf(TutorialData task) =>
        task.GetGuideTypeEnum == GuideTypeEnum.Counter && int.TryParse(task.GuideParam1, out var count) ? count : 0;

    static Command ShowPages(TutorialData task) => Dispatch.Just(_ =>
        new TutorialPopupRunner.OpenTutorialWindowDetailUIMessage(int.Parse(task.GuideParam1), task.Id));

    static TutorialPopupRunner.FingerState? TargetOf(TutorialData task)
    {
        var skill = MasterData.ActiveSkill.GetData((uint)ActiveSkillType.FatalAssault);
        var skillName = Localizer.GetString(skill.Name);
        return (task.GuideParam1, task.GuideParam2) switch
        {
            ("main_view", _) => new(FooterType.None, "Fight", 0),
            ("player", _) => new(FooterType.PlayerInfo, PlayerStatusUI.LevelButton, 0),
            ("party", "slot1") => new(FooterType.PartyInfo, "Buy 2", 0),
            ("party", "auto_party") => new(FooterType.PartyInfo, "INGAME_PartyInfo_AUTO", 0),
            ("active_skill", "fatal_assault_unlock") =>
                new(FooterType.PlayerInfo, $"Buy {skillName}", skill.SkillUnlockPlayerLevel),
            ("active_skill", "fatal_assault_use") => new(FooterType.PlayerInfo, skillName, 0),
            ("legacy_item", _) => new(FooterType.Artifact, "Discover", 0),
            _ => null,
        };
    }
}
