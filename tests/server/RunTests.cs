using Loomwork;
using OSTREL.Database;
using OSTREL.InGame;

namespace Tests;

/// <summary>What a party does alone, and what helps it on its way.</summary>
public sealed class RunTests : IDisposable
{
    readonly ServerStage stage = new();
    readonly uint run;

    public RunTests()
    {
        stage.SignIn();
        run = stage.Enter().Id;
    }

    public void Dispose() => stage.Dispose();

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
        var now = Assert.Single(stage.Runs());
        Assert.Equal((2, 12, found.InactiveGoldDrop), (now.CurrentFloor, now.CurrentRoom, now.Gold));
        Assert.Equal(Rules.MpPerSkill, now.Mp); // there is no room for more
        Assert.False(now.AppearTeleporterInCurrentRoom); // it stands where the party was
        Assert.Equal(0, Claim().InactiveTime);

        stage.Write("UPDATE user_dungeon SET current_floor = 1, current_room = 1, mp = 5");
        stage.Frames.Step(180);
        Assert.InRange(Claim().InactiveRoomSkippedAmount, 5, 25); // as far as one comes in three minutes
        Assert.Equal(5 + 3 * 10, Assert.Single(stage.Runs()).Mp);

        stage.Write("UPDATE user_dungeon_party_slot SET level = '1'"); // too weak for where it stands
        stage.Frames.Step(3600);
        Assert.Equal(0, Claim().InactiveTime);
    }

    /// <summary>The gate is in town, and his party fights on below.</summary>
    [Fact]
    public void Whoever_lets_somebody_in_is_still_away()
    {
        stage.Write("UPDATE user_dungeon SET gold = '1e9'");
        stage.Frames.Step(3600);
        stage.LightLamp(run);
        Assert.InRange(Claim().InactiveTime, 3600, 3660);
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
            var now = stage.Enter();
            return (now.CurrentRoom, now.Gold);
        }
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
                run, new() { CurrentFloor = 1, CurrentRoom = room, CurrentEnemyNum = 1 }, default))
                .UserDungeon.AppearTeleporterInCurrentRoom));
    }

    [Fact]
    public void A_drink_fills_the_magic_up_and_is_gone()
    {
        stage.Write(
            """
            INSERT INTO user_item (id, user_id, item_id, num) VALUES (9, 1, 401, 1);
            INSERT INTO user_dungeon_active_skill (user_dungeon_id, active_skill_id, level) VALUES (1, 1, 1)
            """);
        Assert.Equal(35, stage.Ask<MpRecoverResponseData>(() => ApiList.MpRecover(9, run, default)).UserDungeon.Mp);
        stage.Game.Get<WebRequest>().RemoveAPILockRequest();
        Assert.Equal("0105", stage.Refused(() => ApiList.MpRecover(9, run, default)));
    }

    IdleRewardReceiveResponse Claim() =>
        stage.Ask<IdleRewardReceiveResponse>(() => ApiList.IdleRewardReceive(run, default));
}
