namespace OSTREL.InGame;

/// <summary>Shows what the tutorial has to say. It decides nothing.</summary>
public sealed class TutorialPopupRunner(TutorialUI view, PopUpUI popups) : IInGameRunner
{
    /// <summary>The pages that the adviser offers while the tutorial lasts, and those that end it.</summary>
    const int RewardTips = 7, LastRewardTips = 8;

    const uint TipId = uint.MaxValue;

    static readonly TimeSpan HintTime = TimeSpan.FromSeconds(6);

    /// <summary>The line that says what to do.</summary>
    /// <param name="TargetCount">0 where nothing is counted.</param>
    public record struct TutorialWindowUIState(string Description, int CurrentCount, int TargetCount) : IState;

    /// <summary>The finger that shows where.</summary>
    /// <param name="Tab">In which the target lies; none for the fight.</param>
    public record struct FingerState(FooterType Tab, string Target) : IState;

    /// <summary>The player has asked for advice and is led there. It goes before all lessons.</summary>
    public record struct HintState(FingerState Finger) : IState;

    public record struct TutorialWindowDetailUIState(TutorialImagesData[] Pages, uint Id, bool StopsTime) : IState;

    public readonly record struct OpenTutorialWindowUIMessage(string Description, int TargetCount) : IMessage;
    public readonly record struct TutorialWindowUICloseMessage : IMessage;
    public readonly record struct OpenFingerStateMessage(FingerState Finger) : IMessage;
    public readonly record struct CloseFingerMessage : IMessage;

    /// <param name="Words">What the finger shows. It waits until they have their turn.</param>
    public readonly record struct ShowHintMessage(FingerState Finger, Saying? Words = null) : IMessage;

    /// <summary>Another tab is open now.</summary>
    readonly record struct LeftTabMessage(FooterType Tab) : IMessage;

    /// <summary>Time is up for this hint. A later one has its own.</summary>
    readonly record struct HintEndedMessage(EntityId Hint) : IMessage;

    /// <param name="Group">Of the pages.</param>
    /// <param name="Id">Of the task; one window for each.</param>
    /// <param name="StopsTime">The fight waits until the player has read it.</param>
    /// <param name="Then">Where the player has come from, if he has asked for them.</param>
    public readonly record struct OpenTutorialWindowDetailUIMessage(
        int Group, uint Id, bool StopsTime = false, Command? Then = null) : IMessage;

    public readonly record struct OnCloseTutorialWindowDetailUIMessage(uint Id) : IMessage;

    /// <param name="Id">Of the task that is paid for.</param>
    /// <param name="Purpose">What the gold is for.</param>
    public readonly record struct OpenRewardWindowUIMessage(uint Id, int Gold, string Purpose) : IMessage;

    /// <summary>The player wants to know what pays what, or can go home for the first time.</summary>
    public readonly record struct OpenTutorialRewardTipUIMessage(
        bool IsTutorialCompleted, Command? Then = null) : IMessage;

    public static bool IsTimeStopped(ReadOnlyWorld world) =>
        world.Entities.Any<TutorialWindowDetailUIState>(static window => window.StopsTime);

    /// <summary>A page's picture takes a moment to paint. Better before anybody sees it.</summary>
    public static Task Paint(int group) => ScenePictures.Get(KeyOf(PagesOf(group)[0]));

    public InGameOrder Order => InGameOrder.TutorialPopup;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            Render.OnChanged(LineOf, (line, _, _) => view.Show(line)),
            Render.OnChanged(
                world => TutorialRunner.TutorialProgressState.Of(world).CompletedId, (id, _, _) => view.LastDone = id),
            Render.OnChanged(TargetOf, (target, _, _) => view.Point(target.Name, target.Patience)),
            Dispatch.OnEvent(view.OnSaid, (finger, _) => new ShowHintMessage(finger)),
            Dispatch.OnChanged(OpenTab, (_, before, _) => new LeftTabMessage(before.WithDefault(FooterType.None))),
            PopupRunner.SpawnContent<TutorialWindowDetailUIState, PicturePagesUI>(
                popups, () => new(), BindPages, width: 1160))),
        Updater.CaseOf<OpenTutorialWindowUIMessage>((world, message) => Put(
            world, new TutorialWindowUIState(message.Description, CurrentCount: 0, message.TargetCount))),
        Updater.CaseOf<TutorialWindowUICloseMessage>((world, _) => Remove<TutorialWindowUIState>(world)),
        Updater.CaseOf<OpenFingerStateMessage>((world, message) => Put(world, message.Finger)),
        Updater.CaseOf<CloseFingerMessage>((world, _) => Remove<FingerState>(world)),
        Updater.CaseOf<ShowHintMessage>(OnShowHint),
        Updater.CaseOf<HintEndedMessage>((world, message) =>
        {
            world.Entities.Get(message.Hint).Inspect(hint => hint.Destroy());
            return Command.None;
        }),
        Updater.CaseOf<GoldPurchase.BoughtMessage>((world, _) =>
            world.Entities.Any<HintState>(static hint => hint.Finger.Tab != FooterType.None)
                ? Remove<HintState>(world)
                : Command.None),
        // The player has seen what the hint showed in that tab. From another one it would call him back.
        Updater.CaseOf<LeftTabMessage>((world, message) =>
            world.Entities.Any<HintState>(hint => hint.Finger.Tab == message.Tab && message.Tab != FooterType.None)
                ? Remove<HintState>(world)
                : Command.None),
        Updater.CaseOf<OpenTutorialWindowDetailUIMessage>(OnOpenPages),
        Updater.CaseOf<OpenTutorialRewardTipUIMessage>(OnOpenRewardTip),
        Updater.CaseOf<OpenRewardWindowUIMessage>(
            (_, message) => Render.Just(_ => view.ShowReward(message.Gold, message.Purpose))));

    Command OnShowHint(World world, ShowHintMessage message)
    {
        if (message.Words is { } words)
            return Render.Just(_ => view.Say(words, message.Finger));
        Remove<HintState>(world);
        var hint = world.CreateEntity(new HintState(message.Finger));
        return Dispatch.Delay(HintTime, _ => new HintEndedMessage(hint));
    }

    static TutorialWindowUIState LineOf(ReadOnlyWorld world)
    {
        // On the way home the town takes over, and behind a window nobody reads the line.
        if (world.Entities.Any<PopupRunner.State>(_ => true) || FightsBelowFold(world) || Run.Find(world).Unwrap(
            run => run.Battle.PrestigeProgress != InGameBattleRunner.PrestigeProgress.None, false))
            return default;
        var line = world.Entities.First<TutorialWindowUIState>().WithDefault(default);
        return line.Description is not null && TutorialRunner.Savings(world) is var (gold, price)
            ? line with { CurrentCount = gold, TargetCount = price }
            : IsBelowFold(world) ? line with { Description = Localizer.GetString("TUTORIAL_FOLDED_TEXT") }
            : line with
            {
                CurrentCount = world.Entities.First<TutorialRunner.TaskState>().WithDefault(default).CurrentCount,
            };
    }

    /// <summary>
    /// The low panel shows nothing of what the guild master can buy, and the finger points at its arrow.
    /// </summary>
    static bool IsBelowFold(ReadOnlyWorld world) =>
        world.Entities.Any<FingerState>(static finger => finger.Tab == FooterType.PlayerInfo)
        && world.Entities.First<InGameFooterRunner.SliderWindowAnimState>().WithDefault(default) is
            { HalfSize: true, CurrentTypeIndex: (int)FooterType.PlayerInfo };

    /// <summary>Whoever has lowered the panel for a boss has his hands full.</summary>
    static bool FightsBelowFold(ReadOnlyWorld world) => IsBelowFold(world) && TutorialRunner.IsBossThere(world);

    static (string Name, double Patience) TargetOf(ReadOnlyWorld world) =>
        world.Entities.First<HintState>().TryGet(out var hint) ? (WayTo(world, hint.Finger), 0)
        : (LessonOf(world), world.Entities.Any<TutorialRunner.TaskState>(task => task.Price > 0)
            ? PointingFinger.ShortPatience
            : PointingFinger.Patience);

    /// <summary>
    /// In another tab the finger first points at the way there. Lessons go before the boss, for they make stronger.
    /// </summary>
    static string LessonOf(ReadOnlyWorld world)
    {
        if (FightsBelowFold(world))
            return "";
        if (world.Entities.First<FingerState>().TryGet(out var finger) && TutorialRunner.Savings(world) is null)
            return WayTo(world, finger.Target == PlayerStatusUI.LevelButton && PlayerInfoUIRunner.CanLeap(world)
                ? finger with { Target = PlayerStatusUI.LeapButton }
                : finger);
        return TutorialRunner.HasPractised(world) ? "ToBoss" : "";
    }

    static string WayTo(ReadOnlyWorld world, FingerState finger) =>
        finger.Tab == FooterType.None || finger.Tab == OpenTab(world) ? finger.Target : FooterUI.NameOf(finger.Tab);

    static FooterType OpenTab(ReadOnlyWorld world) => (FooterType)world.Entities
        .First<InGameFooterRunner.SliderWindowAnimState>().WithDefault(default).CurrentTypeIndex;

    /// <summary>There is one line and one finger; a new one takes the place of the last.</summary>
    static Command Put<S>(World world, S state) where S : struct, IState
    {
        Remove<S>(world);
        world.CreateEntity(state);
        return Command.None;
    }

    static Command Remove<S>(World world) where S : struct, IState
    {
        world.Entities.WithAll<S>().ForEachEntity(entity => entity.Destroy());
        return Command.None;
    }

    static TutorialImagesData[] PagesOf(int group) =>
        [.. MasterData.TutorialImagesDatas.GetAll().Where(page => page.GroupId == group)];

    static string KeyOf(TutorialImagesData page) => "tutorial_detail_" + page.Image;

    static Command OnOpenRewardTip(World world, OpenTutorialRewardTipUIMessage message) =>
        Dispatch.Just(_ => new OpenTutorialWindowDetailUIMessage(
            message.IsTutorialCompleted ? LastRewardTips : RewardTips, TipId, Then: message.Then));

    /// <summary>The pages wait until no other window is open.</summary>
    Command OnOpenPages(World world, OpenTutorialWindowDetailUIMessage message)
    {
        var (id, pages) = (message.Id, PagesOf(message.Group));
        if (pages.Length == 0 || world.Entities.Any<TutorialWindowDetailUIState>(window => window.Id == id))
            return Command.None;
        if (!popups.IsEmpty)
            return Dispatch.FromTask(async (_, cancel) =>
            {
                await Frames.Current.WaitUntil(() => popups.IsEmpty, cancel);
                return message;
            });
        world.CreateEntity(
            new PopupRunner.State
            {
                TitleName = Localizer.GetString(pages[0].Title),
                OkCommand = Command.Batch(
                    Dispatch.Just(_ => new OnCloseTutorialWindowDetailUIMessage(id)), message.Then ?? Command.None),
            },
            new TutorialWindowDetailUIState(pages, id, message.StopsTime));
        return Command.None;
    }

    Command BindPages(
        TutorialWindowDetailUIState state, ReadOnlyEntity entity, ReadOnlyWorld world, PicturePagesUI view)
    {
        view.Show(popups, entity.Id, [.. state.Pages.Select(page => new PicturePagesUI.Page(
            KeyOf(page), Localizer.GetString(page.Title), Localizer.GetString(page.Text)))]);
        return Command.None;
    }
}
