using System.Collections.Immutable;

namespace OSTREL.InGame;

/// <summary>
/// The adviser behind the light bulb. He never speaks first: the bulb wears a badge while something pays of which the
/// player has not heard yet.
/// </summary>
public sealed partial class AdviceRunner(SideCommonUI side, PopUpUI popups, InGameLayout layout) : IInGameRunner
{
    static readonly TimeSpan BetweenRounds = TimeSpan.FromSeconds(5);

    /// <summary>So long he stands by his word: nothing changes under the finger that follows it.</summary>
    static readonly TimeSpan Steady = TimeSpan.FromSeconds(20);

    /// <summary>
    /// Whoever raises the whole party knows what gold is for, and likes to find out himself what it does best. Only
    /// when it has lain idle for so long is he told.
    /// </summary>
    static readonly TimeSpan Trust = TimeSpan.FromMinutes(3);

    /// <summary>A second. Tabs come and go, and a list brings its rows in time.</summary>
    const int LooksForButton = 4;

    /// <summary>On the way to the help pages.</summary>
    const string HelpPicture = "tutorial_detail_reward1";

    /// <summary>
    /// The setting that keeps how many skill points the player had when he last looked at the house: after a look into
    /// the hall they are no news.
    /// </summary>
    internal const string KnownPoints = "Advice/KnownPoints";

    /// <summary>After so many the player knows where his friends are called back.</summary>
    const int Journeys = 3;

    readonly AdviceLight light = new();

    /// <summary>What he would say now.</summary>
    /// <param name="Heard">What the player has read and not done.</param>
    /// <param name="Chosen">What he has set out to do. Until it is done, the adviser does not change his mind.</param>
    /// <param name="UsualPace">
    /// How fast the player taps. It rises within half a minute and fades over several: a hand that reads or spends gold
    /// will strike again.
    /// </param>
    /// <param name="Until">He says the same, unless the player has done something.</param>
    /// <param name="TrustedUntil">
    /// So long the player buys levels as he likes. None before he has heard how all are raised.
    /// </param>
    public record struct State(
        Counsel Counsel, ImmutableHashSet<AdviceKind> Heard, Advice Chosen = default,
        double UsualPace = 0, TimeSpan Until = default, TimeSpan? TrustedUntil = null) : IState
    {
        public static State Of(ReadOnlyEntityCollection entities) => entities.First<State>().WithDefault(default);
        public static State Of(World world) => Of(world.Entities.AsReadOnly());
    }

    /// <summary>The open window. What it says stays until the player has read it.</summary>
    public record struct WindowState(Counsel Counsel) : IState;

    /// <summary>Time to look after the guild again, whether anything has happened or not.</summary>
    readonly record struct RoundMessage : IMessage;

    /// <summary>In it gold may have come for something better.</summary>
    readonly record struct SecondPassedMessage : IMessage;

    /// <summary>The pennant counts a room as soon as the party sets out for it, and so does he.</summary>
    readonly record struct EnteredRoomMessage : IMessage;

    /// <summary>The player wants to know what to do.</summary>
    /// <param name="Title">A label.</param>
    public readonly record struct OpenMessage(string Title) : IMessage;

    readonly record struct FollowMessage(Advice Advice) : IMessage;

    /// <summary>The player has pressed the sentence over the fight.</summary>
    /// <param name="Due">What it said; nothing where it only named the next aim.</param>
    readonly record struct FollowLineMessage(Advice Due) : IMessage;

    /// <summary>The tab is open.</summary>
    /// <param name="IsInVain">Its button is gone, and the player has asked for it.</param>
    readonly record struct ArrivedMessage(FooterType Tab, string Button, bool IsInVain) : IMessage;

    /// <summary>The player looks for something that lies behind this button of a tab.</summary>
    public readonly record struct LeadMessage(FooterType Tab, string Button) : IMessage;

    public InGameOrder Order => InGameOrder.Advice;

    public Updater GetUpdater() => Updater.Batch(
        Updater.Init(OnStart),
        Updater.CaseOf<InGameRunner.SpawnLoadedMessage>((_, _) => Dispatch.Just<RoundMessage>()),
        Updater.CaseOf<RoundMessage>(OnRound),
        Updater.CaseOf<SecondPassedMessage>(OnSecondPassed),
        Updater.CaseOf<EnteredRoomMessage>((world, _) =>
        {
            AdviseSteadily(world);
            return Command.None;
        }),
        Updater.CaseOf<GoldPurchase.BoughtMessage>(OnBought),
        Updater.CaseOf<InGamePrestigeRunner.ReturnToDungeonMessage>(OnWayBack),
        Updater.CaseOf<InGamePrestigeRunner.ReturnStageTransitionMessage>(OnBackFromHome),
        Updater.CaseOf<InGameSkillBoardRunner.ChooseMsg>((world, _) => Know(world)),
        Updater.CaseOf<InGameSkillBoardRunner.OpenMsg>((world, _) => Know(world)),
        Updater.CaseOf<InGameSkillBoardRunner.UpdateSkillBoardEffectMessage>((world, _) => Know(world)),
        Updater.CaseOf<OpenMessage>(OnOpen),
        Updater.CaseOf<FollowMessage>(OnFollow),
        Updater.CaseOf<FollowLineMessage>(OnFollowLine),
        Updater.CaseOf<PartyInfoUIRunner.OnBuyCountChangedMessage>((world, _) =>
        {
            Choose(world, default);
            Advise(world);
            return Command.None;
        }),
        Updater.CaseOf<PlayerInfoUIRunner.OnBuyCountChangedMessage>((world, _) => Choose(world, default)),
        Updater.CaseOf<ArrivedMessage>(OnArrived),
        Updater.CaseOf<LeadMessage>((_, message) => Show(message.Tab, message.Button)));

    Command OnStart(World world)
    {
        world.CreateEntity(new State(default, []));
        return Command.Batch(
            Dispatch.OnEvent(side.OnAdviceClick, _ => new OpenMessage("ADVICE_TITLE")),
            Dispatch.OnEvent(layout.Speech.OnAim, (due, _) => new FollowLineMessage(due)),
            Dispatch.OnChanged(
                world => Run.Find(world).Unwrap(run => run.RoomTotal, 0), (_, _, _) => new EnteredRoomMessage()),
            Dispatch.OnChanged(
                _ => (int)Frames.Current.RealTime.TotalSeconds, (_, _, _) => new SecondPassedMessage()),
            // Ready before anybody can open his window.
            Render.OnChanged(IsSpeaking, (isSpeaking, _, _) =>
            {
                if (isSpeaking)
                    Frames.Current.Forget(() => ScenePictures.Get(HelpPicture));
            }),
            Render.OnChanged(LineOf, (line, _, _) => layout.Speech.ShowAim(line.Words, line.Due)),
            Render.OnChanged(
                world => (Button: SpokenOf(world), (int)(Frames.Current.RealTime.TotalSeconds * LooksForButton)),
                (now, _, _) => light.Rest(now.Button.Length > 0 ? layout.FindInPanel(now.Button) : null)),
            Render.OnChanged(HasNews, (hasNews, _, _) => side.ShowAdvice(hasNews)),
            PopupRunner.SpawnContent<WindowState, AdviceUI>(popups, () => new(), BindWindow, width: 1240));
    }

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
        var isShort = world.Entities.Any<MimicRunner.MimicBounsState>(static _ => true);
        return (AdviceWords.LineOf(counsel, isShort), counsel.Due);
    }

    static bool IsSpeaking(ReadOnlyWorld world) => TutorialRunner.TutorialProgressState.Of(world) is var lessons
        && lessons.CompletedId > 0
        // After a look into the hall the lesson comes back in a moment, and would cut him short.
        && (lessons.IsCompleted || world.Entities.Any<TutorialRunner.TaskState>(static _ => true))
        && !world.Entities.Any<TutorialPopupRunner.FingerState>(static _ => true);

    static Command OnRound(World world, RoundMessage _)
    {
        if (ReadingRunner.TimeAway(world.AsReadOnly()) == TimeSpan.Zero)
            LearnPace(world);
        AdviseSteadily(world);
        return Command.Batch(
            Dispatch.Just<AutoPartyRunner.TryMessage>(),
            // It would keep a run alive that is over.
            Dispatch.FromLoopTask(async cancel =>
            {
                await Frames.Current.Delay(BetweenRounds, cancel);
                return new RoundMessage();
            }));
    }

    static void LearnPace(World world)
    {
        var now = Run.Of(world).Player.PaceAt(Frames.Current.Time);
        world.Entities.InspectFirst<State>((ref state) =>
            state.UsualPace += (now - state.UsualPace) * (now > state.UsualPace ? 0.2 : 0.03));
    }

    /// <summary>The sentence changes only when it would say something else: its numbers would run.</summary>
    static Command OnSecondPassed(World world, SecondPassedMessage _)
    {
        var before = State.Of(world);
        if (AdviseSteadily(world).SaysTheSameAs(before.Counsel))
            world.Entities.InspectFirst<State>((ref state) => state = before);
        return Command.None;
    }

    /// <summary>
    /// What the player has just done must not be advised any longer. After something else the sentence stays, if it is
    /// still true: he may be about to press it.
    /// </summary>
    static Command OnBought(World world, GoldPurchase.BoughtMessage _)
    {
        var before = State.Of(world);
        var said = before.Counsel.Due.Kind;
        // Whoever has had time to read of a shard, and spends gold, does not want it now.
        if (said == AdviceKind.TeachFriend && Frames.Current.RealTime > before.Until + Steady)
            Hear(world, said);
        Choose(world, default);
        var counsel = Advise(world);
        if (Array.Find(counsel.Best, advice => advice.GoesOnWith(before.Chosen)) is { Kind: not AdviceKind.None } next)
        {
            // The list stays as it is: the hand that has just bought may be on its way to something else in it.
            Choose(world, next);
            var (tab, button) = PlaceOf(next)!.Value;
            return Dispatch.Just(_ => new TutorialPopupRunner.ShowHintMessage(new(tab, button)));
        }
        var isTrue = said is not (AdviceKind.None or AdviceKind.RaiseEverybody)
            && counsel.SaysTheSameAs(before.Counsel);
        if (!isTrue && (before.TrustedUntil is not null || said == AdviceKind.RaiseEverybody))
        {
            world.Entities.InspectFirst<State>((ref state) => state.TrustedUntil = Frames.Current.RealTime + Trust);
            counsel = Advise(world);
        }
        if (counsel.SaysTheSameAs(before.Counsel))
            world.Entities.InspectFirst<State>((ref state) => state.Counsel = before.Counsel);
        return Command.None;
    }

    /// <summary>No tab may change under his finger, so it does before he can see it.</summary>
    static Command OnWayBack(World world, InGamePrestigeRunner.ReturnToDungeonMessage _) =>
        PlaceAfterHome(world) is { } place ? Open(place.Tab) : Command.None;

    /// <summary>
    /// Back from home the player stands there almost alone, and is led to the press that mends it. Whoever has opened
    /// another tab by now stays there.
    /// </summary>
    Command OnBackFromHome(World world, InGamePrestigeRunner.ReturnStageTransitionMessage _) =>
        PlaceAfterHome(world) is { } place ? PointAt(place.Tab, place.Button) : Command.None;

    static (FooterType Tab, string Button)? PlaceAfterHome(World world) =>
        Run.Of(world).Floor.PrestigeNum <= Journeys ? PlaceOf(new(AdviceKind.CallFriends, Gain: 0)) : null;

    /// <summary>
    /// Where nobody has asked him he stands by his word, unless it is some time ago or no longer true.
    /// </summary>
    static Counsel AdviseSteadily(World world)
    {
        var before = State.Of(world);
        var counsel = Advise(world);
        if (Frames.Current.RealTime >= before.Until || counsel.SaysTheSameAs(before.Counsel)
            || !counsel.LeavesTrue(before.Counsel))
            return counsel;
        counsel = before.Counsel with { Aim = counsel.Aim, BossNeeds = counsel.BossNeeds };
        world.Entities.InspectFirst<State>((ref state) => state = before with { Counsel = counsel });
        return counsel;
    }

    /// <summary>
    /// Says what is best now, whatever he has said before. What no longer pays is forgotten, and news when it does
    /// again.
    /// </summary>
    static Counsel Advise(World world)
    {
        if (!GuildReader.Read(world.AsReadOnly()).TryGet(out var guild))
            return new([], IsDue: false, Aim: null, BossNeeds: 0);
        var counsel = Adviser.Advise(guild);
        // Whatever else comes up: until he buys something, the button sells what the player was sent to it for.
        var chosen = State.Of(world).Chosen;
        if (!chosen.TakesGold && !Array.Exists(counsel.Best, way => way.Kind == chosen.Kind))
            chosen = default;
        world.Entities.InspectFirst<State>((ref state) => state = state with
        {
            Counsel = counsel, Heard = state.Heard.Intersect(counsel.Best.Select(advice => advice.Kind)),
            Chosen = chosen,
            Until = counsel.SaysTheSameAs(state.Counsel) ? state.Until : Frames.Current.RealTime + Steady,
        });
        return counsel;
    }

    /// <summary>As long as a lesson says what to do, that is enough.</summary>
    static bool HasNews(ReadOnlyWorld world) =>
        world.Entities.First<State>().TryGet(out var state)
        && state.Counsel.Due.Kind is var due and not AdviceKind.None && !state.Heard.Contains(due)
        && !world.Entities.Any<TutorialPopupRunner.TutorialWindowUIState>(static _ => true);

    /// <summary>The player has seen how many skill points he has.</summary>
    static Command Know(World world)
    {
        Preferences.SetInt(KnownPoints, Run.Of(world).Player.SkillPoint);
        Advise(world);
        return Command.None;
    }

    static Command Choose(World world, Advice advice)
    {
        world.Entities.InspectFirst<State>((ref state) => state.Chosen = advice);
        return Command.None;
    }

    static void Hear(World world, params AdviceKind[] kinds)
    {
        world.Entities.InspectFirst<State>((ref state) => state.Heard = state.Heard.Union(kinds));
        if (kinds.Contains(AdviceKind.TeachFriend))
            Pupils.Hear(world.AsReadOnly());
    }

    Command OnFollow(World world, FollowMessage message)
    {
        Choose(world, message.Advice);
        Advise(world);
        return WayOf(world, message.Advice);
    }

    /// <summary>
    /// It leads to the button at once. An aim that only needs time is explained with all other advice, and so is a boss
    /// who is there already.
    /// </summary>
    Command OnFollowLine(World world, FollowLineMessage message)
    {
        var isUnderWay = message.Due.Kind is AdviceKind.FightBoss or AdviceKind.UseSkills && Run.Of(world).Enemy.IsBoss;
        if (message.Due.Kind == AdviceKind.None || isUnderWay)
            return OnOpen(world, new("ADVICE_TITLE"));
        Hear(world, message.Due.Kind);
        return OnFollow(world, new(message.Due));
    }

    static Command OnOpen(World world, OpenMessage message)
    {
        Choose(world, default);
        var counsel = Advise(world);
        Hear(world, [.. counsel.Best.Select(advice => advice.Kind)]);
        return world.Entities.Any<WindowState>(_ => true)
            ? Command.None
            : PopupRunner.Open(world, message.Title, new WindowState(counsel));
    }

    Command BindWindow(WindowState state, ReadOnlyEntity entity, ReadOnlyWorld world, AdviceUI view)
    {
        var (id, counsel) = (entity.Id, state.Counsel);
        view.Show(AdviceLooks.Of(counsel));
        Frames.Current.Forget(async () => view.HelpPicture = await ScenePictures.Get(HelpPicture));
        return Command.Batch(
            Render.OnEvent(view.OnHelp, _ => popups.Close(id, PopUpUI.CloseType.OK)),
            Dispatch.OnEvent(view.OnHelp, now => new TutorialPopupRunner.OpenTutorialRewardTipUIMessage(
                TutorialRunner.TutorialProgressState.Of(now).IsCompleted,
                Then: Dispatch.Just(_ => new OpenMessage("ADVICE_TITLE")))),
            Dispatch.OnEvent(view.OnFollow, (place, _) => new PopupRunner.AsyncCloseMessage(
                id, Dispatch.Just(_ => new FollowMessage(counsel.Best[place])))));
    }
}
