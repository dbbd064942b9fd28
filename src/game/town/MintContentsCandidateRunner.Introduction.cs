using Loomwork;
using OSTREL.InGame;

namespace OSTREL.Town;

/// <summary>The letter that two adventurers write together.</summary>
public sealed partial class MintContentsCandidateRunner
{
    const uint Letter = 201;

    static Command BindIntroduction(MintContentsCandidateUI view) => Command.Batch(
        Render.OnChanged(
            world => InGameInventoryItemRunner.CountOf(world, Letter),
            (letters, _, _) => view.Introduction.Show(new(null, null, letters))),
        Dispatch.OnEvent(view.Introduction.OnFirst, _ => new OpenIntroductionAdventurerListMessage()),
        Dispatch.OnEvent(view.Introduction.OnSecond, _ => new OpenIntroductionAdventurerListMessage()));

    /// <summary>The player wants to choose who writes.</summary>
    public readonly record struct OpenIntroductionAdventurerListMessage : IMessage;
}
