using Dapper;
using OSTREL.InGame;
using OSTREL.Localization;
using OSTREL.Town;

namespace Tests;

/// <summary>The shop, with a player in it who can pay.</summary>
static class ShopStage
{
    /// <param name="line">What lies between game and server, for tests that disturb it.</param>
    public static HallStage Open(Line? line = null, int ut = 500)
    {
        var stage = new HallStage(line);
        stage.Write(db => db.Execute(
            """
            INSERT INTO user_point VALUES (1, 'ut', @ut) ON CONFLICT DO UPDATE SET balance = @ut;
            DELETE FROM user_item;
            INSERT INTO user_shop_allow_list_element VALUES
                (1, 1, 1, 2, 2, '2027-01-10T00:00:00Z', '2026-12-01T00:00:00Z'),
                (2, 1, 3, 1, 1, '2026-12-27T00:00:00Z', '2026-12-20T00:00:00Z'),
                (3, 1, 2, 0, 1, '2026-12-30T00:00:00Z', '2026-12-20T00:00:00Z');
            """,
            new { ut = $"{ut}" }));
        stage.Start().Play(1);
        stage.Go(Localizer.GetString("TOWN_SHOP"));
        stage.Play(1);
        return stage;
    }

    public static void Close(HallStage stage) => stage.Write(db => db.Execute(
        """
        INSERT INTO maintenance (shop_part_maintenance, start_at, end_at)
        VALUES (1, '2026-12-24T00:00:00Z', '2026-12-25T00:00:00Z')
        """));

    /// <summary>The player stands before it and has read why.</summary>
    public static HallStage OpenClosed()
    {
        var stage = Open();
        Close(stage);
        stage.Screen.Tap(Localizer.GetString("SHOP_ITEMS"));
        stage.PlayUntil(() => stage.Screen.Windows.Count > 0);
        stage.Play(1);
        stage.Screen.Tap("OK");
        stage.Play(1);
        return stage;
    }

    public static HallStage LeadTo(HallStage stage, uint item)
    {
        stage.Screen.HasMotion = true;
        stage.Send(new TownWays.LeadToMessage(TownPlace.ShopFor(Ware.Of(MasterData.Item.GetData(item)))));
        stage.Play(2);
        return stage;
    }
}
