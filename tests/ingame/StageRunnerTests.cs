using OSTREL.Common;
using OSTREL.InGame;
using Testing;

namespace Tests;

/// <summary>The way through the dungeon, with a fight that the test decides.</summary>
public sealed class StageRunnerTests : IDisposable
{
    readonly RunStage stage = new(
    [
        typeof(PopupRunner), typeof(IdleRewardRunner), typeof(InGameStageRunner), typeof(InGameDungeonSwitchRunner),
        typeof(StallRunner), typeof(PuppetBattle),
    ]);

    public void Dispose() => stage.Dispose();

    RoomInfoState Room => stage.Look<RoomInfoState>();
    EnemyState Enemy => stage.Look<EnemyState>();

    void Kill()
    {
        stage.PlayUntil(() => Enemy.Spawned);
        stage.Send(new InGameEnemyRunner.DeadMessage());
        stage.PlayUntil(() => !Enemy.Spawned);
        stage.PlayUntil(() => Enemy.Spawned);
    }

    [Fact]
    public void Enemies_are_counted_up_to_the_boss_and_his_fall_opens_the_next_room()
    {
        stage.Start();
        for (var number = 1; number <= Room.MaxEnemyCount; number++)
        {
            Assert.Equal((number, false), (Room.NowEnemyCount, Enemy.IsBoss));
            Kill();
        }
        Assert.True(Enemy.IsBoss);
        var gold = stage.Look<PlayerState>().Coin.Value;

        Kill();
        Assert.Equal((2, 1, false), (Room.RoomIndexInFloor, Room.NowEnemyCount, Enemy.IsBoss));
        Assert.Equal(gold + PuppetBattle.BossGold, stage.Look<PlayerState>().Coin.Value);
    }
}
