namespace Tests;

/// <summary>Every way in which a purchase can go wrong. Whoever gets nothing pays nothing.</summary>
public sealed class PurchaseTests : IDisposable
{
    const uint Welcome = 1, Locksmith = 6, SkillPoint = 31, Union = 34, Festival = 3, RecruitList = 8;

    readonly ServerStage stage = new();

    public PurchaseTests()
    {
        stage.SignIn();
        stage.Enter();
        stage.Write("INSERT INTO user_point VALUES (1, 'ut', '100'), (1, 'bt', '1')");
    }

    /// <param name="price">What is missing in the purse afterwards.</param>
    [Theory]
    [InlineData(Locksmith, "1", "", 29)] // reduced
    [InlineData(Locksmith, "3", "", 87)]
    [InlineData(Locksmith, "4", "0102", 0)]
    [InlineData(Union, "9", "0108", 0)]
    [InlineData(Welcome, "2", "0109", 0)] // one for everybody
    [InlineData(Festival, "1", "0109", 0)] // not for everybody
    [InlineData(4, "1", "1401", 0)] // taken off the shelf
    [InlineData(999, "1", "1401", 0)]
    [InlineData(RecruitList, "0", "9006", 0)]
    [InlineData(RecruitList, "-1", "9006", 0)]
    [InlineData(RecruitList, "0.5", "9006", 0)]
    [InlineData(RecruitList, "1e300", "9006", 0)]
    public void The_purse_and_the_bag_change_together_or_not_at_all(
        uint product, string count, string refusal, int price)
    {
        var before = Belongings;
        Assert.Equal(refusal, Buy(product, count));
        Assert.Equal(100 - price, Ut);
        Assert.Equal(refusal == "", before != Belongings);
    }

    [Fact]
    public void Of_two_guilds_that_want_the_last_piece_one_gets_it()
    {
        stage.Write("INSERT INTO shop_product_sale VALUES (6, '2026-12-15T00:00:00Z', 9)");
        Assert.Equal("", Buy(Locksmith));
        stage.Game = stage.NewGame();
        stage.SignIn();
        stage.Write("INSERT INTO user_point VALUES (2, 'ut', '100')");
        Assert.Equal(("1401", 100), (Buy(Locksmith), Ut));
    }

    [Fact]
    public void A_sale_is_over_when_its_time_has_come()
    {
        stage.Frames.Step((float)TimeSpan.FromDays(5).TotalSeconds);
        Assert.Equal(("1401", 100), (Buy(Locksmith), Ut));
    }

    [Fact]
    public void Permits_that_end_first_are_used_first_and_missions_bring_new_ones()
    {
        stage.Write(
            """
            INSERT INTO user_point VALUES (1, 'ut', '1000') ON CONFLICT DO UPDATE SET balance = '1000';
            INSERT INTO user_shop_allow_list_element VALUES
                (1, 1, 1, 2, 2, '2027-01-10T00:00:00Z', '2026-12-01T00:00:00Z'),
                (2, 1, 1, 1, 3, '2026-12-30T00:00:00Z', '2026-12-20T00:00:00Z'),
                (3, 1, 1, 5, 5, '2026-12-24T00:00:00Z', '2026-12-20T00:00:00Z'),
                (4, 1, 2, 5, 5, '2026-12-30T00:00:00Z', '2026-12-20T00:00:00Z')
            """);
        Assert.Equal("0109", Buy(Festival, "4"));
        Assert.Equal("", Buy(Festival, "2"));
        Assert.Equal([1, 0, 5, 5], stage.Ask<GetUserAllowListElementsResponse>(
            () => ApiList.GetUserAllowListElements(default)).UserAllowListElements.Select(one => one.PurchasableNum));
    }

    public void Dispose() => stage.Dispose();

    decimal Ut => decimal.Parse(
        stage.Ask<BCGGetPointsResponse>(() => ApiList.BCGGetPoint(default)).UserPoints[0].Balance);

    string Belongings => string.Join('\n', (string[])
    [
        Saved("SELECT group_concat(item_id || '×' || num) FROM user_item"),
        Saved("SELECT count(*) FROM user_item_box"), Saved("SELECT group_concat(balance) FROM user_point"),
        Saved("SELECT group_concat(purchase_quantity) FROM user_shop_product"),
        Saved("SELECT group_concat(sold) FROM shop_product_sale"),
    ]);

    /// <returns>Why not, or nothing.</returns>
    string Buy(uint product, string count = "1")
    {
        var result = stage.Ask(() => ApiList.ShopProductPurchase(
            product, LargeNumber.Parse(count), default, Loomwork.Command.None));
        stage.Game.Get<WebRequest>().CancelRequestCancellation();
        return (result.Response as ErrorResult)?.ErrorCode ?? "";
    }

    string Saved(string query) => $"{stage.Saved<object>(query)}";
}
