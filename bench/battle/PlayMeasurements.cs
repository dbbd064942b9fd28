using System.Diagnostics;
using Testing;

namespace Bench.Fights;

/// <summary>The finished program with its server, as it runs all day on a player's machine.</summary>
public static class PlayMeasurements
{
    static readonly TimeSpan Settling = TimeSpan.FromSeconds(15), Watching = TimeSpan.FromSeconds(20);

    /// <summary>What game and server take together of one core, in sight and minimised.</summary>
    [Measure("seen-core")]
    public static IEnumerable<Figure> Cores() => Task.Run(Watch).GetAwaiter().GetResult();

    static async Task<Figure[]> Watch()
    {
        using var game = await GameDriver.Start(size: "720x1280");
        await Newcomer.Begin(game);
        var seen = await ShareOfCore(game);
        await game.Minimise();
        return [seen, await ShareOfCore(game) with { Name = "hidden-core" }];
    }

    static async Task<Figure> ShareOfCore(GameDriver game)
    {
        await Task.Delay(Settling);
        var (before, watch) = (game.ProcessorTime(), Stopwatch.StartNew());
        await Task.Delay(Watching);
        return new((game.ProcessorTime() - before) / watch.Elapsed * 100, "%");
    }
}
