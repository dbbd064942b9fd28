using System.Diagnostics;
using Samples;
using Testing;

namespace Bench;

/// <summary>What a picture costs at 720 x 1280, in a real window.</summary>
public static class PictureMeasurements
{
    const int Frames = 400;

    /// <summary>The party's tab while its list scrolls and twenty numbers count.</summary>
    [Measure("ui-frame")]
    public static Figure Busy() => Play((battle, time) =>
    {
        battle.Count(time);
        battle.List.Offset = 700 + 700 * (float)Math.Sin(time * 2);
    });

    [Measure("ui-still")]
    public static Figure Still() => Play((_, _) => { });

    /// <summary>From the start of the program until its first picture, the best of three starts.</summary>
    [Measure("first-frame")]
    public static Figure FirstFrame()
    {
        var best = Enumerable.Range(0, 3).Min(_ => Task.Run(async () =>
        {
            using var game = await GameDriver.Start(size: "720x1280");
            return await game.FirstFrame();
        }).GetAwaiter().GetResult());
        return new(best.TotalMilliseconds, "ms");
    }

    static Figure Play(Action<PartyTabSample, double> change)
    {
        using var assets = new Assets(Path.Combine(AppContext.BaseDirectory, "content"));
        using var window = new GameWindow(assets, "Measurement", new(720, 1280));
        var battle = new PartyTabSample();
        window.Screen.Content = battle;
        var times = new double[Frames];
        for (var frame = -100; frame < Frames; frame++)
        {
            var start = Stopwatch.GetTimestamp();
            change(battle, (frame + 100) / 60.0);
            if (window.Screen.Step(1 / 60f))
                window.Draw();
            if (frame >= 0)
                times[frame] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        Array.Sort(times);
        return new(times[Frames / 2], "ms");
    }
}
