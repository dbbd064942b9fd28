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

    /// <summary>He was made a match for the party that met him, and has not been beaten since.</summary>
    public bool IsMatch;

    /// <summary>The last fight is still in his bones.</summary>
    public bool IsTired;

    /// <summary>Whom the party could not beat the last time, and what was left of him.</summary>
    public (uint Id, LargeNumber Hp) Winner;

    public bool Spawned;
    public bool PrestigeComplete;
    public bool HaveTeleport;
    public bool IsDeathCompulsory;

    public void UpdateStatus(Rules rules, LargeNumber room, bool isBoss, uint monsterID)
    {
        if (IsGreat)
            Winner = Hp > 0 ? (Id, Hp) : default;
        (Id, IsBoss, HaveTeleport, IsStranger, IsMatch, IsTired) = (monsterID, isBoss, false, false, false, false);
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
    public EnemyAttackInfo[] AttackInfo;

    public static EnemyAttackState GenerateDefaultAttackState() => new() { AttackInfo = [new(), new()] };

    /// <summary>An attack has been made.</summary>
    public void UpdaterAttackInfo()
    {
        (AttackPrompt, AttackActive) = (false, false);
        AttackedTimes++;
        AttackTimer = AttackIntervel;
        CanAttack = AttackedTimes < AttackTimes;
    }

    public void AttackResetPrestige() => AttackResetExit();

    public void AttackResetExit()
    {
        (AttackPrompt, AttackActive, CanAttack) = (false, false, false);
        (AttackedTimes, AttackTimer) = (0, 0);
    }

    public readonly void ResetAttackInfo()
    {
        foreach (var info in AttackInfo)
            info.Reset();
    }

    public readonly void SetAttackInfo(
        int index, uint id, int chance, bool partyEffect, string name, int[] effectChance, uint[] effectId)
    {
        if (index < 0 || index >= AttackInfo.Length)
            return;
        var info = AttackInfo[index];
        (info.Id, info.Chance, info.PartyEffect, info.Name) = (id, chance, partyEffect, name);
        for (var i = 0; i < info.EffectInfo.Length; i++)
            info.EffectInfo[i] = new(effectChance[i], effectId[i]);
    }
}

public sealed class EnemyAttackInfo
{
    public uint Id;
    public int Chance;

    /// <summary>It hits all six.</summary>
    public bool PartyEffect;

    public string Name = "";
    public readonly EnemyAttackEffectInfo[] EffectInfo = new EnemyAttackEffectInfo[2];

    public void Reset()
    {
        (Id, Chance, PartyEffect, Name) = (0, 0, false, "");
        Array.Clear(EffectInfo);
    }
}

public readonly record struct EnemyAttackEffectInfo(int Chance, uint EffectId);
