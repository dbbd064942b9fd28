using OSTREL.Api;
using OSTREL.InGame;
using OSTREL.Server;

namespace Bench;

/// <summary>What a look at the events costs.</summary>
public static class EventMeasurements
{
    const uint Ranking = 1, Missions = 3;

    /// <summary>A page of a ranking of 10,000 guilds, asked of the server on its last day.</summary>
    [Measure("ranking-page")]
    public static Figure Page()
    {
        using var stage = new EventServerStage(dungeon: 2);
        stage.GoTo(Times.Read("2026-12-31T12:00:00Z"));
        var page = 0;
        return Measure.Time(() => stage.Ask<GetEventRankingResultResponse>(
            () => ApiList.GetEventRankingResult(default, page++ % 500 + 1, Ranking)), runs: 300);
    }

    /// <summary>From the press of an event's button to its missions, without the time between steps.</summary>
    [Measure("missions-open")]
    public static Figure Open()
    {
        using var assets = new Assets(TestContext.Content);
        GameContext.Current = TestContext.Create();
        var window = new GameWindow(assets, "Measurement", new(720, 1280)); // the stage ends its screen
        using var stage = new TownStage(new RunStage(screen: window.Screen).Start());
        stage.Run.Play(3); // until the curtain is open
        var times = Enumerable.Range(0, 11).Select(_ =>
        {
            var start = Stopwatch.GetTimestamp();
            stage.Run.Send(new InGameEventRunner.EmitCreateWindowMessage(Missions));
            while (!window.Screen.Shows("Defeat 5 bosses"))
                stage.Run.Step();
            window.Draw();
            var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            stage.Run.Screen.Tap("Close");
            stage.Run.Play(1);
            return time;
        }).Order().ToArray();
        return new(times[times.Length / 2], "ms");
    }
}
