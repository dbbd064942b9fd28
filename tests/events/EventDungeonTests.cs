using Loomwork;
using OSTREL.Database;
using OSTREL.InGame;

namespace Tests;

/// <summary>The run beside the main one, which lasts as long as its event.</summary>
public sealed class EventDungeonTests : IDisposable
{
    readonly ServerStage stage = new();
    readonly string guest;
    readonly uint main;

    public EventDungeonTests()
    {
        guest = stage.SignIn().Data.UserHash;
        main = stage.Enter().Id;
    }

    public void Dispose() => stage.Dispose();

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
        Assert.Single(stage.Guild()); // the same adventurer waits at every gate
    }

    [Fact]
    public void The_first_party_comes_along_into_the_dungeon_of_an_event()
    {
        stage.Write("UPDATE user_dungeon SET gold = '1e99'");
        for (var slot = 2; slot <= 7; slot++)
            stage.LightLamp(main);
        var lane = stage.Enter(2).Id;
        Assert.Equal(Party(main).Take(6), Party(lane));
    }

    /// <summary>Whoever was new to the guild in one season may have many friends in the next.</summary>
    [Fact]
    public void Into_each_season_comes_the_first_party_of_that_day()
    {
        var lane = stage.Enter(2).Id;
        stage.Write("UPDATE user_dungeon SET gold = '1e99'");
        for (var slot = 2; slot <= 3; slot++)
            stage.LightLamp(main);
        stage.Frames.Step(31 * 24 * 3600);
        stage.SignIn(guest);
        stage.Enter(2);
        Assert.Equal(Party(main), Party(lane));
    }

    [Fact]
    public void Nobody_is_held_in_a_party_whose_event_is_over()
    {
        var lane = stage.Enter(2).Id;
        stage.Write(
            """
            INSERT INTO user_adventurer (id, user_id, name, adventurer)
            SELECT 50, 1, 'Olga', json_remove(adventurer, '$.fixed_adventurer_name_id') FROM user_adventurer
            """);
        stage.Ask<UpdatePartyResponse>(() => ApiList.UpdateParty(
            lane, new() { UserDungeonPartySlots = [new() { PartySlotId = 1, UserAdventurerId = 50 }] }, default));
        Assert.Equal("9006", stage.Refused(() => ApiList.AdventurerFarewell([50], default)));

        stage.Frames.Step(10 * 24 * 3600);
        stage.Ask<AdventurerFarewellResponse>(() => ApiList.AdventurerFarewell([50], default));
        Assert.Single(stage.Slots(lane));
    }

    /// <summary>Nobody wants to walk for ten minutes until the first boss is worth a fight.</summary>
    [Theory]
    [InlineData(1, 1, 1)]
    [InlineData(6, 29, 50)]
    public void The_dungeon_of_an_event_begins_where_the_party_meets_its_match(int slots, int least, int most)
    {
        stage.Write("UPDATE user_dungeon SET gold = '1e99'");
        for (var slot = 2; slot <= slots; slot++)
            stage.LightLamp(main);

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
    public void A_wrong_clock_takes_no_run_from_its_season()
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
        stage.Write($"UPDATE user_dungeon SET gold = '88' WHERE id = {run}");
        Assert.Equal((3, "77", "9", 5), ComeBack(after: -year));
        Assert.Equal((1, "88", "1", 0), ComeBack(after: year));
        stage.Frames.Step(-2 * year); // before there was any season
        stage.SignIn(guest);
        Assert.Equal((1, "88", "1", 0), ComeBack(after: 2 * year));
        Assert.Equal((1, "0", "1", 0), ComeBack(after: year));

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

    IEnumerable<(int, bool, uint)> Party(uint run) => stage.Slots(run).Select(
        slot => (slot.SlotId, slot.Enable, slot.UserDungeonAdventurer!.UserAdventurerId));
}
