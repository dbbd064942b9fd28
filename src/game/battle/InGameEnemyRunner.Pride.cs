namespace OSTREL.InGame;

/// <summary>However strong the party is, some bosses give way only bit by bit. No blow is lost by it.</summary>
public sealed partial class InGameEnemyRunner
{
    /// <summary>
    /// A great boss stands for at least so many seconds if the party has never met him, or has never got past his room.
    /// </summary>
    const float SecondsOfPride = 6;

    /// <summary>
    /// However many skills run, he strikes once before he falls, and so many seconds are left to get up again. Who sees
    /// none of his tricks has missed the best of him.
    /// </summary>
    const float SecondsAfterBlow = 3;

    /// <summary>
    /// The same for the boss of any other room that the party has never got past, and for a great one who has come with
    /// fewer hit points: he shall be seen, but nobody would understand why so little lasts so long.
    /// </summary>
    const float SecondsOfGuard = 1.5f;

    /// <summary>
    /// The damage of so many seconds may count at once. The first blows fall together, and a party that is no stronger
    /// than the boss must not lose any.
    /// </summary>
    const float HeadStart = 4;

    /// <summary>How many seconds the enemy stands at least, however hard he is struck.</summary>
    static float PrideOf(World world) => Run.Of(world).Enemy switch
    {
        { IsStranger: true } => PrideOfGreat(world),
        { IsBoss: true } boss when IsRoomNew(world) =>
            boss.IsGreat && boss.HpAtFirst >= boss.MaxHp ? PrideOfGreat(world) : SecondsOfGuard,
        _ => 0,
    };

    static float PrideOfGreat(World world) =>
        MathF.Max(SecondsOfPride, Run.Of(world).EnemyAttack.AttackIntervel + SecondsAfterBlow);

    /// <summary>
    /// Whether the player has time to compare a blow with what the enemy loses. A guard is over before he has looked.
    /// </summary>
    internal static bool StandsLong(World world) => PrideOf(world) > SecondsOfGuard;

    /// <summary>The hit points that no blow can take from the enemy yet.</summary>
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

    /// <summary>Returns what the blow leaves of the enemy. Damage that cannot count yet wounds him later.</summary>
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

    /// <summary>Damage that could not count before does so as time passes, without another blow.</summary>
    static Command GiveWay(World world) =>
        Run.Of(world).Enemy.Endured > 0 && Wound(world, damage: 0) is var left && left <= 0
        ? Dispatch.Just(_ => new EnemyDamageMessage(IsCompulsoryKill: false, left))
        : Command.None;
}
