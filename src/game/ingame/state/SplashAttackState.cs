namespace OSTREL.InGame;

/// <summary>Damage left over from one monster, on its way through the next ones.</summary>
public record struct SplashAttackState : IState
{
    public LargeNumber SplashDamange;
    public List<LargeNumber> KillBoss;

    /// <summary>How many monsters it has killed in which room.</summary>
    public Dictionary<LargeNumber, int> KillEnemy;

    public int NextEnemyCount;
    public bool IsSplash;
    public bool IsFirstKillBoss;

    public SplashAttackState() => (KillBoss, KillEnemy, NextEnemyCount) = ([], [], 1);

    public void SplashAttackStart(Rules rules, LargeNumber remainDamage) =>
        SplashDamange = rules.SplashDamage(remainDamage);

    public void EndSplashAttack()
    {
        (SplashDamange, NextEnemyCount, IsSplash, IsFirstKillBoss) = (0, 1, false, false);
        KillEnemy.Clear();
        KillBoss.Clear();
    }

    public readonly void KillEnemyAdd(LargeNumber room, int count) =>
        KillEnemy[room] = KillEnemy.GetValueOrDefault(room) + count;
}
