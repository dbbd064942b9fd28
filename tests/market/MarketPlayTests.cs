using Dapper;
using OSTREL.Cache;
using OSTREL.Database;
using OSTREL.InGame;
using OSTREL.Localization;
using OSTREL.Town;
using static Tests.MarketStage;

namespace Tests;

/// <summary>The market as a player uses it: he buys, sells, takes back, and finds everything as he left it.</summary>
public sealed class MarketPlayTests
{
    const string Purchase = "users/me/market_products/purchase";

    readonly Line line = new();

    [Theory]
    [InlineData("nothing", 1, "All yours!")]
    [InlineData("he taps twice", 1, "All yours!")]
    [InlineData("the answer gets lost", 1, "All yours!")]
    [InlineData("he has just enough", 1, "All yours!")]
    [InlineData("somebody is quicker", 0, "Sold out. Somebody was quicker.")]
    [InlineData("the market closes", 0, "We are sweeping the stairs. The gate opens again soon.")]
    public void Whoever_pays_gets_it_once(string trouble, int keys, string told)
    {
        using var stage = Open("SHOP_TAB_MARKET", "SHOP_ITEMS", line);
        Happen(trouble, stage);
        stage.Play(1);
        Assert.True(stage.Screen.Content!.All().OfType<PriceButton>().First().IsEnabled);
        stage.Screen.Tap("Gold Key");
        stage.Play(1);
        stage.Screen.Tap("Buy");
        if (trouble == "he taps twice")
            stage.Screen.Tap("Buy");
        if (trouble == "the answer gets lost")
        {
            stage.PlayUntil(() => line.Asked.Contains(Purchase));
            Assert.False(stage.Screen.Shows(told));
            line.Mend();
        }
        stage.PlayUntil(() => stage.Screen.Shows(told), seconds: 120);

        Assert.Equal(keys, stage.Saved<int>("total(num)", "user_item WHERE user_id = 1 AND item_id = 1"));
    }

    [Fact]
    public void Who_offers_something_finds_it_on_the_stall_and_can_take_it_back()
    {
        using var stage = Open("SHOP_TAB_MINE", "SHOP_ITEMS", line);
        Tap(stage, "MARKET_SELLITEM");
        stage.Screen.Tap("Trap Key");
        stage.Play(1);
        Type(stage, "UnitPrice", "1,234.567x");
        Type(stage, "Quantity", "99");
        string[] bill = ["1,234.56 ×12", "740.7360", "14,073.984"];
        Assert.Equal(bill, stage.Screen.Texts().Intersect(bill));
        Type(stage, "Quantity", "5");
        line.Answer("market_products", 400);
        Tap(stage, "MARKET_SELL_OK", "COMMON_Common_OK");
        line.Mend();
        Tap(stage, "MARKET_SELL_OK");
        stage.PlayUntil(() => stage.Screen.Shows("1,234.56"));
        Assert.Equal(7, stage.Saved<int>("num", "user_item WHERE item_id = 2"));
        Assert.Equal("2026-12-31", stage.Saved<string>("date(ends_at)", "market_product WHERE user_id = 1"));

        stage.Screen.Tap("Close");
        stage.Play(1);
        Look(stage, place: 0);
        Tap(stage, "MARKET_WITHDRAW");
        stage.PlayUntil(() => stage.Screen.Shows("All yours!"));
        Assert.True(stage.Screen.Shows("Trap Key ×5") && stage.Screen.Shows("You are not selling any items."));
        Assert.Equal(12, stage.Saved<int>("num", "user_item WHERE item_id = 2"));
        Assert.False(ShopNotificationRunner.GetMyPageNotification());
    }

    [Fact]
    public void An_adventurer_leaves_only_for_a_price_that_the_market_takes()
    {
        using var stage = Open("SHOP_TAB_MINE", "SHOP_ADVENTURERS");
        Tap(stage, "MARKET_SELLADVENTURER");
        stage.Screen.Tap("Rosalind");
        stage.Play(1);
        Type(stage, "UnitPrice", "0.00");
        stage.Screen.Tap("Find Rosalind a guild");
        stage.Play(1);
        Assert.True(stage.Screen.Shows("The lowest price is 0.01."));
        Tap(stage, "COMMON_Common_OK");
        Type(stage, "UnitPrice", "0.1");
        stage.Screen.Tap("Find Rosalind a guild");
        stage.Play(1);
        Assert.Equal(1, stage.Saved<int>("quantity", "market_product WHERE user_id = 1"));
        Assert.Equal(0, stage.Saved<int>("count(*)", "user_adventurer WHERE name = 'Rosalind'"));
        Assert.DoesNotContain(PlayerData.UserAdventurer.GetAll(), person => person.Name == "Rosalind");

        // A list lies over the stall, and nobody would see the news.
        Tap(stage, "MARKET_SELLADVENTURER");
        stage.Write(db => db.Execute("UPDATE market_product SET due_at = opened_at WHERE user_id = 1"));
        stage.Play(25);
        Assert.False(stage.Screen.Shows("Rosalind has a new guild!"));
        stage.Screen.Tap("Close");
        stage.PlayUntil(() => stage.Screen.Shows("Rosalind has a new guild!"), 15);
    }

    [Fact]
    public void Whoever_was_bought_comes_through_the_gate()
    {
        using var stage = Open("SHOP_TAB_MARKET", "SHOP_ADVENTURERS");
        Look(stage, place: 1);
        var offer = stage.Look<MarketTabInfoRunner.MerchandiseDetailState>().Offer;
        Tap(stage, "SHOP_Common_BUY");
        stage.PlayUntil(() => stage.Screen.Shows("GoOn"));
        Assert.NotNull(stage.Screen.FindFree(offer.MarketProductDetail!.MarketAdventurer!.Name));
        Assert.Equal(
            stage.Saved<string>("balance", "user_point WHERE asset = 'bt'"), $"{stage.Look<UserState>().MATIC}");
    }

    [Theory]
    [InlineData(true, 15)]
    [InlineData(false, 150)] // the fight goes first
    public void Wherever_the_player_is_he_hears_of_his_sales_once(bool isInTown, float seconds)
    {
        using SceneStage stage = isInTown ? Open("SHOP_TAB_MINE", "SHOP_ITEMS") : new RunStage().Start();
        Preferences.SetString(InGameContents.TOLD_SALE_TIME, "2027-12-25T09:00:00Z"); // the clock was a year ahead
        stage.Play(seconds);
        var now = "";
        stage.Act(() => now = GameTimer.ToISOFormat(GameTimer.Now));
        stage.Write(db => db.Execute(
            $"""
            INSERT INTO market_trade (market_product_id, seller_id, seller_user_hash, seller_name, buyer_user_hash,
                buyer_name, product_type, product_id, purchase_quantity, price, created_at, name)
            VALUES (1, 1, 'a', 'Anna', 'b', 'Berta', 'items', 1, 1, '2', '{now}', ''),
                (1, 1, 'a', 'Anna', 'c', 'Carla', 'items', 1, 2, '2', '{now}', ''),
                (1, 1, 'a', 'Anna', 'd', 'Dora', 'items', 1, 4, '2', '2027-12-25T08:00:00Z', ''),
                (2, 1, 'a', 'Anna', 'a', 'Anna', 'items', 2, 1, '9', '{now}', '')
            """));
        stage.Screen.HasMotion = true;
        stage.PlayUntil(() => stage.Screen.Shows("Gold Key ×3"), seconds);
        Assert.True(stage.Screen.Shows("+5.70"));
        Assert.StartsWith(now.TrimEnd('Z'), Preferences.GetString(InGameContents.TOLD_SALE_TIME));
    }

    /// <summary>A thing of his leads to its price, and the sign over his stall to what it tells of.</summary>
    [Fact]
    public void Who_comes_to_his_stall_finds_there_what_he_has_come_for()
    {
        using var stage = Open("SHOP_TAB_MARKET", "SHOP_ITEMS");
        stage.Send(new TownWays.LeadToMessage(TownPlace.StallFor(Ware.Of(MasterData.ItemBoxData.GetData(2)))));
        stage.PlayUntil(() => stage.Screen.Shows(Localizer.GetString("MARKET_SELL_OK")));
        Assert.True(stage.Screen.Shows("Gilded Strongbox"));
        stage.Screen.Tap("Close");
        stage.Play(1);
        Tap(stage, "SHOP_ADVENTURERS");
        Assert.Empty(stage.Screen.Windows); // he has seen its price, and is not asked again

        Preferences.SetString(InGameContents.READ_MYPAGE_TIME, "2026-12-01T00:00:00Z");
        stage.Write(db => db.Execute(
            """
            INSERT INTO market_trade (market_product_id, seller_id, seller_user_hash, seller_name, buyer_user_hash,
                buyer_name, product_type, product_id, purchase_quantity, price, created_at, name)
            VALUES (1, 1, 'a', 'Anna', 'b', 'Berta', 'items', 1, 1, '2', '2026-12-20T09:00:00Z', '')
            """));
        Tap(stage, "SHOP_TAB_MARKET", "SHOP_TAB_MINE");
        stage.Play(1);
        Assert.True(stage.Screen.Shows("Gold Key"));
    }

    [Fact]
    public void Wishes_survive_a_restart_and_hearts_a_sale()
    {
        var stage = Open("SHOP_TAB_MARKET", "SHOP_ITEMS");
        Tap(stage, "MARKET_FILTER", "ITEM_001_NAME", "ADVENTURER_LIST_APPLY");
        stage.Screen.Tap("Like");
        stage.Play(1);
        Assert.False(stage.Screen.Shows("Gold Key"));
        using var next = Open("SHOP_TAB_MARKET", "SHOP_ITEMS", killed: stage);
        Assert.False(next.Screen.Shows("Gold Key"));
        Tap(next, "MARKET_FAVOURITES");
        Assert.Single(next.Screen.Content!.All().OfType<MarketCardUI>(), card => card.IsVisible);
    }

    [Fact]
    public void The_list_grows_while_he_scrolls_and_waits_where_he_left_it()
    {
        using var stage = Open("SHOP_TAB_MARKET", "SHOP_ADVENTURERS");
        int Known() => stage.Look<MarketTabInfoRunner.State>().Offers!.Length;
        var list = stage.Screen.Content!.All().OfType<ScrollView>().First(view => !view.IsAcross);
        Assert.Equal(25, Known());
        foreach (var known in (int[])[50, 75])
        {
            stage.Act(() => list.Offset = 99999);
            stage.PlayUntil(() => Known() == known);
        }
        stage.Act(() => list.Offset = 6000);
        Look(stage, place: 4);
        var hearts = stage.Screen.Windows[^1].All().OfType<LikeButton>().Single().All().OfType<Label>().Single();
        var before = int.Parse(hearts.Text);
        stage.Screen.Tap("Like");
        stage.Play(1);
        Assert.Equal($"{before + 1}", hearts.Text);
        stage.Screen.PressKey(Key.Escape);
        stage.Play(1);
        Assert.Equal((6000, 75), (list.Offset, Known()));
    }

    [Theory]
    [InlineData("the server stumbles", true)]
    [InlineData("the market closes", false)]
    public void Who_scrolls_on_while_something_goes_wrong_can_do_so_later(string trouble, bool keepsList)
    {
        using var stage = Open("SHOP_TAB_MARKET", "SHOP_ADVENTURERS", line);
        ScrollView List() => stage.Screen.Content!.All().OfType<ScrollView>().First(view => !view.IsAcross);
        void ScrollDown()
        {
            stage.Act(() => List().Offset = 0);
            stage.Play(1);
            stage.Act(() => List().Offset = 99999);
            stage.Play(2);
        }

        Happen(trouble, stage);
        ScrollDown();
        Assert.Equal(keepsList, stage.Screen.Content!.All().OfType<MarketCardUI>().Any());
        Assert.Single(stage.Screen.Windows);
        line.Mend();
        stage.Write(db => db.Execute("DELETE FROM maintenance"));
        stage.Screen.Tap("OK");
        stage.Play(1);
        if (!keepsList)
            Tap(stage, "SHOP_TRY_AGAIN");
        ScrollDown();
        Assert.Equal(50, stage.Look<MarketTabInfoRunner.State>().Offers!.Length);
    }

    [Fact]
    public void Only_the_last_search_counts()
    {
        using var stage = Open("SHOP_TAB_MARKET", "SHOP_ADVENTURERS");
        var old = stage.Look<MarketTabInfoRunner.State>();
        Tap(stage, "SHOP_ITEMS");
        stage.Send(new MarketTabInfoRunner.LoadMerchandiseMessage(old.Request, Page: 1, old.Offers, IsClosed: false));
        stage.Step(3);
        Assert.DoesNotContain(
            stage.Look<MarketTabInfoRunner.State>().Offers!, offer => offer.MarketProductDetail is not null);
    }

    [Fact]
    public void What_is_sold_out_leaves_a_list_without_sold_offers()
    {
        using var stage = Open("SHOP_TAB_MARKET", "SHOP_ITEMS");
        stage.Write(db => db.Execute("UPDATE market_product SET quantity = 5, change = 2"));
        stage.Send(new MarketTabInfoRunner.OnWishesChangedMessage(true, default));
        stage.Play(1);
        stage.Screen.Tap("Gold Key");
        stage.Play(1);
        stage.Screen.Tap("Plus");
        stage.Step(2);
        Assert.True(stage.Screen.Shows("Buy ×2"));
        stage.Screen.Tap("All of them");
        stage.Step(2);
        stage.Screen.Tap("Buy ×5");
        stage.PlayUntil(() => stage.Screen.Shows("All yours!"));
        Assert.DoesNotContain(stage.Look<MarketTabInfoRunner.State>().Offers!, offer => offer.Quantity < 1);
        Assert.Equal(5, stage.Saved<int>("num", "user_item WHERE user_id = 1 AND item_id = 1"));
    }

    [Fact]
    public void The_last_minute_counts_down_and_what_is_over_cannot_be_bought()
    {
        using var stage = new HallStage(line);
        stage.Write(Stock);
        stage.Write(db => db.Execute(
            "UPDATE market_product SET ends_at = @end, due_at = @end", new { end = GameTimer.Now.AddSeconds(70) }));
        Enter(stage, "SHOP_TAB_MARKET", "SHOP_ITEMS");
        var card = stage.Screen.Content!.All().OfType<MarketCardUI>().First();
        for (var left = 50; left > 0; left -= 10)
            stage.PlayUntil(() => card.All().OfType<Label>().Any(label => label.Text == $"{left} s left"));
        stage.Play(15);
        Assert.False(card.All().OfType<PriceButton>().Single().IsEnabled);
    }

    [Fact]
    public void A_market_that_closes_takes_the_open_bag_along()
    {
        using var stage = Open("SHOP_TAB_MINE", "SHOP_ITEMS", line);
        Tap(stage, "MARKET_SELLITEM", "ITEM_002_NAME");
        Type(stage, "UnitPrice", "2");
        Happen("the market closes", stage);
        Tap(stage, "MARKET_SELL_OK", "COMMON_Common_OK");
        stage.Play(1);
        Assert.Empty(stage.Screen.Windows);
        Assert.Equal(12, stage.Saved<int>("num", "user_item WHERE item_id = 2"));
    }

    [Fact]
    public void A_guest_becomes_somebody_with_a_name_where_he_learns_that_he_needs_one()
    {
        using var stage = OpenAsGuest();
        var code = "";
        stage.Mailbox.Delivered += letter => code = letter.Code;
        Assert.False(stage.Screen.Shows(Localizer.GetString("SHOP_TAB_MINE")));
        Tap(stage, "MARKET_GUEST_REGISTER");
        stage.Send(new OptionUIRunner.OnSendCodeButtonMessage("gerda@example.com"));
        stage.PlayUntil(() => code != "");
        stage.Send(new OptionUIRunner.OnAccountMigrationMessage(
            "gerda@example.com", "open-sesame", "open-sesame", code));
        stage.PlayUntil(() => stage.Next is not null);
        Assert.Equal(SceneLoader.FirstScene, stage.Next);
        Assert.Equal("gerda@example.com", stage.Saved<string>("email", "user"));

        // The title leads back to where he was, and what his relics do still counts there.
        Assert.NotNull(CacheManager.GetOnce<Rules>(CacheKey.Rules));
        var place = CacheManager.GetOnce<TownPlace>(CacheKey.TownPlace)!;
        using var town = new HallStage();
        CacheManager.Set(CacheKey.TownPlace, place);
        town.Start().PlayUntil(() => town.Screen.Shows("Hide sold"));
        Assert.Null(CacheManager.Get<TownPlace>(CacheKey.TownPlace)); // the next time he begins in the hall
    }

    void Happen(string trouble, HallStage stage)
    {
        switch (trouble)
        {
            case "he has just enough":
                stage.Write(db => db.Execute("UPDATE user_point SET balance = '1.5'"));
                stage.Send(new InGameRunner.GetBCGPointMessage(OSTREL.DEBUG.ChangeUtType.None));
                break;
            case "the answer gets lost": line.Answer(Purchase, Line.Unheard); break;
            case "somebody is quicker":
                stage.Write(db => db.Execute("UPDATE market_product SET quantity = 0, change = 2"));
                break;
            case "the server stumbles":
                line.Answer("market_products", 500, """{"error_code":"9000","message":"No.","error":"Fault"}""");
                break;
            case "the market closes":
                stage.Write(db => db.Execute(
                    """
                    INSERT INTO maintenance (market_part_maintenance, start_at, end_at)
                    VALUES (1, '2026-12-24T00:00:00Z', '2026-12-25T00:00:00Z')
                    """));
                break;
        }
    }
}
