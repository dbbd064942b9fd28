/*
 * Measures the market on a ServerStage and in a trial of concurrent trades. Pages fills the
 * stage's database with one SQL statement, builds a search for each pairing of three filters with
 * four orders, and sends them through the stage. It times one search alone first and then reports
 * the slowest of them all. Trade leaves the work to TradeTrial and turns the elapsed time into a
 * rate.
 */
using OSTREL.Api;
using OSTREL.Database;

namespace Bench;

public static class MarketMeasurements
{
    /// <summary>Offers of players, beside those of the other guilds.</summary>
    const int Listings = 100_000;

    /// <summary>
    /// A page of the market out of a hundred thousand offers, from question to answer, in every order.
    /// </summary>
    [Measure("market-page")]
    public static IEnumerable<Figure> Pages()
    {
        using var stage = new ServerStage();
        stage.SignIn();
        // The columns are derived from number, so the offers are the same in each run. Number 3 is
        // an item with product_id 1 + 3 % 4 = 4, while number 4 is an adventurer with product_id
        // 0. Prices are scattered instead of rising with the number: 1 costs 79.19 and 13 costs
        // 29.56. The literal adventurer keeps the join from being empty when user_adventurer has
        // no rows, and LIMIT 1 keeps it from multiplying the offers.
        stage.Write(
            """
            WITH RECURSIVE offer(number) AS (SELECT 1 UNION ALL SELECT number + 1 FROM offer WHERE number < @Listings)
            INSERT INTO market_product (
                user_id, product_type, product_id, rarity, traits, mastery, power, introductions,
                price, first_quantity, quantity, opened_at, ends_at, pull, due_at, change, adventurer)
            SELECT 1, iif(number % 3, 'adventurers', 'items'), iif(number % 3, 0, 1 + number % 4), 'rare',
                (1 << (number % 4)) + (32 << (number % 4)) + (512 << (number % 8)) + (131072 << (number % 3))
                    + (1048576 << (number % 2)),
                1 + number % 9, number % 500, number % 6, number * 7919 % 99991 / 100.0, 1, 1, '2026-12-20T00:00:00Z',
                '2027-01-20T00:00:00Z', 0, '2027-01-20T00:00:00Z', number,
                iif(number % 3, json_object('name', 'Somebody', 'adventurer', json(adventurer)), NULL)
            FROM offer, (SELECT adventurer FROM user_adventurer UNION ALL SELECT '{"rarity":"rare"}' LIMIT 1);
            UPDATE installation SET market_change = @Listings
            """,
            new { Listings });

        var all = MarketProductAdvFilter.GetDefaultData();
        var some = MarketProductAdvFilter.GetDefaultData();
        (some.Race, some.Job, some.ProficiencyNum) = ([Race.elf], [Job.mag, Job.nin], 5);
        var things = new MarketProductItemsFilter { ItemIds = [1, 2, 3, 4] };
        MarketProductOrderBy[] orders =
        [
            new() { Price = OrderBy.asc }, new() { Price = OrderBy.desc }, new() { Date = OrderBy.asc },
            new() { Date = OrderBy.desc },
        ];
        // Four orders with three searches make twelve delegates. Nothing is asked until one is
        // called, and encoding the filter and order is part of the measured time.
        var searches = orders.SelectMany(order => (Func<Task<ApiResult>>[])
        [
            () => ApiList.GetMarketProductAdv(default, 1, all.ToBase64String(), order.ToBase64String(), false),
            () => ApiList.GetMarketProductAdv(default, 40, some.ToBase64String(), order.ToBase64String(), true),
            () => ApiList.GetMarketProductItems(default, 3, things.ToBase64String(), order.ToBase64String(), true),
        ]).ToArray();
        var start = Stopwatch.GetTimestamp();
        // This must stay ahead of the other searches, or it would no longer show what only the
        // first question costs.
        stage.Ask<GetMarketProductResponse>(searches[0]);
        yield return new(Stopwatch.GetElapsedTime(start).TotalMilliseconds, "ms", "market-page-first");
        // Max reports the slowest search, so a quick order cannot hide a slow one.
        yield return new(
            searches.Max(search => Measure.Time(() => stage.Ask<GetMarketProductResponse>(search), runs: 40).Value),
            "ms");
    }

    /// <summary>Eight players trade at the same time. Fails when a token or a thing is lost or made.</summary>
    [Measure("market-trades")]
    public static Figure Trade()
    {
        const int trades = 10_000;
        var start = Stopwatch.GetTimestamp();
        // The clock surrounds the whole trial, so its preparation lowers the rate too.
        TradeTrial.Run(trades, seed: 7).GetAwaiter().GetResult();
        return new(trades / Stopwatch.GetElapsedTime(start).TotalSeconds, "trades a second");
    }
}
