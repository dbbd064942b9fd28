namespace OSTREL.DEBUG;

/// <summary>Which effects count. What is off stays where it is, but with nothing to give.</summary>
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
    public static LargeNumber ValueOf(Rules rules, EffectSource source, SkillEffectType type) => source switch
    {
        EffectSource.SkillBoard => rules.BoardValues.Get(type, 0),
        EffectSource.Adventurers => rules.SkillValues.Get(type, 0),
        _ => rules.RelicValue(type, isTeleportBoost: false),
    };

    /// <summary>Whether there is anything to take out or to bring back.</summary>
    public bool HasWork =>
        isStale || !AllActiveSkillEffect || skillsOff.Count + sourcesOff.Count + effectsOff.Count > 0;

    public bool IsOff(string skill) => !AllActiveSkillEffect || !this[skill];

    /// <summary>
    /// Takes out what is off. The game works its rules out whenever something changes, so this follows in every frame.
    /// </summary>
    /// <param name="full">The same rules with all that the player has.</param>
    /// <returns>The rules to go by from here on, and nothing when those that count are right.</returns>
    public Rules? Apply(Rules rules, Func<Rules, Rules> full)
    {
        var next = isStale ? full(rules) : rules;
        isStale = false;
        next = next with
        {
            BoardValues = Silence(EffectSource.SkillBoard, next.BoardValues),
            SkillValues = Silence(EffectSource.Adventurers, next.SkillValues),
            RelicValues = Silence(EffectSource.Relics, next.RelicValues),
            // Each relic also raises all damage a little.
            AllLegacyItemBonus = this[EffectSource.Relics] ? next.AllLegacyItemBonus : 0,
            Moment = Enum.GetValues<ActiveSkillType>().Where(IsOff).Aggregate(
                next.Moment, (moment, skill) => moment.With(skill, first: 0, second: 0)),
        };
        return next == rules ? null : next;
    }

    void Turn<T>(HashSet<T> off, T what, bool isOn) => isStale |= isOn ? off.Remove(what) : off.Add(what);

    bool IsOff(ActiveSkillType skill) => IsOff(skill switch
    {
        ActiveSkillType.FatalAssault => "Fatal_Assault",
        ActiveSkillType.GoldenTouch => "Golden_Touch",
        _ => $"{skill}",
    });

    /// <summary>The same values where nothing has to be taken out.</summary>
    EffectValues Silence(EffectSource source, EffectValues values)
    {
        var silent = Enum.GetValues<SkillEffectType>()
            .Where(type => (!this[source] || IsOff(source, type)) && values.Get(type, 0) != 0)
            .Select(type => KeyValuePair.Create(type, (LargeNumber?)0)).ToList();
        return silent.Count == 0 ? values : values.With(silent);
    }

    static bool Has(EffectSource source, SkillEffectType type) => source switch
    {
        EffectSource.SkillBoard => RunValues.Now.Rules.BoardValues.Has(type),
        EffectSource.Adventurers => RunValues.Now.Rules.SkillValues.Has(type),
        _ => RunValues.Now.Rules.RelicValues.Has(type),
    };
}
