using System.Collections.Immutable;

namespace OSTREL.InGame;

/// <summary>
/// New points can make one room of the house great. Which one is for the player to say: each helps in its own way.
/// </summary>
public sealed partial class InGameSkillBoardRunner
{
    /// <summary>The open question.</summary>
    public record struct ChoiceState(int Points) : IState;

    /// <summary>The player has been told of his points.</summary>
    public readonly record struct ChooseMsg : IMessage;

    Updater ChoiceUpdater() => Updater.Batch(
        Updater.FromCommand(PopupRunner.SpawnContent<ChoiceState, AdviceUI>(
            popups, () => new(isChoice: true), BindChoice, width: 1240)),
        Updater.CaseOf<ChooseMsg>(OnChoose));

    static Command OnChoose(World world, ChooseMsg _) =>
        SkillBoardLooks.Choices(world.Entities).Length > 1
            ? PopupRunner.Open(world, "SKILLBOARD_CHOICE_TITLE", new ChoiceState(Run.Of(world).Player.SkillPoint))
            : Dispatch.Just(_ => new OpenMsg());

    static Command BindChoice(ChoiceState state, ReadOnlyEntity entity, ReadOnlyWorld world, AdviceUI view)
    {
        var (id, choices) = (entity.Id, SkillBoardLooks.Choices(world.Entities));
        view.Show(new("skill_point", Localizer.GetStringFormat("SKILLBOARD_CHOICE", state.Points), "", 0, "", [
            .. choices.Select(room => SkillBoardLooks.TipFor(room.Cell, room.Level)),
        ]));
        return Dispatch.OnEvent(view.OnFollow, (place, _) => new PopupRunner.AsyncCloseMessage(
            id, Furnish(ImmutableDictionary<uint, int>.Empty.Add(choices[place].Cell.Id, choices[place].Level))));
    }

    /// <summary>Without the board open nobody sees the room being furnished.</summary>
    Command Tell(UserDungeonSkillBoardData room)
    {
        var cell = MasterData.SkillBoard.GetData(room.SkillboardId);
        screen.Tell(
            Localizer.GetStringFormat("SKILLBOARD_CHOSEN", room.Level), cell.IconName, Localizer.GetString(cell.Name));
        return HasSeenBoard();
    }
}
