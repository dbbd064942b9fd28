namespace OSTREL.InGame;

/// <summary>However strong the party is, some bosses give way only bit by bit. No blow is lost by it.</summary>
public sealed partial class InGameEnemyRunner
{
    /// <summary>
    /// So long a great boss stands whom the party has never met or never beaten here, however hard he is struck: time
    /// enough for his trick.
    /// </summary>
    const float SecondsOfPride = 8;

    /// <summary>Whoever guards a new room is seen, however strong the party is.</summary>
    const float SecondsOfGuard = 1.5f;

    /// <summary>The first blows fall together. Those of a party that is no stronger than he must all count.</summary>
    const float HeadStart = 4;

    /// <summary>So many seconds the enemy stands at least.</summary>
    static float PrideOf(World world) => Run.Of(world).Enemy switch
    {
        { IsStranger: true } => SecondsOfPride,
        { IsBoss: true } boss when IsRoomNew(world) => boss.IsGreat ? SecondsOfPride : SecondsOfGuard,
        _ => 0,
    };

    /// <summary>What no blow can take from the enemy yet, of what he has begun with.</summary>
    internal static LargeNumber LeastHp(World world)
    {
        var timer = Run.Of(world).BossTimer;
        var seconds = Rules.Of(world).NemesisTimerDuration(timer.TimeLimit) - timer.Timer;
        var pride = PrideOf(world);
        var ahead = MathF.Min(HeadStart, pride);
        return seconds < pride
            ? Run.Of(world).Enemy.HpAtFirst * (1 - (seconds + ahead) / (pride + ahead))
            : 0;
    }

    /// <summary>Returns what the blow leaves of the enemy. Whatever his pride holds back wounds him later.</summary>
    internal static LargeNumber Wound(World world, LargeNumber damage)
    {
        var (left, least) = ((LargeNumber)0, LeastHp(world));
        world.Entities.InspectFirst<EnemyState>((ref enemy) =>
        {
            var (before, all) = (enemy.Hp, enemy.Endured + damage);
            left = enemy.Hp = LargeNumber.Max(before - all, LargeNumber.Min(least, before));
            enemy.Endured = least > 0 ? all - (before - left) : 0;
        });
        return left;
    }

    /// <summary>A strong party need not strike on until he gives way.</summary>
    static Command GiveWay(World world) =>
        Run.Of(world).Enemy.Endured > 0 && Wound(world, damage: 0) is var left && left <= 0
        ? Dispatch.Just(_ => new EnemyDamageMessage(IsCompulsoryKill: false, left))
        : Command.None;
}
