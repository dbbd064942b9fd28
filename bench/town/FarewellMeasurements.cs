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
        // The road is shut for a newcomer who has never been home.
        using var game = await GuildMeasurements.Play(first, People, "UPDATE user_dungeon SET prestige_num = 1");
        await game.Tap("Guild");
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
