using OSTREL.Localization;

namespace Bench;

public static class FarewellMeasurements
{
    const int People = 2000;

    /// <summary>Letters and farewells that came through while the game died forty times.</summary>
    [Measure("killed-farewells")]
    public static Figure Kill() => new(PeopleGameTrial.Run(kills: 40, seed: 2), "letters and farewells");

    /// <summary>
    /// From the moment when the road out of town stands behind the curtain until its list shows its people, in a guild
    /// of 2,000.
    /// </summary>
    [Measure("farewell-list")]
    public static Figure List() => Task.Run(async () =>
    {
        GameContext.Current = new(new Texts());
        var somebody = SampleGuild.First;
        using var first = await GameDriver.Start();
        using var game = await GuildMeasurements.Play(first, People);
        await Task.Delay(3000);
        // At first somebody explains each place.
        foreach (var place in (string[])["Guild", "Farewell"])
        {
            await game.Tap(place);
            await game.Tap("OK");
            await Task.Delay(900);
        }
        await game.Tap("Back");
        await Task.Delay(900);
        var times = new List<double>();
        for (var time = 0; time < 9; time++)
        {
            await game.Tap("Farewell");
            while (!await game.Shows("Say farewell"))
                await Task.Yield();
            var start = Stopwatch.GetTimestamp();
            while (!await game.Shows(somebody))
                await Task.Yield();
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            await Task.Delay(900);
            await game.Tap("Back");
            await Task.Delay(900);
        }
        return new Figure(times.Order().ElementAt(times.Count / 2), "ms");
    }).GetAwaiter().GetResult();
}
