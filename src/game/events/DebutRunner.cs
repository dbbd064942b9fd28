namespace OSTREL.InGame;

/// <summary>
/// When a newcomer hears of which event, each with a word on what it is good for. The first steps come with the last
/// lesson, for they lead through his first hour; of the others each of his first ways home brings one, with kinds of
/// presents of its own. Others know them all.
/// </summary>
public sealed class DebutRunner(InGameLayout layout) : IInGameRunner
{
    /// <summary>The setting that counts the events a newcomer has met. Whoever has none knows all.</summary>
    internal const string Key = "EVENTS_MET";

    /// <summary>
    /// How long the player may look at an event before he hears of the next, and do as he likes when he has just come.
    /// </summary>
    static readonly TimeSpan Acquaintance = TimeSpan.FromMinutes(9), Arrival = TimeSpan.FromMinutes(2.5);

    static readonly TimeSpan BetweenLooks = TimeSpan.FromSeconds(0.5);

    /// <summary>
    /// So many more events wait for a way home each. The third is a second dungeon, which would only confuse whoever
    /// has just got to know the first.
    /// </summary>
    const int Patient = 3;

    /// <param name="Next">When the player may hear of the next event, in real time.</param>
    record struct State(TimeSpan Next) : IState;

    readonly record struct DueMessage : IMessage;
    readonly record struct IntroduceMessage : IMessage;

    /// <summary>The event that the player has opened last. Words on it that still wait are pointless then.</summary>
    uint opened;

    public InGameOrder Order => InGameOrder.Event;

    public Updater GetUpdater() => Updater.Batch(
        Updater.Init(OnStart),
        Updater.CaseOf<InGamePrestigeRunner.ReturnStageTransitionMessage>((world, _) => Rest(world, Arrival)),
        Updater.CaseOf<DueMessage>((world, _) => IsDue(world) ? Queue : Command.None),
        Updater.CaseOf<IntroduceMessage>(OnIntroduce),
        Updater.CaseOf<InGameEventRunner.EmitCreateWindowMessage>((_, message) =>
        {
            opened = message.EventId;
            return Command.None;
        }));

    /// <summary>
    /// Those events that the player has met. The first steps count even when they are done, and before anybody had a
    /// quiet moment for a word on them: they lead from the last lesson on.
    /// </summary>
    public static IEnumerable<EventData> Known(bool isBeginnerEnd) => EventLooks.Shown().Take(Math.Max(Met, 1))
        .Where(known => !isBeginnerEnd || EventLooks.KindOf(known) != EventName.BeginnerMission);

    /// <summary>How many events the player has met. It changes with each new one.</summary>
    public static int Met => Preferences.GetInt(Key, int.MaxValue);

    /// <summary>Somebody who is taught, or has not heard of all events since then.</summary>
    public static bool IsNewcomer(ReadOnlyWorld world) =>
        Met < int.MaxValue || !TutorialRunner.TutorialProgressState.Of(world).IsCompleted;

    /// <summary>Whoever is still being taught knows none.</summary>
    public static bool HasMet(ReadOnlyWorld world, long? happening) =>
        TutorialRunner.TutorialProgressState.Of(world).IsCompleted
        && Known(isBeginnerEnd: false).Any(known => known.Id == happening);

    static Command OnStart(World world)
    {
        world.CreateEntity(new State(Frames.Current.RealTime + Arrival));
        return Dispatch.OnChanged(IsDue, (_, _, _) => new DueMessage());
    }

    static bool IsDue(ReadOnlyWorld world) =>
        Preferences.HasKey(Key) && (Met == 0
            || (Frames.Current.RealTime >= world.Entities.First<State>().WithDefault(default).Next
                && (Met > Patient || Run.Find(world).Unwrap(run => run.Floor.PrestigeNum >= Met, false))));

    static EventData? Next => EventLooks.Shown().Skip(Met).FirstOrDefault();

    /// <summary>A short journey between two events makes none of them come sooner.</summary>
    static Command Rest(World world, TimeSpan time)
    {
        var next = Frames.Current.RealTime + time;
        world.Entities.InspectFirst<State>((ref state) => state.Next = next > state.Next ? next : state.Next);
        return Command.None;
    }

    /// <summary>The last lesson is done, and the first steps go on from there.</summary>
    public static Command Begin()
    {
        Preferences.SetInt(Key, 0);
        return Queue;
    }

    /// <summary>The first steps lead on from the last lesson, so they do not wait for a turn.</summary>
    static Command Queue => Met == 0
        ? Dispatch.Just<IntroduceMessage>()
        : ReadingRunner.InTurn("Event", Dispatch.Just<IntroduceMessage>());

    /// <summary>
    /// The player may have been home while it waited for its turn. Words that had to wait longer would come with the
    /// next boss, who hides the button that they are about.
    /// </summary>
    Command OnIntroduce(World world, IntroduceMessage _)
    {
        if (!IsDue(world))
            return Command.None;
        // The first steps only wait until no boss is there, and until their button can be explained when it appears.
        var isTime = Run.IsInProgress(world) && (Met == 0
            ? AttentionRunner.IsCalm(world) && !layout.Speech.IsSpeaking
            : layout.Speech.IsQuiet && AttentionRunner.IsQuiet(world));
        if (!isTime)
            return Dispatch.FromLoopTask(async cancel =>
            {
                await Frames.Current.Delay(BetweenLooks, cancel);
                return new IntroduceMessage();
            });
        var known = Met;
        if (Next is not { } next)
        {
            Preferences.DeleteKey(Key);
            return Command.None;
        }
        Preferences.SetInt(Key, known + 1);
        var events = InGameEventRunner.Of(world.Entities);
        // Whoever has found the event himself needs no finger.
        return Command.Batch(
            Rest(world, Acquaintance),
            events.Read.Any(row => row.EventId == next.Id) ? Command.None : Greet(next, events));
    }

    /// <summary>
    /// A word and a finger are enough. A window would stand between the player and what he is doing.
    /// </summary>
    Command Greet(EventData happening, InGameEventRunner.UserEventState known) =>
        Dispatch.Just(_ => new TutorialPopupRunner.ShowHintMessage(
            new(FooterType.None, WayTo(happening)), new(
                EventLooks.IconOf(happening), EventLooks.GreetingOf(happening, known),
                Localizer.GetString(happening.Label))
            {
                IsOver = () => opened == happening.Id,
            }));

    /// <summary>
    /// An event with a dungeon of its own brings a door there, and the finger need not lead round about.
    /// </summary>
    static string WayTo(EventData happening) =>
        InGameDungeonSwitchRunner.GetActiveDungeons().Exists(dungeon => dungeon.EventId == happening.Id)
            ? StageInfoUI.DoorName
            : EventSideButtonUI.ButtonName;
}
