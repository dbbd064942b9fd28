/*
 * Measures what the guild master's tab costs a fight: steps with it closed, the opening itself,
 * and steps with it open. StepMeasurements.Fight returns an action that plays one second of the
 * fight. TabRunner takes part in that fight and turns a change of its IsOpen property into a
 * message that replaces the tab's state entity. The order of the measurements matters, because
 * Open subtracts the time of a closed second.
 */
using Loomwork;
using OSTREL.Common;
using OSTREL.Database.Master;
using OSTREL.InGame;
using OSTREL.Localization;

namespace Bench;

public static class PlayerMeasurements
{
    /// <summary>The same fight as in battle-step, with the guild master's tab open, and the opening itself.</summary>
    [Measure("player-tab")]
    public static IEnumerable<Figure> Tab()
    {
        using var assets = new Assets(TestContext.Content);
        using var window = new GameWindow(assets, "Measurement", new(720, 1280));
        var layout = new InGameLayout();
        window.Screen.Content = layout;
        GameContext.Current = TestContext.Create();
        var tab = new TabRunner();
        var second = StepMeasurements.Fight(tab, new PlayerInfoUIRunner(new(layout), new PopUpUI(window.Screen)));
        // One second is played unmeasured, so the start of the fight does not count.
        second();
        var time = Measure.Time(second, runs: 200);
        // A second has 30 steps, so 12 ms for a second would be reported as 0.4 ms.
        yield return time with { Value = time.Value / 30, Name = "player-tab-closed-step" };
        yield return new(Open(), "ms", "player-tab-open-first");
        yield return new(Enumerable.Range(0, 10).Min(_ => Open()), "ms", "player-tab-open");
        // Open reads this same variable, so it may be overwritten only after the last opening.
        // That opening also left the tab open for this measurement.
        time = Measure.Time(second, runs: 200);
        yield return time with { Value = time.Value / 30, Name = "player-tab-step" };

        // Until the player sees it. What else happens in that second does not count.
        double Open()
        {
            // A second must pass with the tab closed, or OnChanged would see no change when IsOpen
            // becomes true again.
            tab.IsOpen = false;
            Show();
            tab.IsOpen = true;
            var start = Stopwatch.GetTimestamp();
            Show();
            // If this second took 18 ms and a closed one takes 12, opening cost 6.
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds - time.Value;
        }

        void Show()
        {
            second();
            if (window.Screen.Step(1 / 30f))
                window.Draw();
        }
    }

    sealed class TabRunner : IInGameRunner
    {
        readonly record struct OpenMessage(bool IsOpen) : IMessage;

        public bool IsOpen { get; set; }
        public InGameOrder Order => InGameOrder.Footer;

        public Updater GetUpdater() => Updater.Batch(
            Updater.FromCommand(Dispatch.OnChanged(_ => IsOpen, (isOpen, _, _) => new OpenMessage(isOpen))),
            Updater.CaseOf<OpenMessage>((world, message) =>
            {
                // Runs for both values: closing needs no more than this, and opening never leaves
                // two states side by side.
                world.Entities.FirstEntity<PlayerInfoUIRunner.State>().Inspect(tab => tab.Destroy());
                if (message.IsOpen)
                    world.CreateEntity(new PlayerInfoUIRunner.State { BuyCount = BuyCountUI.Max });
                return Command.None;
            }),
            Updater.CaseOf<InGameRunner.InitMessage>((world, _) =>
            {
                foreach (var skill in MasterData.ActiveSkill.GetAll())
                    world.CreateEntity(new PlayerActiveSkillState(skill.Id, Level: 3));
                return Command.None;
            }));
    }
}
