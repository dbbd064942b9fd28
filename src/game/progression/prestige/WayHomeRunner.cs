namespace OSTREL.InGame;

/// <summary>
/// Once in a guild's life the way home opens, and nobody should miss it. What a return brings stands beside its button.
/// </summary>
public sealed class WayHomeRunner(InGameLayout layout) : IInGameRunner
{
    readonly record struct OpenedMessage : IMessage;

    public InGameOrder Order => InGameOrder.Prestige;

    public Updater GetUpdater() => Updater.Batch(
        // Only when the way opens: whoever comes back to a room behind that has heard of it.
        Updater.FromCommand(Dispatch.OnChangedIf(IsOpen, (isOpen, before, _) =>
            isOpen == true && before.Unwrap(known => known == false, false)
                ? Maybe.Just(new OpenedMessage())
                : default)),
        Updater.CaseOf<OpenedMessage>((_, _) => Command.Batch(
            Dispatch.Just<ReadingRunner.NewsMessage>(),
            Render.Just(_ => layout.Speech.Say(new("portal_town", Localizer.GetString("PRESTIGE_WAY_OPEN"))
            {
                Turn = Saying.Rank.Urgent,
            })))));

    /// <summary>Null before anybody knows, and in the dungeon of an event.</summary>
    static bool? IsOpen(ReadOnlyWorld world) =>
        Journey.Of(world).TryGet(out var journey) && journey.Dungeon.IsMain
        && world.Entities.First<TutorialRunner.TutorialProgressState>().TryGet(out var progress)
            ? progress.IsCompleted && journey.Room >= journey.HomeRoom && !Run.Of(world).HasReturned
            : null;
}
