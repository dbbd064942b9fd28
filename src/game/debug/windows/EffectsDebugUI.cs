namespace OSTREL.DEBUG;

/// <summary>How every quantity of the rules comes about now, and what each source adds to it.</summary>
[Tool("Effects", NeedsRun = true)]
public sealed class EffectsDebugUI() : DebugCellsUI(
    "Effects", height: 1760,
    ("Formulas", EffectTable.All.Select(it => new DebugCell(it.Title, () => EffectTable.Describe(it)))),
    ("Skills", ActiveSkills()), ("Board", Of(EffectSource.SkillBoard)), ("People", Of(EffectSource.Adventurers)),
    ("Relics", Of(EffectSource.Relics)))
{
    protected override void Refresh()
    {
        InGameDebugRunner.CountActiveSkills();
        base.Refresh();
    }

    /// <summary>What a source does not raise is left out.</summary>
    static IEnumerable<DebugCell> Of(EffectSource source) =>
        from type in Enum.GetValues<SkillEffectType>()[1..^1]
        select new DebugCell(
            $"{type}",
            () => EffectSwitches.ValueOf(source, type) is var value
                && (value != 0 || EffectSwitches.Now.IsOff(source, type)) ? EffectTable.Write(value) : null,
            () => EffectSwitches.Now[source, type], isOn => EffectSwitches.Now[source, type] = isOn);

    static IEnumerable<DebugCell> ActiveSkills() =>
    [
        Skill("Fatal_Assault", now =>
            [(now.BashDmgActiveSkill, now.BashDmgSkillEffect), (now.BashChanceActiveSkill, now.BashChanceSkillEffect)]),
        Skill("Golden_Touch", now => [(now.AllGoldActiveSkill, now.AllGoldSkillEffect)]),
        Skill("Blaze", now => [(now.TapDmgActiveSkill, now.TapDmgSkillEffect)]),
        Skill("Rally", now =>
        [
            (now.AllADDmgActiveSkill, now.AllADDmgSkillEffect), (now.AllADSpeedActiveSkill, now.AllADSpeedSkillEffect),
        ]),
        Skill("Mirror_Blade", now => [(now.MirrorBladeDamageActiveSkill, now.MirrorBladeDamage)]),
    ];

    /// <summary>What it gives at its level, and what it gives while it runs.</summary>
    static DebugCell Skill(string name, Func<LogicParameters, (LargeNumber Level, LargeNumber Running)[]> read) => new(
        name,
        () =>
        {
            var values = read(LogicParameters.Instance);
            return $"At its level {string.Join(", ", values.Select(value => EffectTable.Write(value.Level)))}\n"
                + $"Now {string.Join(", ", values.Select(value => EffectTable.Write(value.Running)))}";
        },
        () => EffectSwitches.Now[name], isOn => EffectSwitches.Now[name] = isOn);
}
