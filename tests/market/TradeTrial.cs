using OSTREL.Server;

namespace Testing;

/// <summary>
/// Eight players offer, withdraw and buy at random, all at the same time. Whatever happens, all purses and the fees
/// together hold the same, and so do all bags, stalls and parties.
/// </summary>
public static class TradeTrial
{
    const int Players = 8;

    const string Money =
        """
        SELECT group_concat(asset || ':' || balance, ' ') FROM (
            SELECT asset, balance FROM user_point WHERE asset <> 'gt'
            UNION ALL SELECT asset, balance FROM ledger_balance)
        """;

    const string Goods =
        """
        SELECT (SELECT total(num) FROM user_item) || ' ' || (SELECT count(*) FROM user_item_box) || ' ' ||
            (SELECT count(*) FROM user_adventurer)
        """;

    const string OnOffer =
        """
        SELECT (SELECT total(quantity) FROM market_product WHERE product_type = 'items') || ' ' ||
            (SELECT total(quantity) FROM market_product WHERE product_type = 'item_boxes') || ' ' ||
            (SELECT total(quantity) FROM market_product WHERE product_type = 'adventurers')
        """;

    /// <param name="trades">Purchases that were successful.</param>
    public static async Task Run(int trades, int seed)
    {
        using var stage = new ServerStage();
        var players = new PlainClient[Players];
        for (var number = 0; number < Players; number++)
        {
            players[number] = stage.NewClient();
            await players[number].Start();
            Equip(stage, number + 1);
        }
        var (money, goods) = (Sum(stage.Saved<string>(Money)), Count(stage));

        var done = 0;
        await Task.WhenAll(players.Select((player, number) => Task.Run(async () =>
        {
            var dice = new Random(seed * Players + number);
            while (Volatile.Read(ref done) < trades)
                if (await Act(player, stage, number + 1, dice))
                    Interlocked.Increment(ref done);
        })));

        var after = Sum(stage.Saved<string>(Money));
        if (after != money || Count(stage) != goods)
            throw new InvalidOperationException(
                $"There were {money} and {goods}, and now there are {after} and {Count(stage)}.");
    }

    static void Equip(ServerStage stage, int player) => stage.Write(
        """
        INSERT OR REPLACE INTO user_point VALUES (@player, 'ut', '1000'), (@player, 'bt', '1000');
        INSERT INTO user_item (user_id, item_id, num) VALUES (@player, 1, 50), (@player, 607, 50)
            ON CONFLICT DO UPDATE SET num = 50;
        INSERT INTO user_item_box (user_id, item_box_id) SELECT @player, 2 FROM user_item LIMIT 10;
        INSERT INTO user_adventurer (user_id, name, adventurer) SELECT @player, 'Somebody', json_set(
            adventurer, '$.rarity', 'rare', '$.is_nft', json('true'), '$.nft_collection_id', 2, '$.can_grant', 'sale')
            FROM user_adventurer LIMIT 2;
        """,
        new { player });

    /// <returns>Whether something was bought.</returns>
    static async Task<bool> Act(PlainClient player, ServerStage stage, int id, Random dice)
    {
        var offer = stage.Saved<int>(
            "SELECT id FROM market_product WHERE due_at IS NOT NULL AND quantity > 0 ORDER BY random() LIMIT 1");
        switch (dice.Next(6))
        {
            case 0:
                await Answer(player.Post($"market_products/{offer}/suspend", "{}"));
                return false;
            case 1 or 2:
                var (table, type, most) = dice.Next(4) switch
                {
                    0 => ("user_item_box", "user_item_box", 2),
                    1 => ("user_adventurer", "user_adventurer", 1),
                    _ => ("user_item", "user_item", 9),
                };
                var row = stage.Saved<int>($"SELECT id FROM {table} WHERE user_id = {id} ORDER BY random() LIMIT 1");
                var price = (dice.Next(1, 4000) / 100m).ToString(Times.Plain);
                await Answer(player.Post(
                    "market_products",
                    $$"""
                    {"product_type":"{{type}}","sell_product_id":{{row}},"quantity":"{{1 + dice.Next(most)}}",
                    "price":"{{price}}","duration":3}
                    """));
                return false;
            default:
                return await Answer(player.Post(
                    "users/me/market_products/purchase",
                    $$"""{"market_product_id":{{offer}},"purchase_quantity":"{{1 + dice.Next(3)}}"}"""));
        }
    }

    /// <summary>A refusal is as good as any answer. Anything else is not.</summary>
    static async Task<bool> Answer(Task<PlainClient.Reply> question)
    {
        var reply = await question;
        return reply.Code is not "9999" ? reply.Status == 200 : throw new InvalidOperationException($"{reply}");
    }

    static (decimal, decimal) Sum(string balances)
    {
        var rows = balances.Split(' ').Select(text => text.Split(':')).ToArray();
        return (Of("ut"), Of("bt"));

        decimal Of(string asset) => rows.Where(row => row[0] == asset).Sum(row => decimal.Parse(row[1], Times.Plain));
    }

    static (double, double, double) Count(ServerStage stage)
    {
        var counts = stage.Saved<string>(Goods).Split(' ').Zip(stage.Saved<string>(OnOffer).Split(' '))
            .Select(pair => double.Parse(pair.First, Times.Plain) + double.Parse(pair.Second, Times.Plain)).ToArray();
        return (counts[0], counts[1], counts[2]);
    }
}
