using Dapper;

namespace Testing;

/// <summary>
/// Kills the game while the player sends letters of introduction and sees people off. Whatever he has paid for is there
/// when he comes back, and whoever has gone has left his gift.
/// </summary>
public static class PeopleGameTrial
{
    const int Letters = 100, Price = 15, Strangers = 400;

    /// <returns>How many letters and farewells have come through.</returns>
    public static int Run(int kills, int seed)
    {
        var dice = new Random(seed);
        var hall = new HallStage();
        try
        {
            hall.Write(db =>
            {
                SampleGuild.Join(db, SampleGuild.Create(Strangers));
                db.Execute($"""
                    INSERT INTO user_item (user_id, item_id, num) VALUES (1, 201, {Letters});
                    INSERT OR REPLACE INTO user_point VALUES (1, 'ut', '{Letters * Price}')
                    """);
            });
            for (var kill = 0; kill < kills; kill++)
            {
                hall.Start().Play(0.3f);
                Act(hall, isLetter: kill % 2 == 0);
                hall.Step(dice.Next(25));
                hall = new(killed: hall);
                // What the dead game was about to show would come up here: both are one process.
                hall.Play(1);
                hall.Act(hall.Screen.Covers.Clear);
                Check(hall);
            }
            return Letters - Count(hall, "sum(num)", "user_item WHERE item_id = 201")
                + Strangers - Count(hall, "count(*)", "user_adventurer WHERE id > 100");
        }
        finally
        {
            hall.Dispose();
        }
    }

    /// <summary>Up to the last tap that changes something.</summary>
    static void Act(HallStage hall, bool isLetter)
    {
        var ids = isLetter ? "introduction_num < 5 AND adventurer ->> 'rarity' <> 'genesis'" : "1";
        string Name(int place) => hall.Saved<string>(
            "name", $"user_adventurer WHERE id > 100 AND {ids} ORDER BY id LIMIT 1 OFFSET {place}");
        hall.Go(isLetter ? "Recruits" : "Farewell");
        string[] taps = isLetter
            ? ["Who writes?", Name(0), Name(1), "Send the letter", "OK"]
            : [Name(0), Name(1), "Say farewell", "Yes"];
        foreach (var tap in taps)
        {
            hall.PlayUntil(() => hall.Screen.Shows(tap));
            hall.Screen.Tap(tap);
            hall.Play(tap == taps[^1] ? 0 : 0.7f);
        }
    }

    static void Check(HallStage hall)
    {
        var letters = Letters - Count(hall, "sum(num)", "user_item WHERE item_id = 201");
        var lists = Count(hall, "count(*)", "user_item_box WHERE item_box_id IN (302, 303)");
        Assert.Equal(
            (letters, letters * Price),
            (lists, Letters * Price - Count(hall, "balance", "user_point WHERE asset = 'ut'")));
        var gone = SampleGuild.Create(Strangers).ToDictionary(person => person.Id, person => person.Adventurer!.Rarity);
        foreach (var id in hall.Saved<string>("group_concat(id)", "user_adventurer WHERE id > 100").Split(','))
            gone.Remove(uint.Parse(id));
        var stones = gone.Values.Sum(rarity => OSTREL.Generator.FarewellGift.All
            .Where(gift => gift.Rarity == rarity).Sum(gift => gift.Num));
        Assert.Equal(stones, Count(hall, "count(*)", "user_item_box WHERE item_box_id IN (501, 502)"));
    }

    static int Count(HallStage hall, string what, string where) => hall.Saved<int>(what, where);
}
