using Dapper;
using Loomwork;
using OSTREL.Api;
using OSTREL.Database;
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
        var party = stage.Ask<UnlockPartyResponse>(() => ApiList.UnlockParty(Run, Command.None, default)).UserDungeonPartySlots;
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
        var promised = stage.Ask<GetPrestigeGiveApResponse>(() => ApiList.GetPrestigeGiveAp(Run, default)).PrestigeGiveAp;

        var run = stage.Ask<PlayerPrestigeResponse>(() => ApiList.PlayerPrestige(Run, default, Command.None)).UserDungeon;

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
        var relic = stage.Ask<GetLegacyItemDiscoverResponse>(() => ApiList.GetDiscoverLegacyItem(Run, 1, default)).UserLegacyItem;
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
