namespace OSTREL.InGame;

/// <summary>The sentence over the fight, and the button that glows for whoever has followed it.</summary>
public sealed partial class AdviceRunner
{
    /// <summary>How often in a second the button is looked for: tabs come and go, and lists fill in time.</summary>
    const int LooksForButton = 4;

    readonly AdviceLight light = new();

    /// <summary>
    /// Before his first blow a newcomer has nothing to aim at but the monster, and a lesson has gold of its own to
    /// spend.
    /// </summary>
    static (string Words, Advice Due) LineOf(ReadOnlyWorld world)
    {
        if (!IsSpeaking(world))
            return ("", default);
        var state = State.Of(world.Entities);
        var counsel = state.Counsel;
        if (counsel.HasChoice && state.Chosen.Kind == AdviceKind.None)
            return (Localizer.GetString("ADVICE_CHOICE"), default);
        var isHelped = world.Entities.Any<MimicRunner.MimicBounsState>(static _ => true);
        return (AdviceWords.LineOf(counsel, isHelped), counsel.Due);
    }

    static bool IsSpeaking(ReadOnlyWorld world) => TutorialRunner.TutorialProgressState.Of(world) is var lessons
        && lessons.CompletedId > 0
        // After a look into the hall the lesson comes back in a moment, and would cut the adviser short.
        && (lessons.IsCompleted || world.Entities.Any<TutorialRunner.TaskState>(static _ => true))
        && !world.Entities.Any<TutorialPopupRunner.FingerState>(static _ => true);

    /// <summary>
    /// What the sentence over the fight asks for. The button that does it glows for whoever has followed the sentence:
    /// all others choose for themselves.
    /// </summary>
    static string SpokenOf(ReadOnlyWorld world) =>
        IsSpeaking(world) && State.Of(world.Entities) is { Counsel.Due: var due } state && state.Chosen.Kind == due.Kind
            ? PlaceOf(due)?.Button ?? ""
            : "";

    /// <summary>
    /// A press on the sentence leads to the button at once. An aim that only needs time is explained with all other
    /// advice, and so is a boss who is there already.
    /// </summary>
    Command OnFollowLine(World world, FollowLineMessage message)
    {
        var isUnderWay = message.Due.Kind is AdviceKind.FightBoss or AdviceKind.UseSkills && Run.Of(world).Enemy.IsBoss;
        if (message.Due.Kind == AdviceKind.None || isUnderWay)
            return OnOpen(world, new("ADVICE_TITLE"));
        Hear(world, message.Due.Kind);
        return OnFollow(world, new(message.Due));
    }
}
