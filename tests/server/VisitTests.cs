using Loomwork;
using OSTREL.Database;
using OSTREL.InGame;
using OSTREL.Server;

namespace Tests;

/// <summary>What waits for those who come back, whatever their clock says.</summary>
public sealed class VisitTests : IDisposable
{
    readonly ServerStage stage = new();
    readonly string guest;
    readonly uint run;

    public VisitTests()
    {
        guest = stage.SignIn().Data.UserHash;
        run = stage.Enter().Id;
    }

    public void Dispose() => stage.Dispose();

    [Fact]
    public void Presents_are_opened_once()
    {
        var waiting = stage.Presents();
        Assert.NotEmpty(waiting);
        stage.Write(
            """
            UPDATE user_dungeon SET gold = '5';
            INSERT INTO user_present_box (user_id, rewards, title, content, start_at, end_at)
                SELECT 1, '[{"reward_type":"gold","reward_num":"500"},
                    {"reward_type":"item","reward_id":1,"reward_num":"1"}]', '{}', '{}', end, end
                FROM (SELECT '2026-12-24T09:00:00Z' AS end UNION SELECT '2026-12-24T11:00:00Z') -- one is too late
            """);
        stage.Ask<OpenPresentBoxResponse>(() => ApiList.OpenPresentBox(waiting[0].Id, default, Command.None));
        Assert.Equal("0106", stage.Refused(() => ApiList.OpenPresentBox(waiting[0].Id, default, Command.None)));
        stage.Frames.Step(600);
        var opened = stage.Ask(() => ApiList.OpenAllPresentBox(default));
        Assert.NotEqual("0", opened.ResponseHeader!["maximum_user_item_box_id"]); // tells the game of new chests
        Assert.Equal("0106", stage.Refused(() => ApiList.OpenAllPresentBox(default)));
        Assert.Equal("505", Assert.Single(stage.Runs()).Gold);
        Assert.Equal(600, stage.Ask<IdleRewardReceiveResponse>(
            () => ApiList.IdleRewardReceive(run, default)).InactiveTime); // who opens presents is still away
        Assert.NotEmpty(stage.Ask<GetUserItemResponse>(() => ApiList.GetUserItems(default)).UserItems);
    }

    [Fact]
    public void Every_day_brings_one_present()
    {
        var before = stage.Presents().Length;
        foreach (var (hours, brought) in new[] { (0, 0), (24, 1), (2, 1), (24, 2) })
        {
            stage.Frames.Step(hours * 3600);
            stage.Ask<EmptyResponse>(() => ApiList.DailyLogin(default));
            Assert.Equal(before + brought, stage.Presents().Length);
        }
    }

    /// <summary>In the middle and at the end of a month events change, and with them the tables.</summary>
    [Fact]
    public void Whoever_plays_at_that_moment_plays_on_with_the_new_events()
    {
        stage.Game.Set<MasterDataSync>(new PromptSync(new(Path.Combine(stage.Folder, "tables"))));
        GameStatus.ReceiveGameStatusRquest(stage.Ask<GameStatusResponse>(() => ApiList.GameStatus(default, true)));
        stage.Frames.Step(8 * 24 * 3600);
        stage.Ask<GetUserItemResponse>(() => ApiList.GetUserItems(default));
        Assert.Contains(MasterData.EventDatas.GetAll(), row => row.EndTime is { Year: 2027, Month: 1, Day: 15 });
        stage.Ask<EmptyResponse>(() => ApiList.DailyLogin(default));
    }

    /// <summary>Accounts stay signed in for weeks.</summary>
    [Fact]
    public void Whoever_comes_without_signing_in_is_visiting_too()
    {
        var before = stage.Presents().Length;
        stage.Frames.Step(24 * 3600);
        for (var time = 0; time < 2; time++)
            stage.Enter();
        Assert.Equal(before + 1, stage.Presents().Length);
    }

    [Fact]
    public void A_clock_that_was_ahead_keeps_nobody_waiting()
    {
        stage.Write(
            """
            UPDATE user SET last_visit = '2030-01-01T00:00:00Z';
            UPDATE user_adventurer SET mining_power = 10, last_updated_mining_power_at = '2030-01-01T00:00:00Z',
                joined_at = '2030-01-01T00:00:00Z', adventurer = json_set(adventurer, '$.rarity', 'rare');
            INSERT INTO user_item_box (user_id, item_box_id, openable_at) VALUES (1, 4, '2030-01-01T02:00:00Z');
            INSERT INTO market_product (
                    user_id, product_type, product_id, rarity, traits, mastery, power, introductions,
                    price, first_quantity, quantity, opened_at, ends_at, pull, visits, due_at, change)
                VALUES (1, 'items', 1, 'None', 0, 0, 0, 0, '1', 9, 1, '2030-01-01T00:00:00Z', '2030-01-08T00:00:00Z',
                    36, 8, '2030-01-02T00:00:00Z', 999999)
            """);
        var before = stage.Presents().Length;
        stage.SignIn(guest);
        Assert.Equal(before + 1, stage.Presents().Length);
        Assert.Equal("2026-12-24 2026-12-31 2026-12-25", stage.Saved<string>(
            """
            SELECT date(openable_at) || ' ' || date(ends_at) || ' ' || date(due_at)
            FROM user_item_box, market_product WHERE openable_at <> ''
            """));
        stage.Frames.Step(30 * 3600);
        var friend = Assert.Single(stage.Guild());
        Assert.True(friend.LastUpdatedMiningPowerAt < new DateTime(2027, 1, 1));
        Assert.False(friend.HasJustCome);
        stage.Ask<BCGGetPointsResponse>(() => ApiList.BCGGetPoint(default));
        Assert.Equal("0.95", stage.Saved<string>("SELECT balance FROM user_point WHERE asset = 'ut'")); // others buy on
    }

    /// <summary>Two systems on one computer may disagree by some hours, until the network tells the time.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Nor_does_one_that_was_ahead_by_hours(bool isSetWhileHePlays)
    {
        const int hours = 6 * 3600;
        stage.Frames.Step(hours);
        stage.Write(
            """
            INSERT INTO user_item_box (user_id, item_box_id) VALUES (1, 4);
            UPDATE user_adventurer SET last_updated_mining_power_at = '2026-12-24T16:00:00Z';
            UPDATE user_dungeon_adventurer
            SET current_adventurer_status_id = 1, current_adventurer_status_enable_at = '2026-12-24T16:00:00Z'
            """);
        stage.Ask<ItemBoxStartOpenMultipleResponse>(() => ApiList.ItemBoxStartOpenMultiple(4, 1, default));
        var before = stage.Presents().Length;

        stage.Frames.Step(-hours);
        if (isSetWhileHePlays)
            stage.Ask<UpdateUserResponse>(() => ApiList.UpdateUserName("Olga", default));
        stage.SignIn(guest);
        Assert.Equal("10 10 13", stage.Saved<string>(
            """
            SELECT group_concat(strftime('%H', moment), ' ') FROM (
                SELECT last_updated_mining_power_at AS moment FROM user_adventurer
                UNION ALL SELECT current_adventurer_status_enable_at FROM user_dungeon_adventurer
                UNION ALL SELECT openable_at FROM user_item_box WHERE openable_at <> '')
            """));
        Assert.Equal(before, stage.Presents().Length); // it is still the same day
    }

    /// <summary>A new column for a moment belongs to those that are put right, or here.</summary>
    [Fact]
    public void Only_these_moments_may_stay_ahead()
    {
        string[] known =
        [
            // Whoever reads them thinks of a wrong clock, or their waits are shortened.
            "code.sent_at", "market_product.due_at", "market_product.opened_at", "market_trade.created_at",
            "user_dungeon.created_at", "user_dungeon.mimic_came_at", "user_dungeon.mimic_drawn_at",
            "user_item_box.openable_at",
            // They name a season.
            "shop_product_sale.sell_start_at", "user_event_mission_group.began_at",
            // Nothing depends on them.
            "event_ranking_result.created_at", "ledger_transfer.created_at", "user_present_box.received_at",
            "user_privacy_policy.created_at", "user_shop_allow_list_element.created_at", "user_term.created_at",
        ];
        var moments = stage.Saved<string>(
            """
            SELECT group_concat(owner.name || '.' || field.name, ' ')
            FROM sqlite_schema AS owner, pragma_table_info(owner.name) AS field
            WHERE owner.type = 'table' AND field.name LIKE '%~_at' ESCAPE '~'
                AND field.name NOT IN ('start_at', 'end_at', 'ends_at', 'expires_at', 'updated_at')
            """).Split();
        Assert.Equal(
            known.Order(), moments.Except(WrongClock.Moments.Select(row => $"{row.Table}.{row.Column}")).Order());
    }

    [Fact]
    public void Who_is_rare_comes_with_a_token_of_his_own()
    {
        const string rare = """{"reward_type":"adventurer","reward_id":2,"reward_num":"1"}""";
        stage.Write(
            $$"""
            INSERT INTO user_present_box (user_id, rewards, title, content, start_at, end_at)
                VALUES (1, '[{{rare}},{{rare}}]', '{}', '{}', '2026-12-24T09:00:00Z',
                    '2027-01-01T00:00:00Z')
            """);
        stage.Ask(() => ApiList.OpenAllPresentBox(default));
        Assert.Equal(
            [0u, 1u, 2u],
            stage.Guild().Select(adventurer => adventurer.Adventurer!).Select(born => born.IsNft ? born.TokenId : 0));
    }
}
