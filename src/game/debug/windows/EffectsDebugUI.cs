using OSTREL.Common;
using OSTREL.InGame;
using OSTREL.Shared;

namespace OSTREL.DEBUG;

/// <summary>How every quantity of the rules comes about now, and what each source adds to it.</summary>
[Tool("Effects", NeedsRun = true)]
public sealed class EffectsDebugUI() : DebugCellsUI(
    "Effects", height: 1640,
    ("Formulas", EffectTable.All.Select(it => new DebugCell(it.Title, () => EffectTable.Describe(it)))),
    ("Skills", ActiveSkills()),
    ("Board", Of(type => SkillBoardEffect.GetValue(type, 0))),
    ("People", Of(type => AdventurerSkillEffects.GetTotalValue(type, 0))),
    ("Relics", Of(type => LegacyItemEffects.GetEffectValue(type, isTeleportBoost: false))))
{
    protected override void Refresh()
    {
        DebugRunner.Ask(world => EffectTable.ActiveSkillCount =
            world.Entities.Count<PlayerActiveSkillState>(skill => skill.Level > 0));
        base.Refresh();
    }

    /// <summary>What a source does not raise is left out.</summary>
    static IEnumerable<DebugCell> Of(Func<SkillEffectType, LargeNumber> value) =>
        Enum.GetValues<SkillEffectType>()[1..^1].Select(type => new DebugCell(
            $"{type}", () => value(type) is var now && now != 0 ? EffectTable.Write(now) : null));

    /// <summary>What each would give at its level, and what it gives while it runs.</summary>
    static IEnumerable<DebugCell> ActiveSkills() =>
    [
        Skill("bashDamage", now => (now.BashDmgActiveSkill, now.BashDmgSkillEffect)),
        Skill("bashChance", now => (now.BashChanceActiveSkill, now.BashChanceSkillEffect)),
        Skill("allGold", now => (now.AllGoldActiveSkill, now.AllGoldSkillEffect)),
        Skill("tapDamage", now => (now.TapDmgActiveSkill, now.TapDmgSkillEffect)),
        Skill("allAdventurerDamage", now => (now.AllADDmgActiveSkill, now.AllADDmgSkillEffect)),
        Skill("allAdventurerSpeed", now => (now.AllADSpeedActiveSkill, now.AllADSpeedSkillEffect)),
        Skill("mirrorBladeDamage", now => (now.MirrorBladeDamageActiveSkill, now.MirrorBladeDamage)),
    ];

    static DebugCell Skill(string title, Func<LogicParameters, (LargeNumber Learned, LargeNumber Running)> read) =>
        new(title, () =>
        {
            var (learned, running) = read(LogicParameters.Instance);
            return $"{EffectTable.Write(learned)} at its level, {EffectTable.Write(running)} now";
        });
}
