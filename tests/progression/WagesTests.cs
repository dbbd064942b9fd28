using Loomwork;
using OSTREL.Database;
using OSTREL.InGame;

namespace Tests;

/// <summary>What a return to town pays at the real server, and what is bought there for it.</summary>
public sealed class WagesTests : IDisposable
{
    readonly ServerStage stage = new();
    readonly uint run;

    public WagesTests()
    {
        stage.SignIn();
        run = stage.Enter().Id;
    }

    public void Dispose() => stage.Dispose();

    [Fact]
    public void A_return_to_town_pays_what_was_promised_and_starts_over()
    {
        Assert.Equal("9006", stage.Refused(() => ApiList.PlayerPrestige(run, default, Command.None)));
        stage.Write(
            """
            UPDATE user_dungeon SET gold = '1e12', player_level = '80', current_floor = 2, current_room = 30,
                deepest_reach_floor = 2, deepest_reach_room = 30;
            UPDATE user_dungeon_party_slot SET level = '90';
            INSERT INTO user_dungeon_legacy_item (user_dungeon_id, legacy_item_id, level) VALUES (1, 25, 99);
            UPDATE user_adventurer SET adventurer = json_set(adventurer, '$.ap_boost', 0.5,
                '$.user_adventurer_passive_skills',
                json('[{"adventurer_skill_id":21,"passive_skill_index":1,"base_effect_param":1e9}]'))
            """);
        var promised = stage.Ask<GetPrestigeGiveApResponse>(
            () => ApiList.GetPrestigeGiveAp(run, default)).PrestigeGiveAp;
        // Nobody pays for it that a boss has hurt his friends on the last few steps.
        stage.Write(
            """
            UPDATE user_dungeon_adventurer SET current_adventurer_status_id = 1,
                current_adventurer_status_enable_at = '2026-12-24T10:00:00Z'
            """);

        var home = stage.Ask<PlayerPrestigeResponse>(
            () => ApiList.PlayerPrestige(run, default, Command.None)).UserDungeon;

        Assert.Equal((promised, "1", 0, 1), (home.Ap, home.PlayerLevel, home.Mp, home.PrestigeNum));
        Assert.Equal((2, 30), (home.DeepestPrestigeFloor, home.DeepestPrestigeRoom));
        // Some way above where it has turned back, which was room 79 of all.
        Assert.InRange((int)FloorInfoData.CalculateCurrentRoom(home.CurrentFloor, home.CurrentRoom), 40, 78);
        Assert.True(LargeNumber.Parse(home.Gold) > 1e15); // a billion times what it is without his skill
        Assert.Equal([("1", true, null)], stage.Slots(run).Select(
            slot => (slot.Level, slot.Enable, slot.UserDungeonAdventurer!.StatusId)));
        Assert.Equal([home], stage.Runs());

        // Not again without a fight.
        Assert.Equal("9006", stage.Refused(() => ApiList.PlayerPrestige(run, default, Command.None)));
    }

    [Fact]
    public void Whoever_has_the_strength_earns_UT_for_rooms_that_no_return_has_counted()
    {
        stage.Write("UPDATE user_dungeon SET gold = '100'");
        stage.LightLamp(run);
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
                () => ApiList.PlayerPrestige(run, default, Command.None)).AddUtToken);
        }

        var presents = stage.Presents().Length;
        var paid = Return(room: 11, strength: 10); // just enough
        Assert.InRange(paid, 5.625 * 0.9, 5.625 * 1.1 + 0.01);
        Assert.Equal(
            [(0, 0), (40, 10)], // who has stayed at the gate keeps his
            stage.Guild().Select(adventurer => (adventurer.AlchemicalPower, adventurer.LastUpdatedMiningPower)));
        foreach (var room in (int[])[11, 9, 11]) // nor after a shorter way
            Assert.Equal(0, Return(room, strength: 100));
        Assert.Equal(0, Return(room: 12, strength: 9)); // too tired
        Assert.Equal(0, Return(room: 9, strength: 100)); // not so deep
        Assert.Equal(0, Return(room: 12, strength: 100)); // and what was counted stays counted
        Assert.Equal(paid, double.Parse(Ut));
        Assert.Equal(presents + 1, stage.Presents().Length); // for the first of them

        stage.Frames.Step(50 * 60);
        Return(room: 13, strength: 50);
        stage.Frames.Step(50 * 60);
        MasterContent.Load();
        Assert.Equal(41, stage.Guild()[0].MiningPower); // it has come back for an hour, whoever went home meanwhile
    }

    [Fact]
    public void A_relic_is_paid_for_once_and_never_above_its_top()
    {
        stage.Write("UPDATE user_dungeon SET ap = '101'");
        UserLegacyItemData Discover() => stage.Ask<GetLegacyItemDiscoverResponse>(
            () => ApiList.GetDiscoverLegacyItem(run, 1, default)).UserLegacyItem;
        Discover(); // for one point, and the next one for three
        var relic = Discover();
        LegacyItemLevelUpMultipleResponse LevelUp() => stage.Ask<LegacyItemLevelUpMultipleResponse>(
            () => ApiList.PlayerLegacyLevelUp(run, relic.Id, relic.Level + 1, default));

        var bought = LevelUp();
        Assert.Equal(bought.CurrentAp, LevelUp().CurrentAp); // asked for again, it is there already
        Assert.True(LargeNumber.Parse(bought.CurrentAp) < 99);
        Assert.Equal("9006", stage.Refused(() => ApiList.PlayerLegacyLevelUp(run, relic.Id, 20_000, default)));
        stage.Write("UPDATE user_dungeon SET ap = '0'");
        Assert.Equal("0105", stage.Refused(() => ApiList.PlayerLegacyLevelUp(run, relic.Id, relic.Level + 2, default)));
        Assert.Equal("0102", stage.Refused(() => ApiList.PlayerLegacyDisassembly(run, relic.Id, 0, default)));

        stage.Write("INSERT INTO user_point VALUES (1, 'ut', '50')");
        var back = stage.Ask<LegacyItemDisassemblyResponse>(
            () => ApiList.PlayerLegacyDisassembly(run, relic.Id, 0, default)).EarnedAp;
        Assert.Equal(100, LargeNumber.Parse(bought.CurrentAp) + LargeNumber.Parse(back)); // all that it has cost

        var limited = Content<LegacyData>("legacy_items").First(row => row.MaxLevel > 0);
        stage.Write(
            $"""
            UPDATE user_dungeon SET ap = '1e30';
            INSERT INTO user_dungeon_legacy_item VALUES (9, 1, {limited.Id}, {limited.MaxLevel})
            """);
        Assert.Equal("9006", stage.Refused(() => ApiList.PlayerLegacyLevelUp(run, 9, limited.MaxLevel + 1, default)));
    }

    [Fact]
    public void Skill_points_open_cells_in_their_order_and_come_back()
    {
        stage.Write("INSERT INTO user_point VALUES (1, 'ut', '50')");
        var board = Content<SkillBoardData>("skillboards");
        var first = board.First(cell => cell is { Row: 1, GroupId: 1 });
        var locked = board.First(cell => cell.ConditionPrevColumnLevel > 0 && cell.GroupId == 1);
        var price = Content<SkillBoardLevelsData>("skillboard_levels")
            .First(level => level.SkillBoardId == first.Id && level.SkillLevel == 1).CostSkillPoint;
        Task<ApiResult> LevelUp(uint cell, int cost) =>
            ApiList.LevelUpSkillBoard(run, cost, [new() { SkillBoardId = cell, Level = 1 }], default);

        Assert.Equal("9006", stage.Refused(() => LevelUp(first.Id, price))); // he has no points yet
        stage.Write("UPDATE user_dungeon SET skill_point = 100");
        Assert.Equal("9006", stage.Refused(() => LevelUp(locked.Id, price)));
        Assert.Equal("9006", stage.Refused(() => LevelUp(first.Id, price - 1)));
        Assert.Equal(1, Assert.Single(
            stage.Ask<LevelUpSkillBoardResponse>(() => LevelUp(first.Id, price)).UserDungeonSkillBoards).Level);
        Assert.Equal(
            price, stage.Ask<ResetSkillBoardResponse>(() => ApiList.ResetSkillBoard(run, default)).AddSkillPoint);
        Assert.Equal("40", Ut);
    }

    string Ut => stage.Ask<GetUserResponse>(() => ApiList.GetUser(default)).UserTokenData.UtToken;

    static T[] Content<T>(string table) => Json.ReadContent<T[]>($"master/{table}.json");
}
