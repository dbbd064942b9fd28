/*
 * Times the party tab while it scrolls, rests and opens, with PartyGame as the harness. Its
 * constructor starts the game loop on a Frames context, so the game moves on only when Step is
 * called. Open and Close emit on the tab emitter, OnStart's command turns that into a TabMessage,
 * and OnTab creates or destroys the state entity that PartyInfoUIRunner works from. Play then
 * times single pictures. The tab has to be open before ScrollTo is used, because List looks for a
 * ScrollView in the panel.
 */
using Loomwork;
using OSTREL.Api;
using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.InGame;

namespace Bench;

/// <summary>The party tab with all slots of all parties, in a real window of 720 x 1280.</summary>
public static class PartyMeasurements
{
    const int Pictures = 400;

    /// <summary>A picture while the list scrolls and gold streams in.</summary>
    [Measure("party-scroll")]
    public static IEnumerable<Figure> Scroll()
    {
        using var game = new PartyGame();
        game.Open();
        var times = game.Play(game.ScrollTo);
        yield return new(times[Pictures / 2], "ms");
        // Play returns sorted times, so index 400 * 99 / 100 = 396 leaves only three slower
        // pictures.
        yield return new(times[Pictures * 99 / 100], "ms", "party-scroll-worst");
        // The tab is still open after Play, so this is a game step with the list in place but
        // without drawing.
        yield return Measure.Time(game.Step, runs: 300) with { Name = "party-step" };
        yield return Measure.Garbage(game.Step, runs: 300) with { Name = "party-step-garbage" };
    }

    /// <summary>The same without a game behind it: what the interface alone costs.</summary>
    [Measure("ui-frame")]
    public static Figure Frame()
    {
        // EarnMessage is still sent on every frame, but no updater handles it, so the gold stays
        // as it is.
        using var game = new PartyGame(earnsGold: false);
        game.Open();
        return new(game.Play(game.ScrollTo)[Pictures / 2], "ms");
    }

    /// <summary>Nothing changes.</summary>
    [Measure("ui-still")]
    public static Figure Still()
    {
        using var game = new PartyGame(earnsGold: false);
        game.Open();
        return new(game.Play(_ => { })[Pictures / 2], "ms");
    }

    /// <summary>From the press of the tab until the player sees it, without the time between two steps.</summary>
    [Measure("tab-open")]
    public static IEnumerable<Figure> Open()
    {
        using var game = new PartyGame();
        yield return new(Time(game.Open), "ms", "tab-open-first");
        var best = double.MaxValue;
        for (var again = 0; again < 10; again++)
        {
            game.Close();
            // Closing happens outside the clock. The minimum of ten rounds leaves out chance
            // delays.
            best = Math.Min(best, Time(game.Open));
        }
        yield return new(best, "ms");
    }

    static double Time(Action action)
    {
        var start = Stopwatch.GetTimestamp();
        action();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    sealed class PartyGame : IDisposable
    {
        readonly Assets assets = new(TestContext.Content);
        readonly Frames frames = new();
        readonly GameWindow window;
        readonly InGameLayout layout;
        readonly Emitter<Unit> start = new();
        readonly Emitter<bool> tab = new();

        public PartyGame(bool earnsGold = true)
        {
            GameContext.Current = TestContext.Create();
            MasterContent.Load();
            GameContext.Current.Set(new WebRequest(new HttpMessageInvoker(new FakeServer())));
            PlayerData.UserDungeonPartySlots.Update(MasterData.PartySlots.GetAll().Select(StepMeasurements.EverySlot));
            // This has to be set before GameLoop.Run, because an await continues on the context
            // that is current when it begins. Otherwise Step would not drive the loop.
            SynchronizationContext.SetSynchronizationContext(frames);
            window = new(assets, "Measurement", new(720, 1280));
            window.Screen.Content = layout = new();
            IInGameRunner[] runners =
            [
                new InGamePartyRunner(), new InGameCharacterRunner(),
                new PartyInfoUIRunner(new FooterUI(layout), new ICharacterViews.Unseen()),
            ];
            _ = GameLoop.Run(
                Updater.Batch(
                [
                    Updater.Init(OnStart), Updater.CaseOf<TabMessage>(OnTab),
                    earnsGold ? Updater.CaseOf<EarnMessage>(OnEarn) : Updater.None,
                    .. runners.Select(runner => runner.GetUpdater()),
                ]),
                CancellationToken.None);
            // The screen is dark until the first enemy stands there.
            for (var picture = 0; picture < 30; picture++)
                ShowPicture(picture);
            // The fifteen steps within those thirty pictures let OnStart run first. Its command
            // subscribes to this emitter and answers with SpawnLoadedMessage.
            start.Emit(Unit.Default);
            Close();
        }

        public ScrollView List => layout.PanelContent.All().OfType<ScrollView>().First();

        public void Open()
        {
            tab.Emit(true);
            // An open tab is not enough: the first slot must also show an adventurer. There is no
            // limit on the steps, so a panel that never gets there hangs the measurement.
            while (layout.PanelContent.Children is not [PartyInfoUI { Slots: [{ UserAdventurerId: > 0 }, ..] }])
                Step();
            // An odd number draws the result without taking another game step.
            ShowPicture(1);
        }

        public void Close()
        {
            tab.Emit(false);
            // Waiting for the empty panel makes sure that the next Open cannot mistake old content
            // for new.
            while (layout.PanelContent.Children.Count > 0)
                Step();
        }

        public void Step() => frames.Step();

        /// <summary>
        /// The offset swings between 0 and 3000, starting from 1500 at picture 0. One swing takes
        /// about 377 pictures, so the 400 measured ones cover the whole range.
        /// </summary>
        public void ScrollTo(int picture) => List.Offset = 1500 + 1500 * MathF.Sin(picture / 60f);

        /// <summary>How long each picture took, the quickest first.</summary>
        public double[] Play(Action<int> change)
        {
            var times = new double[Pictures];
            // The hundred pictures with negative numbers warm up and are not recorded. Picture 0
            // is the first to be stored.
            for (var picture = -100; picture < Pictures; picture++)
            {
                var time = Time(() =>
                {
                    change(picture);
                    ShowPicture(picture);
                });
                if (picture >= 0)
                    times[picture] = time;
            }
            Array.Sort(times);
            return times;
        }

        /// <summary>
        /// Steps the game on even numbers only, so it runs at half the rate of the pictures. Half
        /// of the times in Play therefore contain a step. Drawing is skipped when the screen
        /// reports nothing to draw.
        /// </summary>
        void ShowPicture(int number)
        {
            if (number % 2 == 0)
                Step();
            if (window.Screen.Step(1 / 60f))
                window.Draw();
        }

        public void Dispose()
        {
            // The window was built with the assets, so it goes first.
            window.Dispose();
            assets.Dispose();
        }

        readonly record struct TabMessage(bool IsOpen) : IMessage;
        readonly record struct EarnMessage : IMessage;

        Command OnStart(World world)
        {
            RunSetup.CreateEntities(world, new UserDungeonData
            {
                Id = 1, DungeonId = 1, CurrentFloor = 1, CurrentRoom = 7, CurrentEnemyNum = 6, Gold = "1000",
            });
            // The emitters reach the game only through these subscriptions, so anything emitted
            // before this command has run is not turned into a message.
            return Command.Batch(
                Dispatch.Just<InGameRunner.InitMessage>(),
                Dispatch.OnEveryFrame((_, _) => new EarnMessage()),
                Dispatch.OnEvent((Listenable<Unit>)start, _ => new InGameRunner.SpawnLoadedMessage()),
                Dispatch.OnEvent((Listenable<bool>)tab, (isOpen, _) => new TabMessage(isOpen)));
        }

        /// <summary>
        /// Changes only the state entity. The panel follows in later steps, which is why Open and
        /// Close keep stepping until they see the result.
        /// </summary>
        static Command OnTab(World world, TabMessage message)
        {
            if (message.IsOpen)
                world.CreateEntity(PartyInfoUIRunner.State.New());
            else
                world.Entities.FirstEntity<PartyInfoUIRunner.State>().Inspect(entity => entity.Destroy());
            return Command.None;
        }

        /// <summary>Gold comes in with every step, and with it more levels can be paid.</summary>
        static Command OnEarn(World world, EarnMessage _)
        {
            // Adding one percent compounds: 1000 becomes 1010, then 1020.1. The sum changes with
            // each step however large it grows, but a purse of zero would stay at zero.
            world.Entities.InspectFirst<PlayerState>((ref player) =>
                player.Coin = player.Coin.WithAdded(player.Coin.Value * 0.01, CoinChangeReason.EnemyDefeat));
            return Command.None;
        }
    }
}
