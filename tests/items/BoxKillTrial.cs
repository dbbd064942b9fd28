using Dapper;
using OSTREL.Server;

namespace Testing;

/// <summary>
/// Kills the server while a player opens one box after the other, and sometimes the player's game with it. Each box is
/// afterwards whole, or gone with all that was in it in the bag.
/// </summary>
public static class BoxKillTrial
{
    /// <summary>These hold one item each, so the bag tells how many were opened.</summary>
    const int Boxes = 20_000, Kind = 501;

    /// <returns>How many boxes were opened meanwhile.</returns>
    public static async Task<int> Run(int kills, int seed)
    {
        GameContext.Current = new(new ApiSettings());
        using var server = new ServerProcess();
        var dice = new Random(seed);
        var player = server.NewClient();
        var run = await player.Start();
        server.KillAndStartAgain(saved =>
        {
            using var work = saved.Begin(isWriting: true).Result;
            work.Db.Execute(
                """
                WITH RECURSIVE box(number) AS (SELECT 1 UNION ALL SELECT number + 1 FROM box WHERE number < @Boxes)
                INSERT INTO user_item_box (user_id, item_box_id) SELECT 1, @Kind FROM box
                """,
                new { Boxes, Kind });
            work.Commit();
        });

        var (done, isOver) = (0, false);
        var client = Task.Run(async () =>
        {
            for (var call = 0; !isOver; call++)
                done += await Open(player, run, call, hasPatience: call % 3 > 0) ? 1 : 0;
        });
        for (; kills > 0; kills--)
        {
            for (var target = done + dice.Next(1, 15); done < target && !client.IsCompleted;)
                await Task.Delay(1);
            await Task.Delay(dice.Next(4)); // so that it dies in the middle of something
            server.KillAndStartAgain(Check);
            if (client.IsFaulted)
                await client;
        }
        isOver = true;
        await client;
        server.KillAndStartAgain(Check);
        return done;
    }

    /// <param name="hasPatience">Otherwise the game dies too, and nobody asks again.</param>
    static async Task<bool> Open(PlainClient player, uint run, int call, bool hasPatience)
    {
        while (true)
            try
            {
                var reply = await player.Send(
                    HttpMethod.Post, "users/me/item_boxes/open_multiple",
                    $$"""{"user_dungeon_id":{{run}},"item_box_id":{{Kind}},"open_num":1,"use_key":false}""", $"{call}");
                return reply.Status == 200 ? true : throw new InvalidOperationException($"{reply}");
            }
            catch (Exception fault) when (PlainClient.IsCut(fault))
            {
                await Task.Delay(10);
                if (!hasPatience)
                    return false;
            }
    }

    static void Check(Database saved)
    {
        using var work = saved.Begin(isWriting: false).Result;
        var left = work.Db.ExecuteScalar<int>(
            $"SELECT count(*) FROM user_item_box WHERE item_box_id = {Kind} AND NOT opened");
        var found = work.Db.ExecuteScalar<int>("SELECT coalesce(sum(num), 0) FROM user_item");
        if (Boxes - left != found)
            throw new InvalidOperationException(
                $"{Boxes - left} boxes were opened, but the bag holds the prizes of {found}.");
    }
}
