using Dapper;
using Loomwork;
using OSTREL.Api;
using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.Shared;

namespace Tests;

/// <summary>What a player does between two visits to the gate.</summary>
public sealed class RunTests : IDisposable
{
    readonly ServerStage stage = new();
    readonly UserDungeonData start;

    public RunTests()
    {
        stage.SignIn();
        start = stage.Ask<DungeonEnterResponse>(() => ApiList.DungeonEnter(1, default)).UserDungeon;
    }

    uint Run => start.Id;

    [Fact]
    public void A_new_party_has_one_fighter_and_grows_by_gold()
    {
        var first = Assert.Single(Slots());
        Assert.True(first.Enable);
        Assert.NotNull(first.UserDungeonAdventurer?.UserAdventurerData?.Adventurer);
        Assert.Equal("0105", stage.Refused(() => ApiList.UnlockParty(Run, Command.None, default)));

        Write("UPDATE user_dungeon SET gold = '100'");
        var party = stage.Ask<UnlockPartyResponse>(
            () => ApiList.UnlockParty(Run, Command.None, default)).UserDungeonPartySlots;
        Assert.Equal([1, 2], party.Select(slot => slot.SlotId));
        Assert.Equal(2, party.Select(slot => slot.UserDungeonAdventurer!.UserAdventurerId).Distinct().Count());
    }

    [Fact]
    public void Nobody_stands_in_two_places_after_a_swap_or_a_saved_line_up()
    {
        Write("UPDATE user_dungeon SET gold = '1e9'");
        for (var slot = 2; slot <= 3; slot++)
            stage.Ask<UnlockPartyResponse>(() => ApiList.UnlockParty(Run, Command.None, default));
        var ids = Ids();
        stage.Ask<PartyPresetSaveResponse>(() => ApiList.PartyPresetSave(1, Run, default));

        stage.Ask<UpdatePartyResponse>(() => ApiList.UpdateParty(
            Run, new() { UserDungeonPartySlots = [new() { PartySlotId = 1, UserAdventurerId = ids[2] }] }, default));
        Assert.Equal([ids[2], ids[1], ids[0]], Ids());

        stage.Ask<PartyPresetLoadResponse>(() => ApiList.PartyPresetLoad(1, Run, default));
        Assert.Equal(ids, Ids());
        Assert.Equal("9005", stage.Refused(() => ApiList.UpdateParty(
            Run, new() { UserDungeonPartySlots = [new() { PartySlotId = 1, UserAdventurerId = 999 }] }, default)));
    }

    /// <summary>Both strike as hard, but only the first one helps everybody from the tenth level of his slot on.</summary>
    [Fact]
    public void Auto_finds_the_places_in_which_skills_help()
    {
        Write("UPDATE user_dungeon SET gold = '100'");
        stage.Ask<UnlockPartyResponse>(() => ApiList.UnlockParty(Run, Command.None, default));
        Write("UPDATE user_dungeon_party_slot SET level = '10' WHERE party_slot_id = 1");
        var best = Ids();
        stage.Ask<UpdatePartyResponse>(() => ApiList.UpdateParty(
            Run, new() { UserDungeonPartySlots = [new() { PartySlotId = 1, UserAdventurerId = best[1] }] }, default));
        Assert.Equal([best[1], best[0]], Ids());

        stage.Ask<GetPartySlotResponse>(() => ApiList.AutoPartySlot(Run, default));
        Assert.Equal(best, Ids());
    }

    [Fact]
    public void Whoever_stays_away_finds_gold_once()
    {
        Write("UPDATE user_dungeon_party_slot SET level = '80'");
        stage.Frames.Step(60);
        Assert.Equal(0, Claim().InactiveTime);

        stage.Frames.Step(8 * 3600);
        var found = Claim();
        Assert.Equal(8 * 3600 + 60, found.InactiveTime);
        Assert.Equal(30, found.InactiveRoomSkippedAmount);
        var run = Assert.Single(stage.Ask<GetUserDungeonResponse>(() => ApiList.GetUserDungeon(default)).UserDungeons);
        Assert.Equal((31, found.InactiveGoldDrop), (run.CurrentRoom, run.Gold));
        Assert.Equal(0, Claim().InactiveTime);
    }

    [Fact]
    public void A_return_to_town_pays_what_was_promised_and_starts_over()
    {
        Assert.Equal("9006", stage.Refused(() => ApiList.PlayerPrestige(Run, default, Command.None)));
        Write(
            """
            UPDATE user_dungeon SET gold = '1e12', player_level = '80', current_floor = 2, current_room = 30,
                deepest_reach_floor = 2, deepest_reach_room = 30;
            UPDATE user_dungeon_party_slot SET level = '90'
            """);
        var promised = stage.Ask<GetPrestigeGiveApResponse>(
            () => ApiList.GetPrestigeGiveAp(Run, default)).PrestigeGiveAp;

        var run = stage.Ask<PlayerPrestigeResponse>(
            () => ApiList.PlayerPrestige(Run, default, Command.None)).UserDungeon;

        Assert.Equal((promised, "1", 0, 1), (run.Ap, run.PlayerLevel, run.Mp, run.PrestigeNum));
        Assert.Equal((2, 30), (run.DeepestPrestigeFloor, run.DeepestPrestigeRoom));
        Assert.InRange(run.CurrentRoom, 30, 49); // half the way down
        Assert.True(LargeNumber.Parse(run.Gold) > 0);
        Assert.Equal([("1", true)], Slots().Select(slot => (slot.Level, slot.Enable)));
    }

    [Fact]
    public void A_relic_is_paid_for_once_and_never_above_its_top()
    {
        Write("UPDATE user_dungeon SET ap = '100'");
        var relic = stage.Ask<GetLegacyItemDiscoverResponse>(
            () => ApiList.GetDiscoverLegacyItem(Run, 1, default)).UserLegacyItem;
        LegacyItemLevelUpMultipleResponse LevelUp() => stage.Ask<LegacyItemLevelUpMultipleResponse>(
            () => ApiList.PlayerLegacyLevelUp(Run, relic.Id, relic.Level + 1, default));

        var bought = LevelUp();
        Assert.Equal(bought.CurrentAp, LevelUp().CurrentAp); // asked for again, it is there already
        Assert.True(LargeNumber.Parse(bought.CurrentAp) < 99);
        Assert.Equal("9006", stage.Refused(() => ApiList.PlayerLegacyLevelUp(Run, relic.Id, 20_000, default)));
        Write("UPDATE user_dungeon SET ap = '0'");
        Assert.Equal("0105", stage.Refused(() => ApiList.PlayerLegacyLevelUp(Run, relic.Id, relic.Level + 2, default)));
        Assert.Equal("0102", stage.Refused(() => ApiList.PlayerLegacyDisassembly(Run, relic.Id, 0, default)));
    }

    [Fact]
    public void Skill_points_open_cells_in_their_order_and_come_back()
    {
        Write("UPDATE user_dungeon SET skill_point = 100; INSERT INTO user_point VALUES (1, 'ut', '50')");
        var board = MasterContentOf<SkillBoardData>("skillboards");
        var first = board.First(cell => cell is { Row: 1, GroupId: 1 });
        var locked = board.First(cell => cell.ConditionPrevColumnLevel > 0 && cell.GroupId == 1);
        var price = MasterContentOf<SkillBoardLevelsData>("skillboard_levels")
            .First(level => level.SkillBoardId == first.Id && level.SkillLevel == 1).CostSkillPoint;
        Task<ApiResult> LevelUp(uint cell, int cost) =>
            ApiList.LevelUpSkillBoard(Run, cost, [new() { SkillBoardId = cell, Level = 1 }], default);

        Assert.Equal("9006", stage.Refused(() => LevelUp(locked.Id, price)));
        Assert.Equal("9006", stage.Refused(() => LevelUp(first.Id, price - 1)));
        Assert.Equal(1, Assert.Single(
            stage.Ask<LevelUpSkillBoardResponse>(() => LevelUp(first.Id, price)).UserDungeonSkillBoards).Level);
        Assert.Equal(
            price, stage.Ask<ResetSkillBoardResponse>(() => ApiList.ResetSkillBoard(Run, default)).AddSkillPoint);
    }

    [Fact]
    public void A_mimic_that_came_is_opened_once()
    {
        Assert.Equal("0106", stage.Refused(() => Open(1)));
        MimicDrawResponse drawn;
        var draws = 0;
        do
            drawn = stage.Ask<MimicDrawResponse>(() => ApiList.MimicDraw(Run, default));
        while (drawn.SelectedMimic is null && ++draws < 100);
        Assert.Single(stage.Ask<MimicOpenResponse>(() => Open(drawn.SelectedMimic!.Id)).GivenResources);
        stage.Game.Get<WebRequest>().RemoveAPILockRequest();
        Assert.Equal("0106", stage.Refused(() => Open(drawn.SelectedMimic!.Id)));

        Task<ApiResult> Open(uint mimic) => ApiList.MimicOpen(Run, mimic, 1, [], false, default, false);
    }

    [Fact]
    public void A_limited_dungeon_can_be_restored_and_then_begun_anew()
    {
        var run = stage.Ask<DungeonEnterResponse>(() => ApiList.DungeonEnter(2, default)).UserDungeon;
        Assert.Equal("0102", stage.Refused(() => ApiList.RestorePrestigeNum(run.Id, default)));
        Assert.Equal("9006", stage.Refused(() => ApiList.ResetPrestige(run.Id, default)));
        Write(
            """
            UPDATE user_dungeon SET recovered_prestige_num = 0, gold = '5', current_floor = 3;
            INSERT INTO user_point VALUES (1, 'ut', '50')
            """);
        Assert.Equal(1, stage.Ask<RestorePrestigeNumResponse>(
            () => ApiList.RestorePrestigeNum(run.Id, default)).UserDungeon.RecoveredPrestigeNum);

        Write("UPDATE user_dungeon SET recovered_prestige_num = 0");
        stage.Ask<ResetPrestigeResponse>(() => ApiList.ResetPrestige(run.Id, default));
        var anew = stage.Ask<DungeonEnterResponse>(() => ApiList.DungeonEnter(2, default)).UserDungeon;
        Assert.Equal((run.Id, "0", 1, run.RecoveredPrestigeNum), (
            anew.Id, anew.Gold, anew.CurrentFloor, anew.RecoveredPrestigeNum));
    }

    [Fact]
    public void A_drink_fills_the_magic_up_and_is_gone()
    {
        Write(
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
        var waiting = stage.Ask<GetPresentBoxesResponse>(() => ApiList.GetPresentBoxes(default)).UserPresentBoxesDatas;
        Assert.NotEmpty(waiting);
        stage.Ask<OpenPresentBoxResponse>(() => ApiList.OpenPresentBox(waiting[0].Id, default, Command.None));
        Assert.Equal("0106", stage.Refused(() => ApiList.OpenPresentBox(waiting[0].Id, default, Command.None)));
        stage.Ask<OpenPresentBoxResponse>(() => ApiList.OpenAllPresentBox(default));
        Assert.Equal("0106", stage.Refused(() => ApiList.OpenAllPresentBox(default)));
        Assert.NotEmpty(stage.Ask<GetUserItemResponse>(() => ApiList.GetUserItems(default)).UserItems);
    }

    public void Dispose() => stage.Dispose();

    static T[] MasterContentOf<T>(string table) => Json.ReadContent<T[]>($"master/{table}.json");

    IdleRewardReceiveResponse Claim() =>
        stage.Ask<IdleRewardReceiveResponse>(() => ApiList.IdleRewardReceive(Run, default));

    UserDungeonPartySlotData[] Slots() =>
        stage.Ask<GetPartySlotResponse>(() => ApiList.GetPartySlots(Run, default)).UserDungeonPartySlots;

    uint[] Ids() => [.. Slots().Select(slot => slot.UserDungeonAdventurer!.UserAdventurerId)];

    /// <summary>Puts the saved game where a player would need hours to get.</summary>
    void Write(string sql)
    {
        using var work = stage.Database.Begin(isWriting: true).Result;
        work.Db.Execute(sql);
        work.Commit();
    }
}
