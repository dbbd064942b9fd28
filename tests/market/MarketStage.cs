using System.Data;
using Dapper;
using OSTREL.Database;
using OSTREL.Generator;
using OSTREL.InGame;
using OSTREL.Localization;

namespace Tests;

/// <summary>The market with goods on its stalls, and a hand that goes through it.</summary>
static class MarketStage
{
    /// <param name="line">What lies between game and server, for tests that disturb it.</param>
    /// <param name="killed">The market is as it was when that game ended.</param>
    public static HallStage Open(string tab, string subTab, Line? line = null, HallStage? killed = null)
    {
        var stage = new HallStage(line, killed);
        if (killed is null)
            stage.Write(Stock);
        Enter(stage, tab, subTab);
        return stage;
    }

    public static void Enter(HallStage stage, string tab, string subTab)
    {
        stage.Start().Play(1);
        stage.Go(Localizer.GetString("TOWN_SHOP"));
        stage.Play(1);
        Tap(stage, tab, subTab);
    }

    /// <summary>Another player has stood here for longest, so that his key comes first.</summary>
    public static void Stock(IDbConnection db) => db.Execute(
        """
        INSERT INTO user (id, uid, user_hash, name, created_at, updated_at) VALUES (2, 'b', 'beef00', 'Berta', '', '');
        INSERT INTO market_product (user_id, product_type, product_id, rarity, traits, mastery, power, introductions,
            price, first_quantity, quantity, opened_at, ends_at, pull, due_at, change)
        VALUES (2, 'items', 1, 'None', 0, 0, 0, 0, '1.5', 1, 1, '2026-12-01T00:00:00Z', '2027-01-20T00:00:00Z', 0,
            '2027-01-20T00:00:00Z', 1);
        UPDATE installation SET market_change = 1;
        DELETE FROM user_item; DELETE FROM user_point;
        INSERT INTO user_item (user_id, item_id, num) VALUES (1, 2, 12), (1, 501, 2);
        INSERT INTO user_item_box (user_id, item_box_id) VALUES (1, 2), (1, 2), (1, 2);
        INSERT INTO user_point VALUES (1, 'ut', '250'), (1, 'bt', '40');
        INSERT INTO user_adventurer (user_id, name, alchemical_power, mining_power, adventurer)
            VALUES (1, 'Rosalind', 460, 100, @adventurer)
        """,
        new
        {
            adventurer = Json.Write(new Newcomers().Create(AdventurerType.Rarity.rare, new Random(1)) with
            {
                IsNft = true,
                NftCollectionId = 2,
                TokenId = 77,
            }),
        });

    public static HallStage OpenAsGuest()
    {
        var stage = new HallStage(new Line());
        GuestContents.SetCryptoPrefs(new() { Data = new() { UserId = 1, UserHash = stage.GuestKey } });
        GuestContents.SetGuestLoggedIn(true);
        stage.Start().Play(1);
        // By then he knows what to sign up for.
        PlayerData.UserDungeon.UpdateData(new() { Id = 1, PrestigeNum = 10 });
        stage.Go(Localizer.GetString("TOWN_SHOP"));
        stage.Play(1);
        Tap(stage, "SHOP_TAB_MARKET");
        return stage;
    }

    public static Screen Look(HallStage stage, int place)
    {
        stage.Act(() => stage.Screen.Content!.All().OfType<MarketCardUI>().ElementAt(place).Choose());
        stage.Play(1);
        return stage.Screen;
    }

    public static Screen Tap(HallStage stage, params string[] labels)
    {
        foreach (var label in labels)
        {
            stage.Screen.Tap(Localizer.GetString(label));
            stage.Play(1);
        }
        return stage.Screen;
    }

    public static void Type(HallStage stage, string field, string text)
    {
        stage.Act(() => stage.Screen.Content!.All().Concat(stage.Screen.Windows.SelectMany(window => window.All()))
            .OfType<TextField>().Single(one => one.Name == field).Write(text));
        stage.Step(3);
    }
}
