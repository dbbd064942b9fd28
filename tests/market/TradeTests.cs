using OSTREL.Database;
using OSTREL.Server;

namespace Tests;

/// <summary>Two guilds of one server and all the others: what they trade, and what becomes of their money.</summary>
public sealed class TradeTests : IDisposable
{
    readonly ServerStage stage = new();
    readonly GameContext seller, buyer;

    public TradeTests()
    {
        seller = stage.Game;
        Begin();
        buyer = stage.Game = stage.NewGame();
        Begin();
        stage.Write(
            """
            DELETE FROM user_point; DELETE FROM user_item; DELETE FROM user_item_box;
            INSERT INTO user_point VALUES (1, 'ut', '100'), (1, 'bt', '100'), (2, 'ut', '100'), (2, 'bt', '100');
            INSERT INTO user_item VALUES (1, 1, 1, 10), (2, 1, 607, 2), (3, 1, 101, 5);
            INSERT INTO user_item_box (id, user_id, item_box_id) VALUES (1, 1, 2), (2, 1, 2), (3, 1, 2);
            """);
    }

    [Theory]
    [InlineData(ProductType.user_item, 1, 3, "2.5", 1u, "")]
    [InlineData(ProductType.user_item, 2, 1, "999999", 7u, "")]
    [InlineData(ProductType.user_item_box, 2, 3, "0.01", 3u, "")]
    [InlineData(ProductType.user_item, 1, 11, "2", 1u, "0105")] // more than he has
    [InlineData(ProductType.user_item_box, 2, 4, "2", 1u, "0105")]
    [InlineData(ProductType.user_item, 3, 1, "2", 1u, "9006")] // nobody may trade tonics
    [InlineData(ProductType.user_item, 1, 1, "0.009", 1u, "9006")]
    [InlineData(ProductType.user_item, 1, 1, "1.234", 1u, "9006")]
    [InlineData(ProductType.user_item, 1, 1, "1000000", 1u, "9006")]
    [InlineData(ProductType.user_item, 1, 1, "2", 2u, "9006")] // no such duration
    [InlineData(ProductType.user_adventurer, 1, 1, "2", 1u, "9006")] // he stands in the party
    public void What_is_for_sale_has_left_the_bag(
        ProductType type, int row, int count, string price, uint days, string refusal)
    {
        stage.Game = seller;
        var before = Owned;
        Assert.Equal(refusal, Refusal(Offer(type, (uint)row, count, price, days)));
        Assert.Equal(refusal == "" ? count : 0, stage.Saved<int>("SELECT total(quantity) FROM market_product"));
        Assert.Equal(refusal != "", before == Owned);
    }

    [Fact]
    public void Of_two_who_want_the_last_one_the_second_finds_it_gone()
    {
        stage.Game = seller;
        Offer(ProductType.user_item, row: 1, count: 2, price: "10");
        stage.Game = buyer;
        Assert.Equal("", Refusal(Buy(1, 1)));
        stage.Game = stage.NewGame();
        Begin();
        stage.Write("INSERT INTO user_point VALUES (3, 'ut', '100')");
        Assert.Equal("0808", Refusal(Buy(1, 2)));
        Assert.Equal("", Refusal(Buy(1, 1)));
        stage.Game = buyer;
        Assert.Equal("0808", Refusal(Buy(1, 1)));

        Assert.Equal("119.00|90|90", Purses("ut"));
        Assert.Equal("1.00", stage.Saved<string>("SELECT balance FROM ledger_balance"));
        Assert.Equal("8|1|1", stage.Saved<string>("SELECT group_concat(num, '|') FROM user_item WHERE item_id = 1"));
    }

    [Theory]
    [InlineData(1, "9006")] // his own
    [InlineData(2, "0102")]
    [InlineData(3, "0701")]
    [InlineData(4, "0808")]
    public void Whoever_gets_nothing_pays_nothing(uint product, string refusal)
    {
        stage.Game = buyer;
        stage.Write("INSERT INTO user_item VALUES (9, 2, 1, 1), (10, 2, 2, 99999)");
        Offer(ProductType.user_item, row: 9);
        stage.Game = seller;
        stage.Write("INSERT INTO user_item VALUES (11, 1, 2, 1)");
        Offer(ProductType.user_item, row: 1, price: "100.01");
        Offer(ProductType.user_item, row: 11);
        var before = stage.Saved<string>("SELECT group_concat(user_id || item_id || num) FROM user_item");

        stage.Game = buyer;
        Assert.Equal(refusal, Refusal(Buy(product)));
        Assert.Equal("100|100", Purses("ut"));
        Assert.Equal(before, stage.Saved<string>("SELECT group_concat(user_id || item_id || num) FROM user_item"));
    }

    [Fact]
    public void Two_cost_twice_as_much()
    {
        var offer = stage.Ask<GetMarketProductResponse>(() => ApiList.GetMarketProductItems(
            default, 1, new MarketProductItemsFilter { ItemIds = [1] }.ToBase64String(),
            MarketProductOrderBy.GetDefaultData().ToBase64String(), true)).MarketProductDatas
            .First(offer => offer.Quantity > 1);
        Assert.Equal("", Refusal(Buy(offer.Id, 2)));
        Assert.Equal(
            200 - 2 * double.Parse(offer.Price, Times.Plain),
            stage.Saved<double>("SELECT total(balance) FROM user_point WHERE user_id = 2"), 1e-9);
    }

    [Fact]
    public void An_adventurer_takes_along_all_that_he_has_learned()
    {
        var hired = stage.Ask<GetMarketProductResponse>(() => ApiList.GetMarketProductAdv(
            default, 1, new MarketProductAdvFilter { ProficiencyNum = 3 }.ToBase64String(),
            new MarketProductOrderBy { Price = OrderBy.asc }.ToBase64String(), true)).MarketProductDatas[0];
        Assert.Equal("", Refusal(Buy(hired.Id)));
        Assert.Equal("0808", Refusal(Buy(hired.Id))); // there is only one of him
        var row = stage.Saved<uint>("SELECT max(id) FROM user_adventurer");
        Assert.Equal("", Refusal(Offer(ProductType.user_adventurer, row, price: "20")));

        stage.Game = seller;
        Assert.Equal("", Refusal(Buy(1)));

        var learned = hired.MarketProductDetail!.MarketAdventurer!;
        Assert.Equal(
            $"1|{learned.Name}|{learned.ProficiencyExperience}|{learned.IntroductionNum}|1",
            stage.Saved<string>(
                """
                SELECT user_id || '|' || name || '|' || proficiency_experience || '|' || introduction_num || '|' ||
                    (json_extract(adventurer, '$.token_id') > 0) FROM user_adventurer ORDER BY id DESC LIMIT 1
                """));
        Assert.Equal($"80|{100 + 19 - decimal.Parse(hired.Price, Times.Plain)}", Purses("bt"));
    }

    [Fact]
    public void The_market_goes_on_while_the_guild_is_away()
    {
        stage.Game = seller;
        Offer(ProductType.user_item, row: 1, count: 9, price: "1.9", days: 3); // usually 2
        Offer(ProductType.user_item_box, row: 1, count: 2, price: "12", days: 3); // usually 9
        stage.Write(
            """
            UPDATE user_item SET num = 99999 WHERE id = 1; -- no room for anything that comes back
            UPDATE market_product SET visits = 9, due_at = opened_at WHERE id = 2 -- no such buyer
            """);
        stage.Game = buyer; // takes some first, and looks in before the seller
        Assert.Equal("", Refusal(Buy(1, 4)));
        stage.Frames.Step((float)TimeSpan.FromDays(4).TotalSeconds);
        stage.Ask<BCGGetPointsResponse>(() => ApiList.BCGGetPoint(default));

        stage.Game = seller;
        var balance = decimal.Parse(
            stage.Ask<BCGGetPointsResponse>(() => ApiList.BCGGetPoint(default)).UserPoints[0].Balance);
        var log = stage.Ask<GetUserSoldLogResponse>(() => ApiList.GetUserSoldMarketProducts(default))
            .UserSoldMarketProducts.ToLookup(trade => trade.BuyerUserHash != trade.SellerUserHash);

        var keys = log[true].Sum(trade => trade.Quantity);
        Assert.InRange(keys, 5, 9);
        Assert.Equal(100 + keys * 1.9m * 0.95m, balance);
        Assert.Equal(11 - keys, log[false].Sum(trade => trade.Quantity));
        Assert.Equal(99999 + 9 - keys, stage.Saved<int>("SELECT num FROM user_item WHERE id = 1"));
        Assert.Equal(3, stage.Saved<int>("SELECT count(*) FROM user_item_box WHERE user_id = 1"));
        Assert.Empty(stage.Ask<GetMarketProductResponse>(() => ApiList.GetMarketSellItems(default)).MarketProductDatas);
    }

    /// <summary>The long form is a measurement: ./measure market-trades</summary>
    [Fact]
    public Task Nobody_loses_or_makes_money_by_trading_at_the_same_time() => TradeTrial.Run(trades: 300, seed: 1);

    string Owned => stage.Saved<string>(
        "SELECT (SELECT group_concat(item_id || '×' || num) FROM user_item) || (SELECT count(*) FROM user_item_box)");

    static string Refusal(ApiResult result) => (result.Response as ErrorResult)?.ErrorCode ?? "";

    ApiResult Offer(ProductType type, uint row, int count = 1, string price = "2", uint days = 7) => Ask(() =>
        ApiList.CreateMarketProduct(default, type, row, LargeNumber.Parse(price), count, days));

    ApiResult Buy(uint product, int count = 1) => Ask(() =>
        ApiList.MarketProductPurchase(default, product, count, Loomwork.Command.None));

    string Purses(string asset) => stage.Saved<string>(
        $"""
        SELECT group_concat(balance, '|')
        FROM (SELECT balance FROM user_point WHERE asset = '{asset}' ORDER BY user_id)
        """);

    ApiResult Ask(Func<Task<ApiResult>> question)
    {
        var result = stage.Ask(question);
        stage.Game.Get<WebRequest>().CancelRequestCancellation();
        return result;
    }

    void Begin()
    {
        stage.SignIn();
        stage.Enter();
    }

    public void Dispose() => stage.Dispose();
}
