/*
 * Measures the server as a process of its own: its start, its answers under load, and how it
 * withstands being killed. Start and Reports talk to a ServerProcess through its clients, while
 * Kill leaves everything to KillTrial. For Reports, Play is the loop of one player, and all those
 * loops run at the same time.
 */
using OSTREL.Api;

namespace Bench;

public static class ServerMeasurements
{
    const int Players = 500, Seconds = 10;

    /// <summary>From the start of the program to its first answer, over a new saved game.</summary>
    [Measure("server-start")]
    public static Figure Start()
    {
        GameContext.Current = new(new ApiSettings());
        // Select is lazy, so the starts run one after the other when Order reads them. The time is
        // taken before the server is disposed, so shutting down does not count.
        var times = Enumerable.Range(0, 7).Select(_ =>
        {
            var start = Stopwatch.GetTimestamp();
            using var server = new ServerProcess();
            server.NewClient().Get("privacy_policies/latest").GetAwaiter().GetResult();
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        });
        // The fourth of seven sorted times is the median.
        return new(times.Order().ElementAt(3), "ms");
    }

    /// <summary>The slowest in a hundred answers while 500 players report once a second.</summary>
    [Measure("update-dungeon-500")]
    public static Figure Reports()
    {
        GameContext.Current = new(new ApiSettings());
        using var server = new ServerProcess();
        var players = Enumerable.Range(0, Players).Select(_ => server.NewClient()).ToArray();
        // WhenAll keeps the order of the players, so runs[place] belongs to players[place].
        var runs = Task.WhenAll(players.Select(player => player.Start())).GetAwaiter().GetResult();
        // Each player begins 1/500 of a second after the one before, which spreads the reports
        // over the second instead of sending them in one burst.
        var times = Task.WhenAll(
            Enumerable.Range(0, Players).Select(place => Play(players[place], runs[place], (double)place / Players)))
            .GetAwaiter().GetResult().SelectMany(times => times).Order().ToArray();
        // 500 players with 10 reports give 5000 times. Index 4950 leaves 49 slower ones.
        return new(times[times.Length * 99 / 100], "ms");
    }

    /// <summary>
    /// Kills the server a hundred times while a client plays. Fails when anything is lost or done twice.
    /// </summary>
    [Measure("killed-server")]
    public static Figure Kill() => new(KillTrial.Run(kills: 100, seed: 7).GetAwaiter().GetResult(), "calls kept");

    static async Task<List<double>> Play(PlainClient player, uint run, double firstSecond)
    {
        var times = new List<double>();
        await Task.Delay(TimeSpan.FromSeconds(1 + firstSecond));
        for (var second = 0; second < Seconds; second++)
        {
            var start = Stopwatch.GetTimestamp();
            var reply = await player.Report(run, "update_dungeon",
                $$"""
                {"gold":"{{second}}e6","mp":3,"player_level":"7","current_enemy_num":2,"tasks":["update_player_level"]}
                """);
            var time = Stopwatch.GetElapsedTime(start);
            // One refused report fails the whole measurement, so quick errors cannot improve the
            // figure.
            if (reply.Status != 200)
                throw new InvalidOperationException($"{reply}");
            times.Add(time.TotalMilliseconds);
            // Waits for the rest of the second: 970 ms after an answer of 30 ms. After a second or
            // more the wait is zero, since Task.Delay rejects negative spans, and the later
            // reports shift back.
            await Task.Delay(TimeSpan.FromSeconds(1) - (time < TimeSpan.FromSeconds(1) ? time : TimeSpan.Zero));
        }
        return times;
    }
}
