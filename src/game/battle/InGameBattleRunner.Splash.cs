using Loomwork;
using OSTREL.Common;
using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.InGame;

public sealed partial class InGameBattleRunner
{
    /// <summary>
    /// Takes leftover damage through the enemies that follow, even past a boss and into the next rooms. They never
    /// appear: what is written down here pays for them and decides who comes next.
    /// </summary>
    /// <param name="enemyHp">What the strike has left of the enemy.</param>
    /// <param name="remainDamage">What the enemy has left of the strike.</param>
    public static void SplashAttack(World world, LargeNumber enemyHp, LargeNumber remainDamage, SplashType type)
    {
        if (enemyHp != 0 || remainDamage <= 0)
            return;
        var floor = world.Entities.First<FloorInfoState>().WithDefault(default);
        var room = world.Entities.First<RoomInfoState>().WithDefault(default);
        var (steps, skipped) = ReachOf(type);
        world.Entities.InspectFirst<SplashAttackState>((ref splash) =>
        {
            splash.SplashAttackStart(remainDamage);
            Walk(ref splash, floor, room, steps, skipped);
        });
    }

    /// <summary>How many enemies it may kill one after the other, and how many it takes along for nothing.</summary>
    static (int Steps, int Skipped) ReachOf(SplashType type)
    {
        var steps = LogicCalculations.CalculateSplashCount(Setting("SPLASH_COUNT_DEFAULT"));
        var skipped = LogicCalculations.CalculateSplashSkip(0);
        return type switch
        {
            SplashType.MirrorBlade => (steps, skipped + LogicCalculations.CalculateMirrorBladeSplashSkip(0)),
            SplashType.Adventurer => (
                steps + LogicCalculations.CalculateAdventurerSplashCount(Setting("ADV_SPLASH_COUNT_DEFAULT")),
                skipped + LogicCalculations.CalculateAdventurerSplashSkip(Setting("ADV_SPLASH_SKIP_DEFAULT"))),
            _ => (steps, skipped),
        };
    }

    static void Walk(ref SplashAttackState splash, FloorInfoState floor, RoomInfoState start, int steps, int skipped)
    {
        var room = FloorInfoData.CalculateCurrentRoom(floor.Floor, start.RoomIndexInFloor);
        var hp = EnemyData.EnemyHPCalculate(room, false);
        var (isLoop, monsters, next) = (start.IsSwitchEnemy, start.MaxEnemyCount, start.NowEnemyCount + 1);

        if (isLoop || next <= monsters + 1)
            splash.KillEnemyAdd(room, 1);
        else
        {
            splash.IsFirstKillBoss = true;
            splash.KillBoss.Add(room);
            room += 1;
            hp = EnemyData.EnemyHPCalculate(room, false);
            monsters = LogicCalculations.CalculateMaxEnemyCount(room, LogicCalculations.CalculateMonstersPerStage(0));
            next = 1;
        }

        if (skipped >= 1)
        {
            // A boss is never skipped.
            var taken = isLoop ? skipped : Math.Min(skipped, monsters + 1 - next);
            splash.IsSplash = true;
            splash.KillEnemyAdd(room, taken);
            next += isLoop ? 0 : taken;
        }

        var kills = 0;
        for (; kills < steps; kills++)
        {
            var isBoss = !isLoop && next > monsters;
            if (isBoss && room + 1 > floor.EndRoomTotal)
                break;
            var rest = splash.SplashDamange - (isBoss ? EnemyData.EnemyHPCalculate(room, true) : hp);
            if (rest <= 0)
            {
                // The next enemy takes what is left. It comes wounded.
                splash.NextEnemyCount = next;
                return;
            }

            (splash.IsSplash, splash.SplashDamange) = (true, rest);
            if (!isBoss)
            {
                splash.KillEnemyAdd(room, 1);
                next++;
                continue;
            }
            splash.KillBoss.Add(room);
            room += 1;
            hp = EnemyData.EnemyHPCalculate(room, false);
            next = 1;
            if (skipped >= 1)
            {
                var taken = Math.Min(skipped, monsters);
                splash.KillEnemyAdd(room, taken);
                next += taken;
            }
        }
        // Before the last boss of the dungeon, what has killed somebody is still left for him.
        if (kills == steps || kills == 0)
            splash.SplashDamange = 0;
        splash.NextEnemyCount = next;
    }

    static int Setting(string label) => MasterData.GameIntSetting.GetDataByLabel(label);
}
