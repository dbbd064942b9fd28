using OSTREL.InGame;
using static OSTREL.InGame.UpdateDungeonTaskType;

namespace Tests;

/// <summary>What the server hears of a run.</summary>
public sealed class RunRequestTests : IDisposable
{
    readonly Line line = new();
    readonly RunStage stage;

    public RunRequestTests() => stage = new RunStage(
        [typeof(ScenePopups), typeof(IdleRewardRunner), typeof(InGameStageRunner), typeof(PuppetBattle)],
        line: line).Start();

    public void Dispose() => stage.Dispose();

    [Theory]
    [InlineData("3/12", "", "3/13 #1")]
    [InlineData("3/49", "", "4/1 #1")]
    [InlineData("3/12", "splash 0", "3/13 #4")]
    [InlineData("3/12", "splash 3", "3/15 #4")]
    [InlineData("3/12", "teleport 7", "3/19 #1")]
    [InlineData("3/40", "teleport 9", "3/49 #1")]
    [InlineData("3/40", "teleport 58", "4/49 #1")]
    [InlineData("9/48", "teleport 7", "10/2 #1")] // the dungeon ends there
    public void The_party_goes_on_from_a_cleared_room(string from, string how, string expected)
    {
        var (start, way) = (from.Split('/'), how.Split(' '));
        stage.Do(world => world.Entities.ForEach<FloorInfoState, RoomInfoState>((ref floor, ref room) =>
        {
            (floor.Floor, room.RoomIndexInFloor) = (int.Parse(start[0]), int.Parse(start[1]));
            floor.EndRoomTotal = 9 * 49 + 2;
        }));
        var rooms = way.Length > 1 ? int.Parse(way[1]) : 0;
        var request = stage.Read(world => InGameStageRunner.CreatePlayerFloorAdvanceRequestData(
            world,
            new(way[0] == "teleport", way[0] == "splash", rooms, rooms, SplashNextEnemyCount: 4, DropCoin: 1234)));

        Assert.Equal(expected, $"{request.CurrentFloor}/{request.CurrentRoom} #{request.CurrentEnemyNum}");
        Assert.Equal("1234", request.EarnedGold);
    }

    [Fact]
    public void A_report_names_what_is_new_and_names_it_again_after_a_refusal()
    {
        void Learn(params UpdateDungeonTaskType[] tasks) => stage.Change(
            (ref InGameStageRunner.UpdateDungeonTaskState state) => Array.ForEach(tasks, state.TaskSet.Add));
        string News() => string.Join(' ', stage.Read(RunReport.GetUpdateDungeonRequest).Tasks);
        void Report() => stage.Act(() => stage.Frames.Forget(
            () => stage.Read(world => RunReport.Send("Test", world, default))));

        Report();
        stage.PlayUntil(() => News() == "");
        stage.Do(world =>
        {
            var slot = new InGamePartyRunner.SlotState { UserTableId = 1, Level = 3, IsUnlock = true, IsEnbale = true };
            world.CreateEntity(slot);
            world.CreateEntity(slot with { IsEnbale = false });
        });
        stage.Change((ref MpState mp) => (mp.MaxMp, mp.Mp) = (35, 12.7));
        Learn(Leave);
        Assert.Equal("update_party_slots update_mp leave", News());

        line.Answer("users/me/dungeons/1/update_dungeon", 400);
        Report();
        stage.PlayUntil(() => stage.Screen.Shows("OK"));
        Assert.Equal("update_player_level update_party_slots update_current_enemy_num update_mp", News());
    }

    /// <summary>The party fights on behind the message until the player comes back.</summary>
    [Fact]
    public void A_connection_that_was_lost_for_a_moment_costs_no_gold()
    {
        line.Answer("users/me/dungeons/1/update_dungeon", Line.Unheard);
        Earn(100);
        stage.PlayUntil(() => stage.Screen.Shows("OK"));
        line.Mend();
        Earn(200);
        stage.Act(() => stage.Screen.Tap("OK"));
        stage.PlayUntil(() => stage.Next == InGameNextSceneType.Boot);
        stage.PlayUntil(() => stage.Saved<string>("gold") == "300", seconds: 1);
    }

    [Fact]
    public void A_mirror_blade_that_has_not_struck_shows_what_it_could_do()
    {
        string Dps() => stage.Read(world => InGameStageRunner.CreatePlayerFloorAdvanceRequestData(world, default))
            .ValidateData.MirrorBladeDamageData.MaxDps;

        Assert.Equal("0", Dps());
        stage.Do(world => world.CreateEntity(new PlayerActiveSkillState(SkillId: 5, Level: 1)));
        var first = Dps();
        Assert.NotEqual("0", first);
        Assert.Equal(first, Dps());
    }

    void Earn(int gold) => stage.Change(
        (ref PlayerState player) => player.Coin = player.Coin.WithAdded(gold, CoinChangeReason.EnemyDefeat));
}
