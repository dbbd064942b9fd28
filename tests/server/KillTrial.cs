using Dapper;
using OSTREL.Server;

namespace Testing;

/// <summary>
/// Kills the server again and again while a client advances, buys and reports. After each death the saved game must be
/// that before or after a whole call, and a client that asks again must get what it is due, once.
/// </summary>
public static class KillTrial
{
    /// <returns>How many calls the client has made meanwhile.</returns>
    public static async Task<int> Run(int kills, int seed)
    {
        GameContext.Current = new(new ApiSettings());
        using var server = new ServerProcess();
        var dice = new Random(seed);
        var player = server.NewClient();
        var run = await player.Start();
        server.KillAndStartAgain(saved => Write(
            saved, "INSERT INTO user_dungeon_legacy_item (id, user_dungeon_id, legacy_item_id) VALUES (1, 1, 2)",
            "UPDATE user_dungeon SET ap = '1e30'"));

        return await Run(server, number => Call(player, run, number), Check, kills, dice);
    }

    /// <summary>For any calls of which each leaves a trace that can be counted.</summary>
    /// <param name="check">Gets the saved game after so many calls at least, and so many at most.</param>
    internal static async Task<int> Run(
        ServerProcess server, Func<int, Task<PlainClient.Reply>> call, Action<Database, int, int> check, int kills,
        Random dice)
    {
        var (done, isOver) = (0, false);
        var client = Task.Run(async () =>
        {
            for (; !isOver; done++)
                await Insist(() => call(done));
        });
        for (; kills > 0; kills--)
        {
            for (var target = done + dice.Next(1, 30); done < target && !client.IsCompleted;)
                await Task.Delay(1);
            await Task.Delay(dice.Next(4)); // so that it dies in the middle of something
            server.KillAndStartAgain(saved => check(saved, done, done + 1));
            if (client.IsFaulted)
                await client;
        }
        isOver = true;
        await client;
        server.KillAndStartAgain(saved => check(saved, done, done));
        return done;
    }

    /// <summary>Three calls in turn. Each of them leaves a trace that can be counted.</summary>
    static Task<PlainClient.Reply> Call(PlainClient player, uint run, int number) => (number % 3) switch
    {
        0 => player.Report(run, "advance",
            $$"""{"current_floor":1,"current_room":{{number / 3 % 48 + 2}},"earned_gold":"7","current_enemy_num":1}"""),
        1 => player.Send(
            HttpMethod.Put, $"users/me/dungeons/{run}/legacy_items/level_up_multiple",
            $$"""{"user_dungeon_legacy_items":[{"id":1,"level":{{number / 3 + 2}}}]}""", $"{number}"),
        _ => player.Report(run, "update_dungeon",
            $$"""{"gold":"{{7 * (number / 3 + 1)}}","player_level":"1","current_enemy_num":{{number / 3 + 2}}}"""),
    };

    static async Task Insist(Func<Task<PlainClient.Reply>> call)
    {
        while (true)
        {
            try
            {
                var reply = await call();
                if (reply.Status != 200)
                    throw new InvalidOperationException($"The server has lost something: {reply}");
                return;
            }
            catch (Exception fault) when (PlainClient.IsCut(fault))
            {
                await Task.Delay(10);
            }
        }
    }

    static void Check(Database database, int least, int most)
    {
        using var work = database.Begin(isWriting: false).Result;
        var saved = work.Db.QuerySingle<(string Gold, int Level, int Enemy)>(
            """
            SELECT gold, level, current_enemy_num
            FROM user_dungeon JOIN user_dungeon_legacy_item ON user_dungeon_id = user_dungeon.id
            """);
        if (!Enumerable.Range(least, most - least + 1).Any(done => saved == After(done)))
            throw new InvalidOperationException($"After {least} calls the server holds {saved}.");
    }

    /// <summary>What so many calls leave behind.</summary>
    static (string Gold, int Level, int Enemy) After(int calls) =>
        ($"{7 * ((calls + 2) / 3)}", 1 + (calls + 1) / 3, calls % 3 == 0 ? 1 + calls / 3 : 1);

    static void Write(Database database, params string[] statements)
    {
        using var work = database.Begin(isWriting: true).Result;
        foreach (var statement in statements)
            work.Db.Execute(statement);
        work.Commit();
    }
}
