namespace OSTREL.InGame;

/// <summary>
/// Once in a guild's life the way home opens, and nobody should miss it: a word at once, and when that has been read,
/// what a return brings.
/// </summary>
public sealed class WayHomeRunner(InGameLayout layout) : IInGameRunner
{
    static readonly TimeSpan TimeForWord = TimeSpan.FromSeconds(4);

    readonly record struct OpenedMessage : IMessage;

    /// <summary>It is quiet enough for the page about returns. By now the player may have been home.</summary>
    readonly record struct TellMoreMessage : IMessage;

    public InGameOrder Order => InGameOrder.Prestige;

    public Updater GetUpdater() => Updater.Batch(
        // Whoever comes back to a room behind it has heard of it.
        Updater.FromCommand(Dispatch.OnChangedIf(IsOpen, (isOpen, before, _) =>
            isOpen == true && before.Unwrap(known => known == false, false)
                ? Maybe.Just(new OpenedMessage())
                : default)),
        Updater.CaseOf<OpenedMessage>((_, _) => Command.Batch(
            Dispatch.Just<ReadingRunner.NewsMessage>(),
            Render.Just(_ => layout.Speech.Say(new("portal_town", Localizer.GetString("PRESTIGE_WAY_OPEN"))
            {
                Turn = Saying.Rank.Urgent,
            })),
            Dispatch.Delay(TimeForWord, _ => new ReadingRunner.ReadMessage(new(
                "Rewards", Dispatch.Just<TellMoreMessage>(), ReadingRunner.PageKind.AboutNow))))),
        Updater.CaseOf<TellMoreMessage>((world, _) =>
            TutorialRunner.HasBeenHome(world.AsReadOnly()) || TutorialPopupRunner.HasReadOfReturn
            ? Command.None
            : Dispatch.Just(_ => new TutorialPopupRunner.OpenTutorialRewardTipUIMessage(IsTutorialCompleted: true))));

    /// <summary>Null before anybody knows, and in the dungeon of an event.</summary>
    static bool? IsOpen(ReadOnlyWorld world) =>
        Journey.Of(world).TryGet(out var journey) && journey.Dungeon.IsMain
        && world.Entities.First<TutorialRunner.TutorialProgressState>().TryGet(out var progress)
            ? progress.IsCompleted && journey.Room >= journey.HomeRoom && !TutorialRunner.HasBeenHome(world)
            : null;
}
