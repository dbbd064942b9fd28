namespace OSTREL.InGame;

/// <summary>MP and how it comes back. It never exceeds its maximum.</summary>
public record struct MpState : IState
{
    LargeNumber mp;

    /// <summary>
    /// MP without room since an adventurer was struck who adds to the maximum. They are back when he is up.
    /// </summary>
    LargeNumber kept;

    /// <summary>What the server remembers, until the maximum is known.</summary>
    public LargeNumber TempMp;

    public LargeNumber MaxMp;
    public float CurrentRegenMP;

    /// <summary>Seconds from one gain to the next, and how much each brings.</summary>
    public float Interval;
    public float PerRegen;

    public float TimeCounter;
    public float TimeStart;

    public LargeNumber Mp
    {
        readonly get => mp;
        set => mp = LargeNumber.Min(value, MaxMp);
    }

    public void Initialied()
    {
        if (TempMp > 0)
            (Mp, TempMp) = (TempMp, 0);
    }

    public void ResetMPState()
    {
        Mp = 0;
        MaxMp = kept = 0;
    }

    public LargeNumber UpdateMaxMP(Rules rules, int skillCount)
    {
        MaxMp = rules.MaxMPCap(skillCount * Rules.MpPerSkill);
        var all = mp + kept;
        (Mp, kept) = (all, LargeNumber.Max(all - MaxMp, 0));
        return MaxMp;
    }

    /// <summary>Each learned skill also brings room for MP, and fills it.</summary>
    public void Learn(Rules rules, int skillCount)
    {
        var before = MaxMp;
        var room = LargeNumber.Max(UpdateMaxMP(rules, skillCount) - before, 0);
        Mp = mp + room;
    }

    public void UpdateRegenMP(Rules rules)
    {
        CurrentRegenMP = rules.MPRegen();
        Interval = Math.Max(60 / CurrentRegenMP, 1);
        PerRegen = CurrentRegenMP > 0 ? Math.Max(CurrentRegenMP / 60, 1) : 0;
    }

    public void RegenMP()
    {
        if (mp <= MaxMp)
            Mp = mp + PerRegen;
    }

    public void ConsumeMp(LargeNumber amount) => Mp = LargeNumber.Max(mp - amount, 0);
    public void RefundMp(LargeNumber amount) => Mp = mp + amount;

    public readonly bool CanAddMp() => Interval <= TimeCounter - TimeStart;

    public void AddTimeCounter(float time)
    {
        if (mp >= MaxMp)
            (TimeCounter, TimeStart) = (0, 0);
        else
            (TimeCounter, TimeStart) = (time, TimeStart <= 0 ? time : TimeStart);
    }

    public void ResetTime(float timeStart) => (TimeCounter, TimeStart) = (0, timeStart);
}
