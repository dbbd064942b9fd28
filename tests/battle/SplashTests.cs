using OSTREL.InGame;
using static OSTREL.InGame.InGameBattleRunner;

namespace Tests;

/// <summary>Where leftover damage goes. Rooms have five monsters and a boss here.</summary>
public sealed class SplashTests : IDisposable
{
    readonly RunStage stage = new(
        [typeof(ScenePopups), typeof(IdleRewardRunner), typeof(InGameStageRunner), typeof(PuppetBattle)]);

    public SplashTests()
    {
        stage.Save("deepest_reach_room = 2");
        stage.Start();
    }

    public void Dispose() => stage.Dispose();

    // The damage is in monsters of the first room, beyond the one that has fallen. A boss is worth about two of them.
    [Theory]
    [InlineData(1, false, 3, 0, 0.5, "1:1 next 2 left 0.5")] // not enough: the next one comes wounded
    [InlineData(1, false, 3, 0, 3.5, "1:4 next 5 left 0")] // all steps have killed: the rest is lost
    [InlineData(1, false, 3, 0, 2.5, "1:3 next 4 left 0.5")]
    [InlineData(1, false, 3, 2, 0.5, "1:3 next 4 left 0.5")] // two are taken along for nothing
    [InlineData(4, false, 3, 5, 0.5, "1:2 next 6 left 0.5")] // but never the boss
    [InlineData(4, false, 9, 0, 1.5, "1:2 next 6 left 0.5")]
    [InlineData(5, false, 9, 0, 2.5, "1:1 boss 1 next 1 left 0.5")] // through the boss into the next room
    [InlineData(6, false, 3, 0, 1, "boss 1 next 1 left 1")] // it was the boss who fell
    [InlineData(6, true, 9, 0, 2.5, "1:3 next 9 left 0.5")] // practice never comes to the boss
    public void Leftover_damage_goes_on(
        int fallen, bool isPractice, int steps, int skipped, double damage, string expected)
    {
        stage.Give(
            SkillEffectType.splash_count, steps - MasterData.GameIntSetting.GetDataByLabel("SPLASH_COUNT_DEFAULT"));
        stage.Give(SkillEffectType.splash_skip, skipped);
        stage.Do(world =>
        {
            world.Entities.InspectFirst<RoomInfoState>((ref room) =>
                (room.NowEnemyCount, room.IsSwitchEnemy) = (fallen, isPractice));
            SplashAttack(world, enemyHp: 0, damage * Monster, SplashType.Tap);
        });
        Assert.Equal(expected, Tell(stage.Look<SplashAttackState>()));
    }

    [Fact]
    public void Before_the_last_boss_of_the_dungeon_it_ends()
    {
        stage.Do(world =>
        {
            world.Entities.InspectFirst<FloorInfoState>((ref floor) => floor.EndRoomTotal = 1);
            world.Entities.InspectFirst<RoomInfoState>((ref room) => room.NowEnemyCount = 5);
            SplashAttack(world, enemyHp: 0, 1e9, SplashType.Adventurer);
        });
        Assert.Equal("1:1 next 6 left 0", Tell(stage.Look<SplashAttackState>()));
    }

    [Fact]
    public void It_goes_past_no_boss_whom_nobody_has_beaten()
    {
        stage.Do(world =>
        {
            world.Entities.InspectFirst<FloorInfoState>((ref floor) => floor.DeepestReachRoom = 1);
            world.Entities.InspectFirst<RoomInfoState>((ref room) => room.NowEnemyCount = 5);
            SplashAttack(world, enemyHp: 0, 9 * Monster, SplashType.Adventurer);
        });
        Assert.Equal("1:1 next 6 left 9", Tell(stage.Look<SplashAttackState>()));
    }

    static LargeNumber Monster => new Rules().EnemyHp(1, isBoss: false);

    static string Tell(SplashAttackState splash) => string.Join(' ',
    [
        .. splash.KillEnemy.Select(room => $"{room.Key}:{room.Value}"),
        .. splash.KillBoss.Select(room => $"boss {room}"),
        $"next {splash.NextEnemyCount} left {LargeNumber.Round(splash.SplashDamange / Monster, 1)}",
    ]);
}
