using OSTREL.Database;
using OSTREL.InGame;
using OSTREL.Server;

namespace Tests;

/// <summary>Boxes at the real server: every way to open them, and what is in them.</summary>
public sealed class ItemBoxTests : IDisposable
{
    const int Wooden = 1, Gilded = 2, Suspicious = 3, Clockwork = 4, Lucky = 5, GoldKey = 1, TrapKey = 2;

    readonly ServerStage server = new(typeof(EventChest));
    readonly uint run;

    public ItemBoxTests()
    {
        server.SignIn();
        run = server.Enter().Id;
        MasterContent.Load();
    }

    public void Dispose() => server.Dispose();

    [Fact]
    public void A_hundred_thousand_boxes_hold_what_the_window_says()
    {
        const int Draws = 100_000;
        var dice = new Random(7);
        foreach (var box in MasterData.ItemBoxData)
            foreach (var luck in (int[])(box.GetLotTypeFromString() == ItemBoxData.LotType.Luck ? [0, 20, 60] : [0]))
            {
                var (prizes, drawn) = (BoxLottery.PrizesOf(box, luck), ItemBoxes.Draw(box, Draws, luck, dice));
                Assert.Equal(prizes.Length, drawn.Count);
                Assert.All(prizes, prize => Assert.Equal(
                    prize.Percent, 100 * drawn[(prize.RewardType, prize.RewardId)] / prize.Num / Draws, 0.6));
            }
    }

    [Fact]
    public void Ten_boxes_at_once_give_what_the_reply_says_and_are_gone()
    {
        Give(Wooden, 12);
        var reply = OpenMany(Wooden, 10);

        Assert.Equal(2, Owned(Wooden));
        foreach (var given in reply.GivenResources
            .Where(given => given.GetRewardType == GivenResourceData.RewardType.Item))
            Assert.Equal(given.NumToInit(), server.Saved<int>($"SELECT num FROM user_item WHERE id = {given.Id}"));
        Assert.Contains(
            reply.GivenResources, given => given.Type == "max_progress_gold" && given.User_Dungeon_Id == run);
        Assert.False(reply.MaxLimitWarning);
    }

    /// <summary>Also beside those who have left.</summary>
    [Fact]
    public void Everybody_who_joins_has_a_name_of_his_own()
    {
        const int List = 301;
        Give(List, 80); // of four peoples with some two hundred names each
        var names = new HashSet<string>();
        while (Owned(List) > 0)
        {
            OpenMany(List, 10);
            names.UnionWith(server.Saved<string>("SELECT group_concat(name) FROM user_adventurer").Split(','));
            server.Write("DELETE FROM user_adventurer WHERE id % 2 = 0");
        }
        Assert.Equal(81, names.Count); // with the first of all
    }

    [Fact]
    public void A_key_opens_one_box_and_no_key_opens_none()
    {
        Give(Gilded, 2);
        server.Write($"INSERT INTO user_item (user_id, item_id, num) VALUES (1, {GoldKey}, 1)");
        server.Refused(() => ApiList.ItemBoxOpenMultiple(run, Gilded, 1, useKey: false, default));
        server.Refused(() => ApiList.ItemBoxOpenMultiple(run, Gilded, 2, useKey: true, default));
        Assert.Equal((2, 1), (Owned(Gilded), Keys));

        OpenMany(Gilded, 1, useKey: true);
        Assert.Equal((1, 0), (Owned(Gilded), Keys));
    }

    [Fact]
    public void A_clockwork_box_opens_for_patience_or_for_the_price_of_the_rest()
    {
        Give(Clockwork, 2);
        server.Write("INSERT OR REPLACE INTO user_point VALUES (1, 'ut', '20')");
        server.Refused(() => ApiList.ItemBoxOpenMultiple(run, Clockwork, 1, useKey: false, default));
        var box = server.Ask<ItemBoxStartOpenMultipleResponse>(
            () => ApiList.ItemBoxStartOpenMultiple(Clockwork, 1, default)).UserItemBoxs.Single();
        server.Refused(() => ApiList.ItemBoxOpenMultiple(run, Clockwork, 1, useKey: false, default));
        server.Refused(() => ApiList.ItemBoxOpenByUT(run, box.Id, utCost: 1, default));

        server.Ask<ItemBoxOpenResponse>(() => ApiList.ItemBoxOpenByUT(run, box.Id, utCost: 4, default));
        Assert.Equal(1, Owned(Clockwork));
        // Some of the prizes are UT too.
        var ut = server.Saved<string>("SELECT balance FROM user_point WHERE asset = 'ut'");
        Assert.True(ut.Split('.')[0] is "16" or "22");

        server.Ask<ItemBoxStartOpenMultipleResponse>(() => ApiList.ItemBoxStartOpenMultiple(Clockwork, 1, default));
        server.Write("UPDATE user_item_box SET openable_at = '2026-12-24T10:00:00Z'");
        OpenMany(Clockwork, 1);
        Assert.Equal(0, Owned(Clockwork));
    }

    [Fact]
    public void A_trap_hits_whoever_does_not_name_it()
    {
        Give(Suspicious, 40);
        server.Write("UPDATE user_dungeon SET gold = '100'");
        server.LightLamp(run);
        server.Write("UPDATE user_dungeon_party_slot SET enable = party_slot_id = 1"); // nobody at the gate is hit
        var (hit, disarmed) = (0, 0);
        foreach (var box in server.Ask<GetItemBoxResponse>(() => ApiList.GetItemBox(default)).UserItemBoxes)
        {
            server.Write("UPDATE user_dungeon_adventurer SET current_adventurer_status_id = NULL");
            var real = TrapData.TypeToString(box.Id % 2 == 0 ? TrapData.TrapType.Poison : TrapData.TrapType.Rainbow);
            server.Write($"UPDATE user_item_box SET real_trap = '{real}', checked_trap = '{real}' WHERE id = {box.Id}");
            var reply = server.Ask<ItemBoxOpenResponse>(
                () => ApiList.ItemBoxOpen(run, box.Id, "trap_poisonneedle", useKey: false, default));
            Assert.Equal(real, reply.Trap_Type);
            if (reply.EffectedUserDungeonAdventurers is [var victim])
                hit += victim.AdventurerStatusId == server.Saved<uint>(
                    $"SELECT current_adventurer_status_id FROM user_dungeon_adventurer WHERE id = {victim.Id}") ? 1 : 0;
            else
                disarmed++;
        }
        Assert.Equal((20, 20), (hit, disarmed));
    }

    [Fact]
    public void A_look_at_a_box_keeps_its_secret_and_its_answer()
    {
        Give(Suspicious, 1);
        var box = server.Ask<GetItemBoxResponse>(() => ApiList.GetItemBox(default)).UserItemBoxes.Single();
        string Look() => server.Ask<ItemBoxCheckTrapResponse>(
            () => ApiList.ItemBoxCheckTrap(run, box.Id, default)).UserItemBox.Checked_Trap;
        var seen = Look();
        Assert.NotEqual("", seen);
        for (var time = 0; time < 9; time++) // twice the same could be chance
            Assert.Equal(seen, Look());
        // With the key the trap does not matter.
        server.Refused(() => ApiList.ItemBoxOpenMultiple(run, Suspicious, 1, useKey: false, default));
        server.Write($"INSERT INTO user_item (user_id, item_id, num) VALUES (1, {TrapKey}, 1)");
        var reply = server.Ask<ItemBoxOpenResponse>(
            () => ApiList.ItemBoxOpen(run, box.Id, null, useKey: true, default));
        Assert.Empty(reply.EffectedUserDungeonAdventurers);
    }

    /// <summary>A trap that is recognized, or else a sign which no more than two traps have in common.</summary>
    [Fact]
    public void A_look_at_a_box_never_lies()
    {
        Give(Suspicious, 99);
        foreach (var box in server.Ask<GetItemBoxResponse>(() => ApiList.GetItemBox(default)).UserItemBoxes)
            server.Ask<ItemBoxCheckTrapResponse>(() => ApiList.ItemBoxCheckTrap(run, box.Id, default));
        Assert.Equal(0, server.Saved<int>(
            "SELECT count(*) FROM user_item_box WHERE confirmed_trap NOT IN ('', real_trap)"));
        Assert.Equal(2, server.Saved<int>(
            """
            SELECT max(traps) FROM (SELECT count(DISTINCT real_trap) AS traps FROM user_item_box
                WHERE confirmed_trap = '' GROUP BY checked_trap)
            """));
    }

    [Fact]
    public void What_does_not_fit_is_told_and_waits_as_a_present()
    {
        server.Write("DELETE FROM user_present_box");
        Give(Lucky, 5);
        server.Write(
            "INSERT INTO user_item (user_id, item_id, num) SELECT 1, value, 9999 FROM json_each('[505, 601]')");
        var reply = OpenMany(Lucky, 5);
        Assert.True(reply.MaxLimitWarning);
        Assert.DoesNotContain(reply.GivenResources, given => given.GetRewardType == GivenResourceData.RewardType.Item);
        Assert.Equal(0, Owned(Lucky));

        // With room again it can be taken out.
        server.Refused(() => ApiList.OpenAllPresentBox(default));
        server.Write("UPDATE user_item SET num = 0");
        var waited = server.Ask<OpenPresentBoxResponse>(() => ApiList.OpenAllPresentBox(default)).GivenResourceDatas;
        Assert.NotEmpty(waited);
        Assert.All(waited, given => Assert.Equal(
            given.NumToInit(), server.Saved<int>($"SELECT num FROM user_item WHERE id = {given.Id}")));
    }

    [Fact]
    public void A_stone_with_nothing_to_carry_away_stays_closed()
    {
        Give(501, 1);
        server.Write("INSERT INTO user_item (user_id, item_id, num) SELECT 1, value, 9999 FROM "
            + "json_each('[101, 201, 301, 302, 401, 501, 502, 503, 504, 505, 506, 507, 508, 601, 603, 606]')");
        Assert.Equal("0701", server.Refused(() => ApiList.ItemBoxOpenMultiple(run, 501, 1, useKey: false, default)));
        Assert.Equal(1, Owned(501));
    }

    /// <summary>Or a saved chest would take the fight out of the way back.</summary>
    [Fact]
    public void Gold_of_chests_counts_where_the_party_stands()
    {
        string Gold(int floor, int deepest)
        {
            server.Write($$"""
                UPDATE user_dungeon SET gold = '0', current_floor = {{floor}}, deepest_reach_floor = {{deepest}};
                INSERT INTO user_present_box (user_id, rewards, title, content, start_at, end_at)
                    VALUES (1, '[{"reward_type":"max_progress_gold","reward_id":0,"reward_num":"1"}]', '{}', '{}',
                        '2026-12-24T09:00:00Z', '2027-01-01T00:00:00Z')
                """);
            server.Ask<OpenPresentBoxResponse>(() => ApiList.OpenAllPresentBox(default));
            return server.Saved<string>("SELECT gold FROM user_dungeon");
        }
        var near = Gold(floor: 1, deepest: 1);
        Assert.True(double.Parse(near) >= 100, "A newcomer's first chest is no joy.");
        Assert.Equal(near, Gold(floor: 1, deepest: 9));
        Assert.NotEqual(near, Gold(floor: 2, deepest: 9));
    }

    [Fact]
    public void An_event_s_chest_holds_relic_points_for_its_dungeon_as_many_as_a_return_from_there()
    {
        const int Homesick = 6;
        server.Enter(2);
        foreach (var floor in (int[])[1, 3])
        {
            server.Write($"UPDATE user_dungeon SET ap = '0', deepest_reach_floor = {floor}, deepest_reach_room = 32");
            Give(Homesick, 80); // one of five holds some
            while (server.Saved<string>("SELECT ap FROM user_dungeon WHERE dungeon_id = 2") == "0")
                OpenMany(Homesick, 1);
            Assert.Equal("0", server.Saved<string>("SELECT ap FROM user_dungeon WHERE dungeon_id = 1"));
            var (found, home) = (
                server.Saved<double>("SELECT ap FROM user_dungeon WHERE dungeon_id = 2"),
                (double)PrestigeInfoData.GetCalculate(Runs.RoomOf(floor, 32)));
            Assert.True(found >= Math.Max(home, 10), $"{found} instead of {home} on floor {floor}");
        }
    }

    [Fact]
    public void Gold_and_relic_points_of_one_chest_both_reach_its_dungeon()
    {
        server.Enter(2);
        server.Write("UPDATE user_dungeon SET gold = '0', ap = '0'");
        server.Ask(() => ApiList.AddUT(run, default));
        Assert.Equal("1 1", server.Saved<string>(
            "SELECT concat_ws(' ', gold > 0, ap > 0) FROM user_dungeon WHERE dungeon_id = 2"));
    }

    [Fact]
    public void An_event_s_chest_counts_before_the_first_look_at_its_new_season()
    {
        server.Enter(2);
        server.Frames.Step(28 * 24 * 3600);
        Give(6, 80);
        while (server.Saved<string>("SELECT max(ap) FROM user_dungeon") == "0")
            OpenMany(6, 1);
        Assert.NotEqual("0", server.Enter(2).Ap);
    }

    [Theory]
    [InlineData(9999, 1)]
    [InlineData(0, 10_000)] // the first of their kind
    public void Presents_that_do_not_fit_wait_for_room(int owned, int more)
    {
        server.Write(
            $$"""
            INSERT INTO user_item (user_id, item_id, num) SELECT 1, 401, {{owned}} WHERE {{owned}};
            UPDATE user_present_box SET rewards = json_array(json(
                '{"reward_id":401,"reward_num":"{{more}}","reward_icon":"Item_401","reward_type":"item"}'))
            WHERE id = 1;
            """);
        var before = server.Saved<int>("SELECT count(*) FROM user_present_box");
        server.Ask<OpenPresentBoxResponse>(() => ApiList.OpenAllPresentBox(default));
        Assert.Equal((before - 1, 1), (
            server.Saved<int>("SELECT count(received_at) FROM user_present_box"),
            server.Saved<int>("SELECT count(*) FROM user_present_box WHERE received_at IS NULL")));
        Assert.Equal("0701", server.Refused(() => ApiList.OpenAllPresentBox(default)));
    }

    ItemBoxOpenResponse OpenMany(uint kind, int count, bool useKey = false) => server.Ask<ItemBoxOpenResponse>(
        () => ApiList.ItemBoxOpenMultiple(run, kind, count, useKey, default));

    void Give(int kind, int count)
    {
        for (; count > 0; count--)
            server.Write($"INSERT INTO user_item_box (user_id, item_box_id) VALUES (1, {kind})");
    }

    int Keys => server.Saved<int>($"SELECT num FROM user_item WHERE item_id = {GoldKey}");

    int Owned(int kind) => server.Saved<int>(
        $"SELECT count(*) FROM user_item_box WHERE item_box_id = {kind} AND NOT opened");

    /// <summary>Opens a chest that holds both and belongs to an event, as none in the tables does yet.</summary>
    sealed class EventChest(ItemBoxes boxes) : IEndpoints
    {
        const int Both = 8;

        public void Map(Routes routes) => routes.Map(ApiTable.AddUT, call =>
        {
            var kind = MasterData.ItemBoxData.GetData(Both) with { DungeonId = 2 };
            boxes.Open(call, kind, 1, Runs.FindMain(call));
            return new EmptyResponse();
        });
    }
}
