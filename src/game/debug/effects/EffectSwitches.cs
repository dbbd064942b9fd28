namespace OSTREL.DEBUG;

/// <summary>Which effects count. What is off stays in its table, but with nothing to give.</summary>
public sealed class EffectSwitches
{
    readonly HashSet<string> skillsOff = [];
    readonly HashSet<EffectSource> sourcesOff = [];
    readonly HashSet<(EffectSource, SkillEffectType)> effectsOff = [];

    /// <summary>Something counts again, or no longer.</summary>
    bool isStale;

    public static EffectSwitches Now => GameContext.Current.GetOrAdd<EffectSwitches>();

    public bool AllActiveSkillEffect { get; set; } = true;

    /// <summary>An active skill, by its name in the console.</summary>
    public bool this[string skill]
    {
        get => !skillsOff.Contains(skill);
        set => Turn(skillsOff, skill, value);
    }

    /// <summary>All that a table gives.</summary>
    public bool this[EffectSource source]
    {
        get => !sourcesOff.Contains(source);
        set => Turn(sourcesOff, source, value);
    }

    /// <summary>What the player does not have is off, and cannot be switched on.</summary>
    public bool this[EffectSource source, SkillEffectType type]
    {
        get => Has(source, type) && !effectsOff.Contains((source, type));
        set
        {
            if (Has(source, type))
                Turn(effectsOff, (source, type), value);
        }
    }

    /// <summary>The player has it, but it does not count.</summary>
    public bool IsOff(EffectSource source, SkillEffectType type) => effectsOff.Contains((source, type));

    /// <summary>What a source adds now.</summary>
    public static LargeNumber ValueOf(EffectSource source, SkillEffectType type) => source switch
    {
        EffectSource.SkillBoard => SkillBoardEffect.GetValue(type, 0),
        EffectSource.Adventurers => AdventurerSkillEffects.GetTotalValue(type, 0),
        _ => LegacyItemEffects.GetEffectValue(type, isTeleportBoost: false),
    };

    /// <summary>Whether there is anything to take out or to bring back.</summary>
    public bool HasWork =>
        isStale || !AllActiveSkillEffect || skillsOff.Count + sourcesOff.Count + effectsOff.Count > 0;

    public bool IsOff(string skill) => !AllActiveSkillEffect || !this[skill];

    /// <summary>
    /// Takes out what is off. The game fills its tables whenever something changes, so this follows in every frame.
    /// </summary>
    /// <returns>Whether the game has to calculate anew.</returns>
    public bool Apply(uint relicGroup)
    {
        var hasChanged = isStale;
        if (isStale)
            FillTables(relicGroup);
        isStale = false;
        foreach (var source in Enum.GetValues<EffectSource>())
            for (var type = SkillEffectType.nothing; type < SkillEffectType.max; type++)
                if ((!this[source] || IsOff(source, type)) && ValueOf(source, type) != 0)
                {
                    Silence(source, type);
                    hasChanged = true;
                }
        // Each relic also raises all damage a little.
        if (!this[EffectSource.Relics])
            LogicParameters.Instance.AllLegacyItemBonus = 0;
        return SilenceSkills(LogicParameters.Instance) || hasChanged;
    }

    void Turn<T>(HashSet<T> off, T what, bool isOn) => isStale |= isOn ? off.Remove(what) : off.Add(what);

    /// <summary>Running skills give nothing any more. Returns whether the party strikes slower for it.</summary>
    bool SilenceSkills(LogicParameters now)
    {
        var hasSpeed = IsOff("Rally") && now.AllADSpeedSkillEffect != 0;
        if (IsOff("Fatal_Assault"))
            (now.BashDmgSkillEffect, now.BashChanceSkillEffect) = (0, 0);
        if (IsOff("Golden_Touch"))
            now.AllGoldSkillEffect = 0;
        if (IsOff("Blaze"))
            now.TapDmgSkillEffect = 0;
        if (IsOff("Rally"))
            (now.AllADDmgSkillEffect, now.AllADSpeedSkillEffect) = (0, 0);
        return hasSpeed;
    }

    static void FillTables(uint relicGroup)
    {
        LegacyItemEffects.AllClearSkill();
        LogicParameters.Instance.AllLegacyItemBonus = 0;
        LegacyItemEffects.UpdateLegacyItemEffect(relicGroup);
        AdventurerSkillEffects.UpdateTotalSlotSkillEffect();
        foreach (var cell in PlayerData.UserDungeonSkillBoards.GetAll().Where(cell => cell.Level > 0))
            SkillBoardEffect.UpdateSkill(cell.SkillboardId, cell.Level);
    }

    static bool Has(EffectSource source, SkillEffectType type) => source switch
    {
        EffectSource.SkillBoard => SkillBoardEffect.HasValue(type),
        EffectSource.Adventurers => AdventurerSkillEffects.HasValue(type),
        _ => LegacyItemEffects.HasValue(type),
    };

    static void Silence(EffectSource source, SkillEffectType type)
    {
        if (source == EffectSource.SkillBoard)
            SkillBoardEffect.SetDummyEffect(type, 0);
        else if (source == EffectSource.Adventurers)
            AdventurerSkillEffects.SetDummyEffect(type, 0);
        else
            LegacyItemEffects.SetDummyEffect(type, 0);
    }
}
