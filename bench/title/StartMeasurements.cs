/*
 * Measures two waits: each starts a game through GameDriver, lets a Newcomer script play it and
 * reads a stopwatch when the script ends. The returning player needs an earlier run on the same
 * folder.
 */
namespace Bench;

/// <summary>How long a player waits for the game, from the start of the program on.</summary>
public static class StartMeasurements
{
    [Measure("guest-to-first-enemy")]
    public static Figure NewPlayer() => Time(Newcomer.MeetEnemy, folder: null);

    [Measure("return-to-play")]
    public static Figure ReturningPlayer()
    {
        var folder = Directory.CreateTempSubdirectory("guild-").FullName;
        // The figure is dropped, as this run only leaves a played game in the folder for the next
        // one.
        Time(Newcomer.MeetEnemy, folder);
        var figure = Time(Newcomer.Return, folder);
        Directory.Delete(folder, recursive: true);
        return figure;
    }

    static Figure Time(Func<GameDriver, Task> play, string? folder)
    {
        return Run().GetAwaiter().GetResult();

        async Task<Figure> Run()
        {
            var watch = Stopwatch.StartNew();
            using var game = await GameDriver.Start(folder, "720x1280");
            await play(game);
            // Read before Close, so that shutting down does not count.
            var seconds = watch.Elapsed.TotalSeconds;
            await game.Close();
            return new(seconds, "s");
        }
    }
}
