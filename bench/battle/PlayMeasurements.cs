using Dapper;
using Microsoft.Data.Sqlite;
using Newtonsoft.Json.Linq;

namespace Bench;

/// <summary>The finished program with its server, as it runs all day on a player's machine.</summary>
public static class PlayMeasurements
{
    const int Minutes = 8;

    static readonly TimeSpan Settling = TimeSpan.FromSeconds(15), Watching = TimeSpan.FromSeconds(20);

    /// <summary>What game and server take together of one core, in sight and minimised.</summary>
    [Measure("seen-core")]
    public static IEnumerable<Figure> Cores() => Task.Run(Watch).GetAwaiter().GetResult();

    /// <summary>
    /// What game and server hold of the memory while a party that nobody can stop runs through the rooms of an hour and
    /// more: from then on it should stay as it is.
    /// </summary>
    [Measure("hour-memory")]
    public static IEnumerable<Figure> Memory() => Task.Run(Hurry).GetAwaiter().GetResult();

    static async Task<List<Figure>> Hurry()
    {
        var folder = Directory.CreateTempSubdirectory("guild-").FullName;
        using (var start = await GameDriver.Start(folder, "720x1280"))
        {
            await Newcomer.Begin(start);
            await start.Close();
        }
        GatherHeroes(Path.Combine(folder, "guild.db"));

        var figures = new List<Figure>();
        using var game = await GameDriver.Start(folder, "720x1280");
        await Newcomer.Return(game);
        for (var minute = 1; minute <= Minutes; minute++)
        {
            await Task.Delay(TimeSpan.FromMinutes(1));
            var (own, all) = game.Memory();
            figures.Add(new(own / 1e6, "MB", $"hour-memory-{minute}"));
            figures.Add(new(all / 1e6, "MB", $"hour-memory-{minute}-with-libraries"));
        }
        await game.Close();
        Directory.Delete(folder, recursive: true);
        return figures;
    }

    /// <summary>Six heroes, each strong enough for any enemy.</summary>
    static void GatherHeroes(string save)
    {
        using var db = new SqliteConnection($"Data Source={save};Pooling=False");
        foreach (var person in Json.ReadContent<JObject[]>("master/common_adventurers.json").Take(6))
            db.Execute(
                """
                INSERT OR IGNORE INTO user_adventurer (id, user_id, name, adventurer)
                    VALUES (@id, 1, 'Hero ' || @id, @adventurer);
                INSERT OR IGNORE INTO user_dungeon_adventurer (id, user_dungeon_id, user_adventurer_id)
                    VALUES (@id, 1, @id);
                INSERT OR REPLACE INTO user_dungeon_party_slot
                    (id, user_dungeon_id, party_slot_id, enable, level, user_dungeon_adventurer_id)
                    VALUES (@id, 1, @id, 1, '900', @id);
                """, new { id = (int)person["id"]!, adventurer = $"{person["adventurer"]}" });
    }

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
