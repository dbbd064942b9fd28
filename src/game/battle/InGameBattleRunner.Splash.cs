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
                Spread(Rules.Of(world), ref splash, world.Entities, remainDamage, type));
    }

    /// <summary>Writes down where the damage goes, from the room in which the party is.</summary>
    public static void Spread(
        Rules rules, ref SplashAttackState splash, ReadOnlyEntityCollection entities, LargeNumber remainDamage,
        SplashType type)
    {
        var floor = Run.Of(entities).Floor;
        var room = Run.Of(entities).Room;
        var (steps, skipped) = ReachOf(rules, type);
        splash.SplashAttackStart(rules, remainDamage);
        Walk(ref splash, new(rules, floor, room, skipped), steps);
    }

    /// <summary>How many enemies it may kill one after the other, and how many it takes along for nothing.</summary>
    static (int Steps, int Skipped) ReachOf(Rules rules, SplashType type)
    {
        var steps = rules.SplashCount(Setting("SPLASH_COUNT_DEFAULT"));
        var skipped = rules.SplashSkip(0);
        return type switch
        {
            SplashType.MirrorBlade => (steps, skipped + rules.MirrorBladeSplashSkip(0)),
            SplashType.Adventurer => (
                steps + rules.AdventurerSplashCount(Setting("ADV_SPLASH_COUNT_DEFAULT")),
                skipped + rules.AdventurerSplashSkip(Setting("ADV_SPLASH_SKIP_DEFAULT"))),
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
            if (rest <= 0 || way.IsGuardNext)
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
