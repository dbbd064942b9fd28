using OSTREL.Localization;

namespace Bench;

/// <summary>A player with 2,000 people, who looks after them in the real program.</summary>
public static class CareMeasurements
{
    const int People = 2000, Times = 9;

    /// <summary>From the click in the party's tab until the ways to pay stand there.</summary>
    [Measure("recovery-open")]
    public static Figure Recovery() => Task.Run(async () =>
    {
        GameContext.Current = new(new Texts());
        using var first = await GameDriver.Start();
        // Only somebody who is out can be cured: here for ten minutes.
        using var game = await GuildMeasurements.Play(
            first, People,
            """
            UPDATE user_dungeon_adventurer SET current_adventurer_status_id = 5,
                current_adventurer_status_enable_at = strftime('%Y-%m-%dT%H:%M:%SZ', 'now')
            """);
        return await Time(game, "Cure", "Panacea");
    }).GetAwaiter().GetResult();

    /// <summary>From the click on an adventurer's sheet until it says what training brings.</summary>
    [Measure("training-open")]
    public static Figure Training() => Task.Run(async () =>
    {
        GameContext.Current = new(new Texts());
        using var first = await GameDriver.Start();
        using var game = await GuildMeasurements.Play(first, People);
        await game.Tap("Members");
        await game.Tap(SampleGuild.First);
        return await Time(game, "Train", "All values");
    }).GetAwaiter().GetResult();

    /// <summary>How many of 100 draws come back as they were, after the game was killed at any moment.</summary>
    [Measure("killed-draws")]
    public static Figure KilledDraws() => new(new DrawTrial(seed: 1).Play(100), "of 100");

    static async Task<Figure> Time(GameDriver game, string button, string sign)
    {
        var times = new List<double>();
        for (var time = 0; time < Times; time++)
        {
            await Task.Delay(600);
            await game.Tap(button);
            var start = Stopwatch.GetTimestamp();
            while (!await game.Shows(sign))
                await Task.Yield();
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            await Task.Delay(600);
            await game.Press(Key.Escape);
        }
        return new(times.Order().ElementAt(Times / 2), "ms");
    }
}
