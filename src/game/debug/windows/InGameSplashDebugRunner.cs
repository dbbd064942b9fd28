using OSTREL.InGame;
using static OSTREL.InGame.InGameBattleRunner;

namespace OSTREL.DEBUG;

/// <summary>Strikes without hurting anybody, to see how far the damage would go.</summary>
public static class InGameSplashDebugRunner
{
    /// <param name="Damage">Of the strike.</param>
    /// <param name="Hp">What the enemy has before it.</param>
    public readonly record struct SplashData(LargeNumber Damage, LargeNumber Hp, SplashAttackState Splash);

    /// <summary>Chance decides anew each time. While no enemy stands there, nothing is struck.</summary>
    public static SplashData GetSplashData(ReadOnlyWorld world, SplashType type)
    {
        var (entities, run) = (world.Entities, Run.Of(world));
        var enemy = run.Enemy;
        var splash = new SplashAttackState();
        if (!enemy.Spawned || enemy.Hp <= 0)
            return new(0, 0, splash);
        var rules = Rules.Of(world);
        var level = run.Player.Level;
        var (damage, _) = Strikes.Land(
            rules, type switch
            {
                SplashType.MirrorBlade => Strikes.OfMirrorBlade(rules, entities, level),
                SplashType.Adventurer => Strikes.OfAll(rules, entities, areWhole: false),
                _ => rules.TotalTapDamage(
                    level, Strikes.OfAll(rules, entities, areWhole: true), ceiling: false),
            },
            enemy);
        if (damage > enemy.Hp)
            Spread(rules, ref splash, entities, damage - enemy.Hp, type);
        return new(damage, enemy.Hp, splash);
    }
}
