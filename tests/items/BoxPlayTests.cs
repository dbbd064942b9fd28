using Dapper;
using OSTREL.Server;

namespace Tests;

/// <summary>Boxes in the real program, every film in its window.</summary>
public sealed class BoxPlayTests
{
    /// <summary>The long form is a measurement: ./measure killed-openings</summary>
    [Fact]
    public Task Whoever_kills_the_server_finds_boxes_whole_or_their_prizes_in_the_bag() =>
        BoxKillTrial.Run(kills: 4, seed: 1);

    [Fact]
    public async Task Every_way_to_open_a_box_ends_in_the_bag_again()
    {
        using var first = await GameDriver.Start();
        await Newcomer.Begin(first);
        await first.Close();
        using (var work = await new Database(first.Folder).Begin(isWriting: true))
        {
            work.Db.Execute(
                """
                INSERT OR REPLACE INTO user_point VALUES (1, 'ut', '100');
                INSERT INTO user_item (user_id, item_id, num) VALUES (1, 1, 9);
                INSERT INTO user_item_box (user_id, item_box_id, openable_at, real_trap, checked_trap)
                    SELECT 1, value ->> 0, value ->> 1, value ->> 2, value ->> 2 FROM json_each('[
                        [1, "", ""], [1, "", ""], [1, "", ""], [1, "", ""], [1, "", ""],
                        [1, "", ""], [1, "", ""], [1, "", ""], [1, "", ""], [1, "", ""],
                        [2, "", ""], [3, "", "trap_fist"], [4, "", ""]]');
                """);
            work.Commit();
        }

        using var game = await GameDriver.Start(first.Folder);
        await Newcomer.Return(game);
        await game.Tap("Chests");
        await Open("Wooden Chest", "Open 2");
        await Open("Gilded Strongbox", "Open 1");
        await Open("Suspicious Chest", "Poison Needle", "Dare");
        await Open("Clockwork Chest", "Open 2", "Yes, open"); // with the last one the shelf closes
        Assert.Equal(0, await game.Close());

        async Task Open(params string[] names)
        {
            foreach (var name in names)
                await game.Tap(name);
            // Enter leads to the film's last picture and then on, as a tap does.
            var isSeen = false;
            await game.WaitUntil(
                async () =>
                {
                    await game.Press(Key.Enter);
                    await Task.Delay(300); // or the next one would end a picture that nobody has seen
                    var isLast = await game.Shows("Take it all");
                    isSeen |= isLast;
                    return isSeen && !isLast;
                },
                "the film has been seen");
        }
    }
}
