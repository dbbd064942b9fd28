using Dapper;
using Microsoft.Data.Sqlite;

namespace Tests;

public class EventPlayTests
{
    /// <summary>Plays the real program, as somebody who has just learned to fight.</summary>
    [Fact]
    public async Task A_newcomer_does_a_first_job_and_takes_the_reward_with_one_tap()
    {
        using var first = await GameDriver.Start();
        await Newcomer.Begin(first);
        await first.Close();
        Write(first.Folder, "UPDATE user SET tutorial_end = 1, beginner_mission_end = 0");

        using var game = await GameDriver.Start(first.Folder);
        await game.Tap("Start");
        // Taps go through the words.
        await game.WaitUntil(() => game.Shows("Take a present from the box"), "the first job");
        await game.SavePicture("events-1-arrived");

        await OpenNews(game);
        await game.WaitFor("Why the lamps matter");
        await game.Tap("Close");
        await game.WaitUntil(() => game.Shows("1"), "a reward that waits");
        await game.Tap("Events");
        await game.Tap("First steps");
        await game.WaitFor("Read the notices");
        await game.SavePicture("events-2-missions");
        await game.Tap("Read the notices");
        await Task.Delay(400);
        await game.SavePicture("events-3-earned");
        await game.WaitFor("Well earned");
        Assert.Equal(3, Read<int>(game.Folder, "SELECT count(*) FROM user_item_box WHERE item_box_id = 1"));
        await game.Close();
    }

    /// <summary>A notice opens by itself in a quiet moment, perhaps just as the player reaches for the menu.</summary>
    static async Task OpenNews(GameDriver game)
    {
        while (!await Try("News"))
            if (!await Try("Menu"))
                await Try("Close");

        async Task<bool> Try(string what)
        {
            try
            {
                await game.Tap(what, limit: TimeSpan.FromSeconds(1));
                return true;
            }
            catch (InvalidOperationException)
            {
                return false;
            }
        }
    }

    static void Write(string folder, string change)
    {
        using var db = Open(folder);
        db.Execute(change);
    }

    static T Read<T>(string folder, string question)
    {
        using var db = Open(folder);
        return db.ExecuteScalar<T>(question)!;
    }

    static SqliteConnection Open(string folder) =>
        new($"Data Source={Path.Combine(folder, "guild.db")};Pooling=False");
}
