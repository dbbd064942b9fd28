namespace OSTREL.InGame;

/// <summary>
/// Whoever has just learned to play meets the events one after the other, each with a word on what it is good for.
/// Everybody else knows them all.
/// </summary>
public sealed class DebutRunner(InGameLayout layout) : IInGameRunner
{
    /// <summary>So many events he has met. Without it, all.</summary>
    const string Key = "EVENTS_MET";

    /// <summary>So long the player may look at one before he hears of the next.</summary>
    static readonly TimeSpan Acquaintance = TimeSpan.FromMinutes(3);

    readonly record struct IntroduceMessage : IMessage;

    /// <summary>He has had time enough for the last one.</summary>
    readonly record struct DueMessage : IMessage;

    public InGameOrder Order => InGameOrder.Event;

    public Updater GetUpdater() => Updater.Batch(
        Updater.CaseOf<TutorialRunner.RequestedUserFinishTutorialMessage>(OnTaught),
        Updater.CaseOf<InGameRunner.SpawnLoadedMessage>((_, _) => Preferences.HasKey(Key) ? Next : Command.None),
        Updater.CaseOf<DueMessage>((_, _) => Next),
        Updater.CaseOf<IntroduceMessage>(OnIntroduce));

    /// <summary>Those events that the player has met. The first steps count even when they are done.</summary>
    public static IEnumerable<EventData> Known(bool isBeginnerEnd) => EventLooks.Shown().Take(Met)
        .Where(known => !isBeginnerEnd || EventLooks.KindOf(known) != EventName.BeginnerMission);

    /// <summary>How many events the player has met. It changes with each new one.</summary>
    public static int Met => Preferences.GetInt(Key, int.MaxValue);

    /// <summary>Whoever is still being taught knows none.</summary>
    public static bool HasMet(ReadOnlyWorld world, long? happening) =>
        TutorialRunner.TutorialProgressState.Of(world).IsCompleted
        && Known(isBeginnerEnd: false).Any(known => known.Id == happening);

    static Command Next => ReadingRunner.InTurn("Event", Dispatch.Just<IntroduceMessage>());

    static Command OnTaught(World world, TutorialRunner.RequestedUserFinishTutorialMessage message)
    {
        if (message.Response is not { UserTokenData.IsTutorialCompleted: true })
            return Command.None;
        Preferences.SetInt(Key, 0);
        return Next;
    }

    static Command Later => Dispatch.FromLoopTask(async cancel =>
    {
        await Frames.Current.Delay(Acquaintance, cancel);
        return new DueMessage();
    });

    Command OnIntroduce(World world, IntroduceMessage _)
    {
        var known = Met;
        if (EventLooks.Shown().Skip(known).FirstOrDefault() is not { } next)
        {
            Preferences.DeleteKey(Key);
            return Command.None;
        }
        Preferences.SetInt(Key, known + 1);
        return Command.Batch(Greet(next, InGameEventRunner.Of(world.Entities.AsReadOnly())), Later);
    }

    /// <summary>
    /// A word and the badge are enough. A window would stand between the player and what he is doing.
    /// </summary>
    Command Greet(EventData happening, InGameEventRunner.UserEventState known) =>
        Render.Just(_ => layout.Speech.Say(new(
            EventLooks.IconOf(happening), EventLooks.GreetingOf(happening, known),
            Localizer.GetString(happening.Label))));
}
