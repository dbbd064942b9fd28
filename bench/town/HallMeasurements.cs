namespace Bench;

public static class HallMeasurements
{
    /// <summary>From the tap in the dungeon until the player sees all of the hall and can go on.</summary>
    [Measure("hall-open")]
    public static IEnumerable<Figure> Open()
    {
        return Run().GetAwaiter().GetResult();

        static async Task<Figure[]> Run()
        {
            using var game = await GameDriver.Start(size: "720x1280");
            await Newcomer.Begin(game);
            // The fight must have begun, and the painters must be done with it and with the town.
            await Task.Delay(15_000);
            return [new(await Visit(game), "ms", "hall-open-first"), new(await Visit(game), "ms", "hall-open")];
        }
    }

    /// <summary>Calls that a hundred deaths of the server have not confused.</summary>
    [Measure("killed-letters")]
    public static Figure KilledLetters() => new(PeopleTrial.Run(kills: 100, seed: 1).GetAwaiter().GetResult(), "calls");

    static async Task<double> Visit(GameDriver game)
    {
        await game.Tap("Guild");
        var start = Stopwatch.GetTimestamp();
        await game.WaitFor("Gate");
        var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        await game.Tap("Back to the dungeon");
        await game.WaitFor("Master");
        await Task.Delay(2000);
        return time;
    }
}
