namespace OSTREL.InGame;

/// <summary>
/// The adviser behind the light bulb. He never speaks first: the bulb wears a badge while something pays of which the
/// player has neither heard nor read over the fight.
/// </summary>
public sealed partial class AdviceRunner(SideCommonUI side, PopUpUI popups, InGameLayout layout) : IInGameRunner
{
    static readonly TimeSpan BetweenRounds = TimeSpan.FromSeconds(5);

    /// <summary>
    /// The setting that keeps how many skill points the player had when he last looked at the house: after a look into
    /// the hall they are no news.
    /// </summary>
    internal const string KnownPoints = "Advice/KnownPoints";

    /// <summary>The setting that keeps whether the player has heard what UT do for his friends.</summary>
    internal const string KnowsTraining = "Advice/KnowsTraining";

    public InGameOrder Order => InGameOrder.Advice;

    public Updater GetUpdater() => Updater.Batch(
        Updater.Init(OnStart),
        Updater.CaseOf<InGameRunner.SpawnLoadedMessage>((_, _) => Dispatch.Just<RoundMessage>()),
        Updater.CaseOf<RoundMessage>(OnRound),
        Updater.CaseOf<SecondPassedMessage>(OnSecondPassed),
        Updater.CaseOf<EnteredRoomMessage>(OnEnteredRoom),
        Updater.CaseOf<GoldPurchase.BoughtMessage>(OnBought),
        Updater.CaseOf<InGamePrestigeRunner.ReturnToDungeonMessage>(OnWayBack),
        Updater.CaseOf<InGamePrestigeRunner.ReturnStageTransitionMessage>(OnBackFromHome),
        Updater.CaseOf<InGameSkillBoardRunner.ChooseMsg>((world, _) => Know(world)),
        Updater.CaseOf<InGameSkillBoardRunner.OpenMsg>((world, _) => Know(world)),
        Updater.CaseOf<InGameSkillBoardRunner.UpdateSkillBoardEffectMessage>((world, _) => Know(world)),
        // Whoever has found the way himself needs no word of it.
        Updater.CaseOf<AdventurerTrainingRunner.OpenMsg>((world, _) =>
        {
            Hear(world, AdviceKind.TrainFriend);
            return Command.None;
        }),
        Updater.CaseOf<OpenMessage>(OnOpen),
        Updater.CaseOf<FollowMessage>(OnFollow),
        Updater.CaseOf<FollowLineMessage>(OnFollowLine),
        Updater.CaseOf<PartyInfoUIRunner.OnBuyCountChangedMessage>((world, _) =>
            Say(world, Weigh(world, State.Of(world) with { Chosen = default }))),
        Updater.CaseOf<PlayerInfoUIRunner.OnBuyCountChangedMessage>((world, _) =>
            Say(world, State.Of(world) with { Chosen = default })),
        Updater.CaseOf<ArrivedMessage>(OnArrived),
        Updater.CaseOf<LeadMessage>((_, message) => Show(message.Tab, message.Button)));

    Command OnStart(World world)
    {
        world.CreateEntity(new State(new([], IsDue: false, Aim: null, BossNeeds: 0), Heard: []));
        return Command.Batch(
            Dispatch.OnEvent(side.OnAdviceClick, _ => new OpenMessage("ADVICE_TITLE")),
            Dispatch.OnEvent(layout.Speech.OnAim, (due, _) => new FollowLineMessage(due)),
            Dispatch.OnChanged(
                world => Run.Find(world).Unwrap(run => run.RoomTotal, 0), (_, _, _) => new EnteredRoomMessage()),
            Dispatch.OnChanged(
                _ => (int)Frames.Current.RealTime.TotalSeconds, (_, _, _) => new SecondPassedMessage()),
            // The picture is ready before anybody can open the adviser's window.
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
    /// The bulb calls where the sentence over the fight would, if no task lay there. A lesson that says what to do is
    /// enough.
    /// </summary>
    bool HasNews(ReadOnlyWorld world) =>
        world.Entities.First<State>().TryGet(out var state)
        && state.Counsel.Due.Kind is var due and not AdviceKind.None && !state.Heard.Contains(due)
        && IsSpeaking(world) && !layout.Speech.HasAim && !layout.Speech.LeadsAway(state.Counsel.Due)
        && !world.Entities.Any<TutorialPopupRunner.TutorialWindowUIState>(static _ => true);

    static void Hear(World world, params AdviceKind[] kinds)
    {
        world.Entities.InspectFirst<State>((ref state) => state.Heard = state.Heard.Union(kinds));
        if (kinds.Contains(AdviceKind.TeachFriend))
            Pupils.Hear();
        if (kinds.Contains(AdviceKind.TrainFriend))
            Preferences.SetInt(KnowsTraining, 1);
    }

    /// <summary>The player has seen how many skill points he has.</summary>
    static Command Know(World world)
    {
        KnowPoints(world);
        return Say(world, Weigh(world, State.Of(world)));
    }

    static void KnowPoints(World world) => Preferences.SetInt(KnownPoints, Run.Of(world).Player.SkillPoint);
}
