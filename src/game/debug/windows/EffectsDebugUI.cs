namespace OSTREL.DEBUG;

/// <summary>How every quantity of the rules comes about now, and what each source adds to it.</summary>
[Tool("Effects", NeedsRun = true)]
public sealed class EffectsDebugUI() : DebugCellsUI(
    "Effects", height: 1760,
    ("Formulas", EffectTable.All.Select(it => new DebugCell(it.Title, () => EffectTable.Describe(RunValues.Now, it)))),
    ("Skills", ActiveSkills()), ("Board", Of(EffectSource.SkillBoard)), ("People", Of(EffectSource.Adventurers)),
    ("Relics", Of(EffectSource.Relics)))
{
    /// <summary>What a source does not raise is left out.</summary>
    static IEnumerable<DebugCell> Of(EffectSource source) =>
        from type in Enum.GetValues<SkillEffectType>()[1..^1]
        select new DebugCell(
            $"{type}",
            () => EffectSwitches.ValueOf(RunValues.Now.Rules, source, type) is var value
                && (value != 0 || EffectSwitches.Now.IsOff(source, type)) ? EffectTable.Write(value) : null,
            () => EffectSwitches.Now[source, type], isOn => EffectSwitches.Now[source, type] = isOn);

    static IEnumerable<DebugCell> ActiveSkills() =>
    [
        Skill("Fatal_Assault", ActiveSkillType.FatalAssault, run => [
            run.Rules.Moment.BashDmgSkillEffect, run.Rules.Moment.BashChanceSkillEffect,
        ]),
        Skill("Golden_Touch", ActiveSkillType.GoldenTouch, run => [run.Rules.Moment.AllGoldSkillEffect]),
        Skill("Blaze", ActiveSkillType.Blaze, run => [run.Rules.Moment.TapDmgSkillEffect]),
        Skill("Rally", ActiveSkillType.Rally, run => [
            run.Rules.Moment.AllADDmgSkillEffect, run.Rules.Moment.AllADSpeedSkillEffect,
        ]),
        Skill("Mirror_Blade", ActiveSkillType.MirrorBlade, run => [run.BladeDamage]),
    ];

    /// <summary>What it gives at its level, and what it gives while it runs.</summary>
    static DebugCell Skill(string name, ActiveSkillType skill, Func<RunValues, LargeNumber[]> read) => new(
        name,
        () =>
        {
            var running = read(RunValues.Now);
            var (first, second) = RunValues.Now.AtLevel(skill);
            LargeNumber[] atLevel = running.Length > 1 ? [first, second] : [first];
            return $"At its level {string.Join(", ", atLevel.Select(value => EffectTable.Write(value)))}\n"
                + $"Now {string.Join(", ", running.Select(value => EffectTable.Write(value)))}";
        },
        () => EffectSwitches.Now[name], isOn => EffectSwitches.Now[name] = isOn);
}
