using Dapper;
using OSTREL.Server;

namespace Testing;

/// <summary>
/// Kills the server again and again while somebody sends letters of introduction and says farewell in turns. Nobody may
/// ever pay without a newcomer, or leave without his gift.
/// </summary>
public static class PeopleTrial
{
    const int Letters = 10_000, Price = 15, Strangers = 5_000;

    /// <returns>How many calls the client has made meanwhile.</returns>
    public static async Task<int> Run(int kills, int seed)
    {
        GameContext.Current = new(new ApiSettings());
        using var server = new ServerProcess();
        var player = server.NewClient();
        await player.Start();
        server.Write($$"""
            INSERT OR REPLACE INTO user_point VALUES (1, 'ut', '{{Letters * Price}}');
            INSERT INTO user_item (user_id, item_id, num) VALUES (1, 201, {{Letters}});
            WITH RECURSIVE stranger(id) AS (
                SELECT 100 UNION ALL SELECT id + 1 FROM stranger WHERE id < {{99 + Strangers}})
            INSERT INTO user_adventurer (id, user_id, name, adventurer)
                SELECT id, 1, '', '{"rarity":"rare"}' FROM stranger
            """);

        return await KillTrial.Run(server, number => Call(player, number), Check, kills, new(seed));
    }

    /// <summary>Two write a letter, and then one of them leaves.</summary>
    static Task<PlainClient.Reply> Call(PlainClient player, int number)
    {
        var first = 100 + number / 2;
        return number % 2 == 0
            ? player.Send(
                HttpMethod.Post, "users/me/adventurers/introduce",
                $$"""{"user_adventurer1_id":{{first}},"user_adventurer2_id":{{first + 1}}}""", $"{number}")
            : player.Send(
                HttpMethod.Delete, "users/me/adventurers/farewell", $$"""{"user_adventurer_ids":[{{first}}]}""",
                $"{number}");
    }

    static void Check(Database database, int least, int most)
    {
        using var work = database.Begin(isWriting: false).Result;
        var (paid, letters, lists, left, stones) = work.Db.QuerySingle<(int, int, int, int, int)>(
            $"""
            SELECT {Letters * Price} - (SELECT balance FROM user_point WHERE asset = 'ut'),
                {Letters} - (SELECT num FROM user_item WHERE item_id = 201),
                (SELECT count(*) FROM user_item_box WHERE item_box_id = 302),
                {Strangers} - (SELECT count(*) FROM user_adventurer WHERE id >= 100),
                (SELECT count(*) FROM user_item_box WHERE item_box_id = 501)
            """);
        if (paid != Price * letters || letters != lists || left != stones
            || letters + left < least || letters + left > most)
            throw new InvalidOperationException(
                $"After {least} calls {letters} letters for {paid} UT brought {lists} lists, "
                + $"and {left} left {stones} stones.");
    }
}
