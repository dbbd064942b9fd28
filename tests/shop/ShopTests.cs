using Dapper;
using OSTREL.InGame;
using OSTREL.Localization;
using static Tests.ShopStage;

namespace Tests;

/// <summary>Shopping, with everything in the way that can come between an order and the goods.</summary>
public sealed class ShopTests
{
    const string Purchase = "users/me/shop_products/purchase";

    readonly Line line = new();

    /// <summary>What happens after the player has chosen two locksmith's pockets at 29 UT each.</summary>
    public static TheoryData<string, int, string> Cases => new()
    {
        { "nothing", 58, "All yours!" },
        { "he taps twice", 58, "All yours!" },
        { "the answer gets lost", 58, "All yours!" },
        { "the connection dies", 58, "Connection lost" },
        { "the order gets lost", 0, "Connection lost" },
        { "the connection was dead before", 0, "Connection lost" },
        { "somebody takes the last but one", 0, "Sold out. Somebody was quicker." },
        { "the sale ends", 0, "This offer is gone." },
        { "the shop closes", 0, "We are sweeping the stairs. The gate opens again soon." },
    };

    [Theory]
    [MemberData(nameof(Cases))]
    public void Whoever_pays_gets_it_once_and_everybody_is_told(string trouble, int paid, string told)
    {
        using var stage = Open(line);
        Choose(stage, "Locksmith’s pocket");
        stage.Screen.Tap("Plus");
        stage.Step(2);
        Assert.True(stage.Screen.Shows("58.00"));
        Happen(trouble, stage);
        stage.Screen.Tap("Buy ×2");
        if (trouble == "he taps twice")
            stage.Screen.Tap("Buy ×2");
        if (trouble == "the answer gets lost")
        {
            stage.PlayUntil(() => line.Asked.Contains(Purchase));
            line.Mend();
        }
        stage.PlayUntil(() => stage.Screen.Shows(told), seconds: 120);
        stage.Play(1);

        Assert.Equal(500 - paid, stage.Saved<int>("balance", "user_point"));
        Assert.Equal(paid / 29 * 5, stage.Saved<int>("total(num)", "user_item WHERE item_id = 1"));
    }

    [Fact]
    public void Who_waits_before_a_closed_shop_gets_in_when_it_opens()
    {
        using var stage = OpenClosed();
        Assert.False(stage.Screen.Shows("Welcome parcel"));
        stage.Write(db => db.Execute("DELETE FROM maintenance"));
        stage.Screen.Tap("Try again");
        stage.PlayUntil(() => stage.Screen.Shows("Welcome parcel"));
    }

    [Fact]
    public void Another_shelf_begins_at_its_top()
    {
        using var stage = Open();
        var list = stage.Screen.Top.All().OfType<ScrollView>().First();
        list.Offset = 400;
        stage.Screen.Tap(Localizer.GetString("SHOP_ITEMS"));
        stage.Play(1);
        Assert.Equal(0, list.Offset);
    }

    [Fact]
    public void Who_loses_the_connection_reads_so_once_and_begins_anew()
    {
        using var stage = Open(line);
        line.Answer("", 0);
        stage.Screen.Tap(Localizer.GetString("SHOP_ITEMS"));
        stage.PlayUntil(() => stage.Screen.Windows.Count > 0);
        stage.Play(5);
        Assert.Single(stage.Screen.Windows);
        stage.Screen.Tap("OK");
        stage.PlayUntil(() => stage.Next == SceneLoader.FirstScene);
    }

    [Fact]
    public void A_notice_is_read_when_it_is_opened_and_a_parcel_opens_no_second_window()
    {
        using var stage = Open();
        Assert.Equal(0, stage.Saved<int>("count(*)", "user_notification"));
        stage.Act(() => stage.Screen.Content!.All().OfType<ShopPickupUI>().First().OnClick!());
        stage.Play(1);
        Assert.Equal(1, stage.Saved<int>("count(*)", "user_notification"));
        Assert.True(stage.Screen.Shows("To Recruits")); // it tells of them
        stage.Screen.Tap("Close");
        stage.Play(1);

        Choose(stage, "Reunion parcel");
        Assert.Null(stage.Screen.Windows[0].All().Single(node => node.Name == "Contents").OnClick);
    }

    [Fact]
    public void What_can_be_paid_no_more_stays_in_its_place()
    {
        using var stage = Open(ut: 19);
        int Place() => stage.Screen.Content!.All().OfType<MerchandiseUI>()
            .Where(card => card is { IsVisible: true, Parent.IsVisible: true }).ToList()
            .FindIndex(card => card.All().OfType<Label>().Any(label => label.Text == "Recruit List"));
        var place = Place();
        Choose(stage, "Recruit List");
        var offer = stage.Screen.Windows[0].All().OfType<ShopItemDetailUI>().Single();
        stage.Screen.HasMotion = true;
        stage.Screen.Tap("Buy");
        // Its window goes as it was: a grey button would look as if something had gone wrong.
        for (; offer.Screen is not null; stage.Step())
            Assert.DoesNotContain(
                offer.All().OfType<Label>(), label => label.Text == Localizer.GetString("SHOP_ADVICE_UT"));
        stage.PlayUntil(() => stage.Saved<int>("balance", "user_point") == 1);
        stage.Play(1);
        Assert.True(place >= 0);
        Assert.Equal(place, Place());
    }

    [Fact]
    public void Who_comes_again_finds_what_is_handy_where_it_was()
    {
        var shelf = new ShopTabInfoRunner.Shelf([], [])
        {
            Helps =
            [
                .. new[] { "1", "3", "5", "7", "9" }.Select(price => new ShopTabInfoRunner.MerchandiseData(
                    new() { Id = uint.Parse(price), Price = price, ShopFtType = "ut", Quantity = -1 }, [])),
            ],
        };
        uint[] Visit(int ut, uint[] before) =>
            [.. shelf.ArrangeFor(new(ut, 0), ([], 0), before).Goods.Select(ware => ware.Product.Id)];
        Assert.Equal([9, 7, 5, 3], Visit(9, []));
        Assert.Equal([1, 7, 5, 3], Visit(8, [9, 7, 5, 3]));
        Assert.Equal([1, 7, 5, 3], Visit(9, [1, 7, 5, 3]));
        Assert.Equal([1, 3], Visit(4, [1, 7, 5, 3]));
    }

    /// <summary>Other keys only make him wonder what they are for.</summary>
    [Theory]
    [InlineData(1, 401, "")]
    [InlineData(3, 401, "Trap Key")]
    [InlineData(1, 3, "Welcome Key")]
    public void A_newcomer_finds_a_key_when_he_has_its_chest_or_comes_for_it(uint box, uint wanted, string keys)
    {
        using var stage = Open();
        Preferences.SetInt("EVENTS_MET", 1);
        stage.Write(db => db.Execute(
            "DELETE FROM user_item_box; INSERT INTO user_item_box (user_id, item_box_id) VALUES (1, @box)",
            new { box }));
        stage.Send(new InGameInventoryItemRunner.RequestGetItemBoxMessage());
        stage.Play(1);
        LeadTo(stage, wanted);
        Assert.True(stage.Screen.Shows("Recruit List"));
        Assert.Equal(keys, string.Join(", ", stage.Screen.Texts().Where(text => text.EndsWith(" Key"))));
    }

    /// <summary>From the hall as from the market, and where he looks around himself nothing is left of it.</summary>
    [Fact]
    public void Who_lacks_a_key_is_led_to_it()
    {
        using var stage = Open();
        stage.Screen.Tap(Localizer.GetString("SHOP_TAB_MARKET"));
        stage.Play(1);
        LeadTo(stage, item: 1);
        Assert.NotNull(stage.Screen.FindFree("Gold Key"));
        LeadTo(stage, item: 508);
        Assert.NotNull(stage.Screen.FindFree("Blank Skill Shard"));

        stage.Screen.Tap(Localizer.GetString("SHOP_TAB_MARKET"));
        stage.Play(1);
        stage.Screen.Tap(Localizer.GetString("SHOP_TAB_SHOP"));
        stage.Play(1);
        Assert.True(stage.Screen.Shows("Welcome parcel"));
    }

    static void Choose(HallStage stage, string offer)
    {
        var shelves = stage.Screen.Content!.All().OfType<ScrollView>().Single(list => list.All().Any(
            node => node is MerchandiseUI));
        while (stage.Screen.FindFree(offer) is null)
            stage.Act(() => shelves.Glide(400, 0.01f));
        stage.Screen.Tap(offer);
        stage.PlayUntil(() => stage.Screen.Windows.Count > 0);
        stage.Step(3);
    }

    void Happen(string trouble, HallStage stage)
    {
        switch (trouble)
        {
            case "the answer gets lost" or "the connection dies": line.Answer(Purchase, Line.Unheard); break;
            case "the order gets lost": line.Answer(Purchase, 0); break;
            case "the connection was dead before": line.Answer("maintenances/not_expired", 0); break;
            case "somebody takes the last but one":
                stage.Write(db => db.Execute("INSERT INTO shop_product_sale VALUES (6, '2026-12-15T00:00:00Z', 9)"));
                break;
            case "the sale ends": stage.Frames.Step((float)TimeSpan.FromDays(5).TotalSeconds); break;
            case "the shop closes": Close(stage); break;
        }
    }
}
