namespace OSTREL.InGame;

/// <summary>What stands in the room.</summary>
public record struct EnemyState : IState
{
    public uint Id;
    public string Name;
    public LargeNumber MaxHp;
    public LargeNumber Hp;
    public bool IsBoss;

    /// <summary>The boss of an ordinary room; great bosses live in every seventh.</summary>
    public bool IsMiniBoss;

    public readonly bool IsGreat => IsBoss && !IsMiniBoss;

    /// <summary>The party has never met him before, and he does not give in to the first blows.</summary>
    public bool IsStranger;

    /// <summary>Damage dealt to him that his hit points do not show yet: they sink bit by bit.</summary>
    public LargeNumber Endured;

    /// <summary>He was made a match for the party that met him, and has not been beaten since.</summary>
    public bool IsMatch;

    /// <summary>He has not recovered from the last fight, and has come with fewer hit points.</summary>
    public bool IsTired;

    /// <summary>The hit points with which he has come.</summary>
    public LargeNumber HpAtFirst;

    /// <summary>The monster that has beaten the party, the hit points that it had left, and those of its full bar.</summary>
    public (uint Id, LargeNumber Hp, LargeNumber Whole) Winner;

    public bool Spawned;
    public bool PrestigeComplete;
    public bool HaveTeleport;
    public bool IsDeathCompulsory;

    public void UpdateStatus(Rules rules, LargeNumber room, bool isBoss, uint monsterID)
    {
        if (IsGreat)
            Winner = Hp > 0 ? (Id, Hp, MaxHp) : default;
        (Id, IsBoss, HaveTeleport) = (monsterID, isBoss, false);
        (IsStranger, IsMatch, IsTired, Endured) = (false, false, false, 0);
        IsMiniBoss = isBoss && !FloorInfoData.HasGreatBoss((int)room);
        Hp = MaxHp = rules.EnemyHp(room, isBoss);
    }

    /// <summary>Holds the place until the first monster comes.</summary>
    public static EnemyState GenerateRandEnemyState(LargeNumber floor)
    {
        LargeNumber hp = (int)((float)floor * 1.2f + 5);
        return new() { Name = $"{floor} Enemy", MaxHp = hp, Hp = hp };
    }
}

/// <summary>How the monster strikes back.</summary>
public record struct EnemyAttackState : IState
{
    public bool AttackActive;
    public bool CanAttack;
    public int AttackTimes;
    public int AttackedTimes;
    public float AttackTimer;
    public float AttackIntervel;
    public int AttackTypeIndex;
    public bool AttackPrompt;
    public EnemyBlow[]? Blows;

    /// <summary>An attack has been made.</summary>
    public void UpdaterAttackInfo()
    {
        (AttackPrompt, AttackActive) = (false, false);
        AttackedTimes++;
        AttackTimer = AttackIntervel;
        CanAttack = AttackedTimes < AttackTimes;
    }

    public void AttackResetExit()
    {
        (AttackPrompt, AttackActive, CanAttack) = (false, false, false);
        (AttackedTimes, AttackTimer) = (0, 0);
    }
}

/// <summary>A blow that the monster knows.</summary>
/// <param name="Chance">In percent, that it comes when its turn is over.</param>
public sealed record EnemyBlow(MonsterAttackData Attack, int Chance)
{
    const int WholeParty = 2;

    /// <summary>It hits all six.</summary>
    public bool HitsParty => Attack.Target == WholeParty;

    /// <summary>Draws the status that it gives one of them; none for whoever dodges.</summary>
    public uint? DrawStatus() =>
        Dice.HitsPercent(Attack.Rate1) ? Attack.Status1Id
        : Dice.HitsPercent(Attack.Rate2) ? Attack.Status2Id
        : null;
}
