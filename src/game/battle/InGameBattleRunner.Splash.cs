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
        if (enemyHp == 0 && remainDamage > 0)
            world.Entities.InspectFirst<SplashAttackState>((ref splash) =>
                Spread(ref splash, world.Entities.AsReadOnly(), remainDamage, type));
    }

    /// <summary>Writes down where the damage goes, from the room in which the party is.</summary>
    public static void Spread(
        ref SplashAttackState splash, ReadOnlyEntityCollection entities, LargeNumber remainDamage, SplashType type)
    {
        var floor = entities.First<FloorInfoState>().WithDefault(default);
        var room = entities.First<RoomInfoState>().WithDefault(default);
        var (steps, skipped) = ReachOf(type);
        splash.SplashAttackStart(remainDamage);
        Walk(ref splash, new(floor, room, skipped), steps);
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

    static void Walk(ref SplashAttackState splash, SplashWay way, int steps)
    {
        way.Begin(ref splash);
        var kills = 0;
        for (; kills < steps && !way.IsAtEnd; kills++)
        {
            var rest = splash.SplashDamange - way.NextHp;
            if (rest <= 0)
            {
                // The next enemy takes what is left. It comes wounded.
                splash.NextEnemyCount = way.Next;
                return;
            }
            (splash.IsSplash, splash.SplashDamange) = (true, rest);
            way.Kill(ref splash);
        }
        // Before the last boss of the dungeon, what has killed somebody is still left for him.
        if (kills == steps || kills == 0)
            splash.SplashDamange = 0;
        splash.NextEnemyCount = way.Next;
    }

    static int Setting(string label) => MasterData.GameIntSetting.GetDataByLabel(label);
}
