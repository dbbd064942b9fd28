using Loomwork;
using OSTREL.Database;
using OSTREL.InGame;

namespace Tests;

/// <summary>What a player does between two visits to the gate.</summary>
public sealed class RunTests : IDisposable
{
    readonly ServerStage stage = new();
    readonly UserDungeonData start;
    readonly string guest;

    public RunTests()
    {
        guest = stage.SignIn().Data.UserHash;
        start = stage.Enter();
    }

    uint Run => start.Id;

    [Fact]
    public void A_new_party_has_one_fighter_and_grows_by_gold()
    {
        var first = Assert.Single(Slots());
        Assert.True(first.Enable);
        Assert.NotNull(first.UserDungeonAdventurer?.UserAdventurerData?.Adventurer);
        Assert.Equal("0105", stage.Refused(() => ApiList.UnlockParty(Run, Command.None, default)));

        stage.Write("UPDATE user_dungeon SET gold = '100'");
        var party = LightLamp().UserDungeonPartySlots;
        Assert.Equal([1, 2], party.Select(slot => slot.SlotId));
        Assert.Equal(2, party.Select(slot => slot.UserDungeonAdventurer!.UserAdventurerId).Distinct().Count());
        Assert.Equal("50", stage.Enter().Gold);
    }

    [Fact]
    public void The_seventh_lamp_opens_the_hearth_and_brings_its_first_urn_with_the_key()
    {
        stage.Write("UPDATE user_dungeon SET gold = '1e30'");
        for (var lamp = 2; lamp <= 9; lamp++)
        {
            LightLamp();
            Assert.Equal((lamp, lamp < 7 ? 0 : 2), (Slots().Length, stage.Saved<int>(
                """
                SELECT (SELECT count(*) FROM user_item_box WHERE item_box_id = 401)
                    + (SELECT count(*) FROM user_item WHERE item_id = 3 AND num = 1)
                """)));
        }
    }

    [Fact]
    public void Nobody_stands_in_two_places_after_a_swap_or_a_saved_line_up()
    {
        stage.Write("UPDATE user_dungeon SET gold = '1e9'");
        for (var slot = 2; slot <= 3; slot++)
            LightLamp();
        var ids = Ids();
        stage.Ask<PartyPresetSaveResponse>(() => ApiList.PartyPresetSave(1, Run, default));

        Place(ids[2], slot: 1);
        Assert.Equal([ids[2], ids[1], ids[0]], Ids());

        stage.Ask<PartyPresetLoadResponse>(() => ApiList.PartyPresetLoad(1, Run, default));
        Assert.Equal(ids, Ids());
        stage.Write(
            $"""
            UPDATE user_party_preset SET user_party_preset_slots =
                replace(user_party_preset_slots, 'adventurer_id":{ids[1]}', 'adventurer_id":{ids[0]}')
            """);
        Assert.Equal("9006", stage.Refused(() => ApiList.PartyPresetLoad(1, Run, default)));
        Assert.Equal("9005", stage.Refused(() => Placing(999, slot: 1)));
    }

    /// <summary>Who waits for the second slot has joined elsewhere, and stands in the first one here.</summary>
    [Fact]
    public void Nobody_joins_a_party_twice()
    {
        var elsewhere = stage.Enter(2).Id;
        stage.Write("UPDATE user_dungeon SET gold = '1e9'");
        var friend = stage.Ask<UnlockPartyResponse>(() => ApiList.UnlockParty(elsewhere, Command.None, default))
            .UserDungeonPartySlots[1].UserDungeonAdventurer!.UserAdventurerId;
        Place(friend, slot: 1);

        LightLamp();
        Assert.Equal(2, Ids().Distinct().Count());
    }

    /// <summary>Both strike as hard, but only the first helps everybody from the tenth level of his slot on.</summary>
    [Fact]
    public void Auto_finds_the_places_in_which_skills_help()
    {
        stage.Write("UPDATE user_dungeon SET gold = '100'");
        LightLamp();
        stage.Write("UPDATE user_adventurer SET joined_at = NULL"); // whoever has just come stays where he is
        stage.Write("UPDATE user_dungeon_party_slot SET level = CASE party_slot_id WHEN 1 THEN '10' ELSE '9' END");
        var best = Ids();
        Place(best[1], slot: 1);
        Assert.Equal([best[1], best[0]], Ids());

        Auto();
        Assert.Equal(best, Ids());

        // Two others, a little weaker and no help to anybody, take only one of his places.
        stage.Write(
            """
            INSERT INTO user_adventurer (id, user_id, name, adventurer)
            SELECT 50 + value, 1, 'Stranger', json_set(adventurer, '$.dps', 14)
            FROM user_adventurer, json_each('[1, 2]') WHERE user_adventurer.id = @id
            """, new { id = best[1] });
        Place(51, slot: 1);
        Place(52, slot: 2);
        Auto();
        Assert.Equal(best[0], Ids()[0]);
    }

    [Fact]
    public void Auto_keeps_whoever_brings_ut()
    {
        var earner = Ids()[0];
        stage.Write(
            """
            UPDATE user_adventurer
            SET alchemical_power = 500, adventurer = json_set(adventurer, '$.rarity', 'rare', '$.dps', 100),
                joined_at = NULL
            WHERE id = @earner;
            INSERT INTO user_adventurer (id, user_id, name, adventurer)
            SELECT 51, 1, 'Stranger', json_set(adventurer, '$.rarity', 'common', '$.dps', 150)
            FROM user_adventurer WHERE id = @earner
            """, new { earner });
        Auto();
        Assert.Equal(earner, Ids()[0]);

        // He brings none any more.
        stage.Write("UPDATE user_adventurer SET alchemical_power = 0");
        Auto();
        Assert.Equal(51u, Ids()[0]);
    }

    [Fact]
    public void Auto_wakes_nobody_and_waits_for_whoever_brings_ut()
    {
        stage.Write("UPDATE user_dungeon SET gold = '100'");
        LightLamp();
        var ids = Ids();
        stage.Write(
            """
            INSERT INTO user_adventurer (id, user_id, name, adventurer)
            SELECT 50 + value, 1, 'Stranger', json_set(adventurer, '$.dps', CASE value WHEN 1 THEN 1 ELSE 900 END)
            FROM user_adventurer, json_each('[1, 2]') WHERE user_adventurer.id = @earner;
            INSERT INTO user_dungeon_adventurer (user_dungeon_id, user_adventurer_id) VALUES (@Run, 52);
            UPDATE user_adventurer SET alchemical_power = 500, adventurer = json_set(adventurer, '$.rarity', 'rare')
            WHERE id = @earner;
            UPDATE user_dungeon_adventurer SET current_adventurer_status_id = 1,
                current_adventurer_status_enable_at = '2027-12-24T10:00:00Z'
            WHERE user_adventurer_id IN (@earner, 52)
            """, new { earner = ids[1], Run });
        Auto();
        Assert.Equal(ids.Order(), Ids().Order());
    }

    [Fact]
    public void Whoever_stays_away_finds_gold_once()
    {
        stage.Write(
            """
            UPDATE user_dungeon_party_slot SET level = '250';
            UPDATE user_dungeon SET appear_teleporter_in_current_room = 1;
            UPDATE user_dungeon_adventurer SET current_adventurer_status_id = 1, -- for a minute
                current_adventurer_status_enable_at = '2026-12-24T10:00:00Z';
            INSERT INTO user_dungeon_skillboard (user_dungeon_id, skillboard_id, level) VALUES (1, 16, 1);
            INSERT INTO user_dungeon_active_skill (user_dungeon_id, active_skill_id, level) VALUES (1, 1, 1)
            """);
        stage.Frames.Step(60);
        Assert.Equal(0, Claim().InactiveTime);

        stage.Frames.Step(8 * 3600);
        var found = Claim();
        Assert.Equal(8 * 3600 + 60, found.InactiveTime);
        Assert.Equal(30 + 30, found.InactiveRoomSkippedAmount); // half of them thanks to the skill board
        var run = Assert.Single(Saved());
        Assert.Equal((2, 12, found.InactiveGoldDrop), (run.CurrentFloor, run.CurrentRoom, run.Gold));
        Assert.Equal(Rules.MpPerSkill, run.Mp); // there is no room for more
        Assert.False(run.AppearTeleporterInCurrentRoom); // it stands where the party was
        Assert.Equal(0, Claim().InactiveTime);

        stage.Write("UPDATE user_dungeon SET current_floor = 1, current_room = 1, mp = 5");
        stage.Frames.Step(180);
        Assert.InRange(Claim().InactiveRoomSkippedAmount, 5, 25); // as far as one comes in three minutes
        Assert.Equal(5 + 3 * 10, Assert.Single(Saved()).Mp);

        stage.Write("UPDATE user_dungeon_party_slot SET level = '1'"); // too weak for where it stands
        stage.Frames.Step(3600);
        Assert.Equal(0, Claim().InactiveTime);
    }

    [Fact]
    public void Whoever_was_out_for_a_moment_finds_at_the_door_what_his_party_did()
    {
        stage.Write("UPDATE user_dungeon_party_slot SET level = '200'");
        Assert.Equal((1, "0"), ComeBack(after: 5)); // a scene was loaded anew
        var (room, gold) = ComeBack(after: 110);
        Assert.Equal(7, room); // a great boss whom nobody has beaten yet waits for the player
        Assert.NotEqual("0", gold);
        Assert.Equal((room, gold), ComeBack(after: 0));
        Assert.Equal(0, Claim().InactiveTime);

        (int, string) ComeBack(float after)
        {
            stage.Frames.Step(after);
            var run = stage.Enter();
            return (run.CurrentRoom, run.Gold);
        }
    }

    [Fact]
    public void A_return_to_town_pays_what_was_promised_and_starts_over()
    {
        Assert.Equal("9006", stage.Refused(() => ApiList.PlayerPrestige(Run, default, Command.None)));
        stage.Write(
            """
            UPDATE user_dungeon SET gold = '1e12', player_level = '80', current_floor = 2, current_room = 30,
                deepest_reach_floor = 2, deepest_reach_room = 30;
            UPDATE user_dungeon_party_slot SET level = '90';
            INSERT INTO user_dungeon_legacy_item (user_dungeon_id, legacy_item_id, level) VALUES (1, 25, 99);
            UPDATE user_adventurer SET adventurer = json_set(adventurer, '$.ap_boost', 0.5)
            """);
        var promised = stage.Ask<GetPrestigeGiveApResponse>(
            () => ApiList.GetPrestigeGiveAp(Run, default)).PrestigeGiveAp;
        // Nobody pays for it that a boss has hurt his friends on the last few steps.
        stage.Write(
            """
            UPDATE user_dungeon_adventurer SET current_adventurer_status_id = 1,
                current_adventurer_status_enable_at = '2026-12-24T10:00:00Z'
            """);

        var run = stage.Ask<PlayerPrestigeResponse>(
            () => ApiList.PlayerPrestige(Run, default, Command.None)).UserDungeon;

        Assert.Equal((promised, "1", 0, 1), (run.Ap, run.PlayerLevel, run.Mp, run.PrestigeNum));
        Assert.Equal((2, 30), (run.DeepestPrestigeFloor, run.DeepestPrestigeRoom));
        // Some way above where it has turned back, which was room 79 of all.
        Assert.InRange((int)FloorInfoData.CalculateCurrentRoom(run.CurrentFloor, run.CurrentRoom), 40, 78);
        Assert.True(LargeNumber.Parse(run.Gold) > 0);
        Assert.Equal([("1", true, null)], Slots().Select(
            slot => (slot.Level, slot.Enable, slot.UserDungeonAdventurer!.StatusId)));
        Assert.Equal([run], Saved());

        // Not again without a fight.
        Assert.Equal("9006", stage.Refused(() => ApiList.PlayerPrestige(Run, default, Command.None)));
    }

    [Fact]
    public void Whoever_has_the_strength_earns_UT_for_rooms_that_no_return_has_counted()
    {
        stage.Write("UPDATE user_dungeon SET gold = '100'");
        LightLamp();
        stage.Write(
            """
            UPDATE user_adventurer SET adventurer = json_set(adventurer, '$.rarity', 'rare');
            UPDATE user_dungeon_party_slot SET enable = party_slot_id = 1
            """);

        double Return(int room, int strength)
        {
            stage.Write(
                $"""
                UPDATE user_adventurer SET alchemical_power = 40, mining_power = {strength};
                UPDATE user_dungeon SET current_floor = 2, current_room = {room}
                """);
            return double.Parse(stage.Ask<PlayerPrestigeResponse>(
                () => ApiList.PlayerPrestige(Run, default, Command.None)).AddUtToken);
        }

        var presents = Presents().Length;
        var paid = Return(room: 11, strength: 10); // just enough
        Assert.InRange(paid, 5.625 * 0.9, 5.625 * 1.1 + 0.01);
        Assert.Equal(
            [(0, 0), (40, 10)], // who has stayed at the gate keeps his
            Guild().Select(adventurer => (adventurer.AlchemicalPower, adventurer.LastUpdatedMiningPower)));
        foreach (var room in (int[])[11, 9, 11]) // nor after a shorter way
            Assert.Equal(0, Return(room, strength: 100));
        Assert.Equal(0, Return(room: 12, strength: 9)); // too tired
        Assert.Equal(0, Return(room: 9, strength: 100)); // not so deep
        Assert.Equal(0, Return(room: 12, strength: 100)); // and what was counted stays counted
        Assert.Equal(paid, double.Parse(Ut));
        Assert.Equal(presents + 1, Presents().Length); // for the first of them
    }

    [Fact]
    public void Teleporters_wait_where_the_party_has_been_before()
    {
        stage.Write(
            """
            UPDATE user_dungeon SET deepest_reach_room = 3;
            INSERT INTO user_dungeon_legacy_item (user_dungeon_id, legacy_item_id, level) VALUES (1, 29, 9999)
            """);
        Assert.Equal([true, true, false], Enumerable.Range(2, 3).Select(room =>
            stage.Ask<PlayerFloorAdvanceResponse>(() => ApiList.PlayerFloorAdvance(
                Run, new() { CurrentFloor = 1, CurrentRoom = room, CurrentEnemyNum = 1 }, default))
                .UserDungeon.AppearTeleporterInCurrentRoom));
    }

    [Fact]
    public void A_relic_is_paid_for_once_and_never_above_its_top()
    {
        stage.Write("UPDATE user_dungeon SET ap = '101'");
        UserLegacyItemData Discover() => stage.Ask<GetLegacyItemDiscoverResponse>(
            () => ApiList.GetDiscoverLegacyItem(Run, 1, default)).UserLegacyItem;
        Discover(); // for one point, and the next one for three
        var relic = Discover();
        LegacyItemLevelUpMultipleResponse LevelUp() => stage.Ask<LegacyItemLevelUpMultipleResponse>(
            () => ApiList.PlayerLegacyLevelUp(Run, relic.Id, relic.Level + 1, default));

        var bought = LevelUp();
        Assert.Equal(bought.CurrentAp, LevelUp().CurrentAp); // asked for again, it is there already
        Assert.True(LargeNumber.Parse(bought.CurrentAp) < 99);
        Assert.Equal("9006", stage.Refused(() => ApiList.PlayerLegacyLevelUp(Run, relic.Id, 20_000, default)));
        stage.Write("UPDATE user_dungeon SET ap = '0'");
        Assert.Equal("0105", stage.Refused(() => ApiList.PlayerLegacyLevelUp(Run, relic.Id, relic.Level + 2, default)));
        Assert.Equal("0102", stage.Refused(() => ApiList.PlayerLegacyDisassembly(Run, relic.Id, 0, default)));

        stage.Write("INSERT INTO user_point VALUES (1, 'ut', '50')");
        var back = stage.Ask<LegacyItemDisassemblyResponse>(
            () => ApiList.PlayerLegacyDisassembly(Run, relic.Id, 0, default)).EarnedAp;
        Assert.Equal(100, LargeNumber.Parse(bought.CurrentAp) + LargeNumber.Parse(back)); // all that it has cost

        var limited = MasterContentOf<LegacyData>("legacy_items").First(row => row.MaxLevel > 0);
        stage.Write(
            $"""
            UPDATE user_dungeon SET ap = '1e30';
            INSERT INTO user_dungeon_legacy_item VALUES (9, 1, {limited.Id}, {limited.MaxLevel})
            """);
        Assert.Equal("9006", stage.Refused(() => ApiList.PlayerLegacyLevelUp(Run, 9, limited.MaxLevel + 1, default)));
    }

    [Fact]
    public void Skill_points_open_cells_in_their_order_and_come_back()
    {
        stage.Write("INSERT INTO user_point VALUES (1, 'ut', '50')");
        var board = MasterContentOf<SkillBoardData>("skillboards");
        var first = board.First(cell => cell is { Row: 1, GroupId: 1 });
        var locked = board.First(cell => cell.ConditionPrevColumnLevel > 0 && cell.GroupId == 1);
        var price = MasterContentOf<SkillBoardLevelsData>("skillboard_levels")
            .First(level => level.SkillBoardId == first.Id && level.SkillLevel == 1).CostSkillPoint;
        Task<ApiResult> LevelUp(uint cell, int cost) =>
            ApiList.LevelUpSkillBoard(Run, cost, [new() { SkillBoardId = cell, Level = 1 }], default);

        Assert.Equal("9006", stage.Refused(() => LevelUp(first.Id, price))); // he has no points yet
        stage.Write("UPDATE user_dungeon SET skill_point = 100");
        Assert.Equal("9006", stage.Refused(() => LevelUp(locked.Id, price)));
        Assert.Equal("9006", stage.Refused(() => LevelUp(first.Id, price - 1)));
        Assert.Equal(1, Assert.Single(
            stage.Ask<LevelUpSkillBoardResponse>(() => LevelUp(first.Id, price)).UserDungeonSkillBoards).Level);
        Assert.Equal(
            price, stage.Ask<ResetSkillBoardResponse>(() => ApiList.ResetSkillBoard(Run, default)).AddSkillPoint);
        Assert.Equal("40", Ut);
    }

    [Fact]
    public void A_mimic_that_came_is_opened_once()
    {
        Assert.Equal("0106", stage.Refused(() => Open(1)));
        MimicDrawResponse Draw() => stage.Ask<MimicDrawResponse>(() => ApiList.MimicDraw(Run, default));
        var called = Enumerable.Range(0, 200).Count(_ => Draw().SelectedMimic is not null);
        Assert.InRange(called, 0, 2); // one in this room, and one as time goes by

        MimicDrawResponse drawn;
        var draws = 0;
        do
        {
            stage.Frames.Step(120);
            drawn = Draw();
        }
        while (drawn.SelectedMimic is null && ++draws < 100);
        Assert.Single(stage.Ask<MimicOpenResponse>(() => Open(drawn.SelectedMimic!.Id)).GivenResources);
        stage.Game.Get<WebRequest>().RemoveAPILockRequest();
        Assert.Equal("0106", stage.Refused(() => Open(drawn.SelectedMimic!.Id)));

        Task<ApiResult> Open(uint mimic) => ApiList.MimicOpen(Run, mimic, 1, [], false, default, false);
    }

    [Fact]
    public void Whoever_runs_through_the_rooms_does_not_meet_a_mimic_in_each()
    {
        stage.Write(
            $"INSERT INTO user_dungeon_legacy_item (user_dungeon_id, legacy_item_id, level) VALUES ({Run}, 28, 999)");
        foreach (var (room, seconds, comes) in new[] { (2, 0, true), (3, 60, false), (4, 60, true) })
        {
            stage.Frames.Step(seconds);
            stage.Write($"UPDATE user_dungeon SET current_room = {room}");
            Assert.Equal(
                comes, stage.Ask<MimicDrawResponse>(() => ApiList.MimicDraw(Run, default)).SelectedMimic is not null);
        }
    }

    [Fact]
    public void A_limited_dungeon_can_be_restored_and_then_begun_anew()
    {
        var run = stage.Enter(2);
        Assert.Equal("0102", stage.Refused(() => ApiList.RestorePrestigeNum(run.Id, default)));
        Assert.Equal("9006", stage.Refused(() => ApiList.ResetPrestige(run.Id, default)));
        stage.Write(
            """
            UPDATE user_dungeon SET recovered_prestige_num = 0, current_floor = 3;
            INSERT INTO user_point VALUES (1, 'ut', '100')
            """);
        Assert.Equal("9006", stage.Refused(() => ApiList.PlayerPrestige(run.Id, default, Command.None)));
        for (var time = 1; time <= 3; time++)
            Assert.Equal(time, stage.Ask<RestorePrestigeNumResponse>(
                () => ApiList.RestorePrestigeNum(run.Id, default)).UserDungeon.RecoveredPrestigeNum);
        Assert.Equal("9006", stage.Refused(() => ApiList.RestorePrestigeNum(run.Id, default)));
        Assert.Equal(2, stage.Ask<PlayerPrestigeResponse>(
            () => ApiList.PlayerPrestige(run.Id, default, Command.None)).UserDungeon.RecoveredPrestigeNum);

        stage.Write(
            $"""
            UPDATE user_dungeon SET recovered_prestige_num = 0;
            INSERT INTO user_dungeon_legacy_item (user_dungeon_id, legacy_item_id) VALUES ({run.Id}, 1)
            """);
        stage.Ask<ResetPrestigeResponse>(() => ApiList.ResetPrestige(run.Id, default));
        var anew = stage.Enter(2);
        Assert.Equal((run.Id, "0", 1, run.RecoveredPrestigeNum), (
            anew.Id, anew.Gold, anew.CurrentFloor, anew.RecoveredPrestigeNum));
        Assert.Empty(stage.Ask<GetUserLegacyItemResponse>(
            () => ApiList.GetUserLegacyItems(run.Id, default)).UserLegacyItems);
        stage.Ask<PlayerFloorAdvanceResponse>(() => ApiList.PlayerFloorAdvance(
            run.Id, new() { CurrentFloor = 1, CurrentRoom = 2, CurrentEnemyNum = 1 }, default));
        Assert.Single(Guild()); // the same adventurer waits at every gate
    }

    [Fact]
    public void The_first_party_comes_along_into_the_dungeon_of_an_event()
    {
        stage.Write("UPDATE user_dungeon SET gold = '1e99'");
        for (var slot = 2; slot <= 7; slot++)
            LightLamp();
        var lane = stage.Enter(2).Id;
        IEnumerable<(int, bool, uint)> Party(uint run) => stage.Ask<GetPartySlotResponse>(
            () => ApiList.GetPartySlots(run, default)).UserDungeonPartySlots.Select(slot =>
                (slot.SlotId, slot.Enable, slot.UserDungeonAdventurer!.UserAdventurerId));
        Assert.Equal(Party(Run).Take(6), Party(lane));
    }

    /// <summary>Nobody wants to walk for ten minutes until the first boss is worth a fight.</summary>
    [Theory]
    [InlineData(1, 1, 1)]
    [InlineData(6, 29, 50)]
    public void The_dungeon_of_an_event_begins_where_the_party_meets_its_match(int slots, int least, int most)
    {
        stage.Write("UPDATE user_dungeon SET gold = '1e99'");
        for (var slot = 2; slot <= slots; slot++)
            LightLamp();

        var lane = stage.Enter(2);
        Assert.InRange(Room(lane), least, most);
        Assert.Equal((lane.CurrentFloor, lane.CurrentRoom), (lane.DeepestReachFloor, lane.DeepestReachRoom));

        stage.Write($"UPDATE user_dungeon SET recovered_prestige_num = 0, current_floor = 9 WHERE id = {lane.Id}");
        stage.Ask<ResetPrestigeResponse>(() => ApiList.ResetPrestige(lane.Id, default));
        var anew = stage.Enter(2);
        Assert.Equal((Room(lane), lane.Gold), (Room(anew), anew.Gold));

        int Room(UserDungeonData run) => (int)FloorInfoData.CalculateCurrentRoom(run.CurrentFloor, run.CurrentRoom);
    }

    [Fact]
    public void A_drink_fills_the_magic_up_and_is_gone()
    {
        stage.Write(
            """
            INSERT INTO user_item (id, user_id, item_id, num) VALUES (9, 1, 401, 1);
            INSERT INTO user_dungeon_active_skill (user_dungeon_id, active_skill_id, level) VALUES (1, 1, 1)
            """);
        Assert.Equal(35, stage.Ask<MpRecoverResponseData>(() => ApiList.MpRecover(9, Run, default)).UserDungeon.Mp);
        stage.Game.Get<WebRequest>().RemoveAPILockRequest();
        Assert.Equal("0105", stage.Refused(() => ApiList.MpRecover(9, Run, default)));
    }

    [Fact]
    public void Presents_are_opened_once()
    {
        var waiting = Presents();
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
        Assert.Equal("505", Assert.Single(Saved()).Gold);
        Assert.Equal(600, Claim().InactiveTime); // who opens presents is still away
        Assert.NotEmpty(stage.Ask<GetUserItemResponse>(() => ApiList.GetUserItems(default)).UserItems);
    }

    [Fact]
    public void Every_day_brings_one_present()
    {
        var before = Presents().Length;
        foreach (var (hours, brought) in new[] { (0, 0), (24, 1), (2, 1), (24, 2) })
        {
            stage.Frames.Step(hours * 3600);
            stage.Ask<EmptyResponse>(() => ApiList.DailyLogin(default));
            Assert.Equal(before + brought, Presents().Length);
        }
    }

    /// <summary>Accounts stay signed in for weeks.</summary>
    [Fact]
    public void Whoever_comes_without_signing_in_is_visiting_too()
    {
        var before = Presents().Length;
        stage.Frames.Step(24 * 3600);
        for (var time = 0; time < 2; time++)
            stage.Enter();
        Assert.Equal(before + 1, Presents().Length);
    }

    [Fact]
    public void A_clock_that_was_ahead_keeps_nobody_waiting()
    {
        stage.Write(
            """
            UPDATE user SET last_visit = '2030-01-01T00:00:00Z';
            UPDATE user_adventurer SET mining_power = 10, last_updated_mining_power_at = '2030-01-01T00:00:00Z',
                adventurer = json_set(adventurer, '$.rarity', 'rare');
            INSERT INTO user_item_box (user_id, item_box_id, openable_at) VALUES (1, 4, '2030-01-01T02:00:00Z');
            INSERT INTO market_product (
                    user_id, product_type, product_id, rarity, traits, mastery, power, introductions,
                    price, first_quantity, quantity, opened_at, ends_at, pull, due_at, change)
                VALUES (1, 'item', 1, '', 0, 0, 0, 0, '1', 1, 1, '2030-01-01T00:00:00Z', '2030-01-08T00:00:00Z', 0,
                    '2030-01-02T00:00:00Z', 999999)
            """);
        var before = Presents().Length;
        stage.SignIn(guest);
        Assert.Equal(before + 1, Presents().Length);
        Assert.Equal("2026-12-24 2026-12-31 2026-12-25", stage.Saved<string>(
            """
            SELECT date(openable_at) || ' ' || date(ends_at) || ' ' || date(due_at)
            FROM user_item_box, market_product WHERE openable_at <> ''
            """));
        stage.Frames.Step(20 * 3600);
        Assert.True(Assert.Single(Guild()).LastUpdatedMiningPowerAt < new DateTime(2027, 1, 1));
    }

    [Fact]
    public void A_season_that_a_wrong_clock_has_begun_takes_nothing_from_the_last_one()
    {
        const int year = 365 * 24 * 3600;
        var run = stage.Enter(2).Id;
        stage.Write(
            $"""
            UPDATE user_dungeon SET gold = '77', current_floor = 3 WHERE id = {run};
            UPDATE user_dungeon_party_slot SET level = '9' WHERE user_dungeon_id = {run};
            INSERT INTO user_dungeon_legacy_item (user_dungeon_id, legacy_item_id, level) VALUES ({run}, 1, 5)
            """);
        Assert.Equal((3, "77", "9", 5), ComeBack(after: 1));
        Assert.Equal((1, "0", "1", 0), ComeBack(after: year));
        Assert.Equal((3, "77", "9", 5), ComeBack(after: -year));
        Assert.Equal((1, "0", "1", 0), ComeBack(after: year)); // when it has really come

        (int, string, string, int) ComeBack(float after)
        {
            stage.Frames.Step(after);
            stage.SignIn(guest);
            var found = stage.Enter(2);
            Assert.Equal(run, found.Id);
            return (
                found.CurrentFloor, found.Gold,
                stage.Saved<string>($"SELECT level FROM user_dungeon_party_slot WHERE user_dungeon_id = {run}"),
                stage.Saved<int>($"SELECT sum(level) FROM user_dungeon_legacy_item WHERE user_dungeon_id = {run}"));
        }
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
            Guild().Select(adventurer => adventurer.Adventurer!).Select(born => born.IsNft ? born.TokenId : 0));
    }

    public void Dispose() => stage.Dispose();

    UnlockPartyResponse LightLamp() =>
        stage.Ask<UnlockPartyResponse>(() => ApiList.UnlockParty(Run, Command.None, default));

    void Place(uint adventurer, int slot) => stage.Ask<UpdatePartyResponse>(() => Placing(adventurer, slot));

    Task<ApiResult> Placing(uint adventurer, int slot) => ApiList.UpdateParty(
        Run, new() { UserDungeonPartySlots = [new() { PartySlotId = slot, UserAdventurerId = adventurer }] }, default);

    void Auto() => stage.Ask<GetPartySlotResponse>(() => ApiList.AutoPartySlot(Run, default));

    static T[] MasterContentOf<T>(string table) => Json.ReadContent<T[]>($"master/{table}.json");

    IdleRewardReceiveResponse Claim() =>
        stage.Ask<IdleRewardReceiveResponse>(() => ApiList.IdleRewardReceive(Run, default));

    UserDungeonPartySlotData[] Slots() =>
        stage.Ask<GetPartySlotResponse>(() => ApiList.GetPartySlots(Run, default)).UserDungeonPartySlots;

    UserPresentBoxesData[] Presents() =>
        stage.Ask<GetPresentBoxesResponse>(() => ApiList.GetPresentBoxes(default)).UserPresentBoxesDatas;

    string Ut => stage.Ask<GetUserResponse>(() => ApiList.GetUser(default)).UserTokenData.UtToken;

    UserDungeonData[] Saved() =>
        stage.Ask<GetUserDungeonResponse>(() => ApiList.GetUserDungeon(default)).UserDungeons;

    UserAdventurerData[] Guild() => stage.Ask<UserAdventurerResponse>(
        () => ApiList.GetUserAdventurers(default, "", "", page: 1)).UserAdventurers;

    uint[] Ids() => [.. Slots().Select(slot => slot.UserDungeonAdventurer!.UserAdventurerId)];
}
