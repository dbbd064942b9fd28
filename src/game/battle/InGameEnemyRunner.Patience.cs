namespace OSTREL.InGame;

/// <summary>
/// The fight against a boss stands still while a window hides it from the player. If that takes too long, the fight
/// goes on without him, and he may find his party practising.
/// </summary>
public sealed partial class InGameEnemyRunner
{
    /// <summary>For how long a fight waits for the player, and for how long the first great boss does.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromMinutes(3), FirstPatience = TimeSpan.FromMinutes(5);

    /// <summary>After so many seconds the pace of a fight shows how it will end.</summary>
    const float FirstBlows = 4;

    /// <summary>The fight stands still until the player is back.</summary>
    public static bool IsWaitingForPlayer(ReadOnlyWorld world)
    {
        if (AttentionRunner.TimeAway(world) is not { Ticks: > 0 } away || away > FirstPatience
            || !Run.Find(world).TryGet(out var run)
            || run.Battle.PrestigeProgress != InGameBattleRunner.PrestigeProgress.None)
            return false;
        if (run.Enemy is not { IsBoss: true, Spawned: true } boss)
            return away <= Patience && IsSkillWasted(world);
        return away <= Patience
            || (!boss.IsMiniBoss && Preferences.GetInt(FirstSightRunner.GreatBoss) == 0);
    }

    /// <summary>
    /// A film takes the player's time for a skill that he has paid for. Windows do not count: whoever opens one may
    /// want to earn meanwhile.
    /// </summary>
    static bool IsSkillWasted(ReadOnlyWorld world) =>
        AttentionRunner.IsWatchingFilm(world)
        && world.Entities.Any<PlayerInfoUIRunner.ActiveSkillState>(static skill => skill.IsActive);

    /// <summary>At this pace the time will run out before the boss falls.</summary>
    public static bool IsBossWinning(ReadOnlyWorld world)
    {
        if (!Run.Find(world).TryGet(out var run) || run.Enemy is not { IsBoss: true, Spawned: true } boss)
            return false;
        var (left, limit) = (run.BossTimer.Timer, Rules.Of(world).NemesisTimerDuration(run.BossTimer.TimeLimit));
        return left > 0 && left < limit - FirstBlows && (float)(boss.Hp / boss.MaxHp) > SandOf(world);
    }

    /// <summary>
    /// What a boss may have left now if the party is to win at an even pace. It falls with the time that is left, from
    /// what he had at first.
    /// </summary>
    /// <returns>A share of his full health; 0 while no time runs.</returns>
    static float SandOf(ReadOnlyWorld world)
    {
        var timer = world.Entities.First<TimerState>().WithDefault(default);
        var enemy = world.Entities.First<EnemyState>().WithDefault(default);
        if (timer.Timer <= 0 || enemy.MaxHp <= 0)
            return 0;
        return (float)(enemy.HpAtFirst / enemy.MaxHp)
            * timer.Timer / Rules.Of(world).NemesisTimerDuration(timer.TimeLimit);
    }
}
