using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>Bonuses of the moment: running active skills, a mimic's gift, the sum of all relics.</summary>
public sealed class LogicParameters
{
    public LargeNumber TapDmgLegacyItem;
    public LargeNumber AllLegacyItemBonus;
    public LargeNumber MimicGoldBonus;
    public LargeNumber MimicDamageBonus;

    public static LogicParameters Instance => GameContext.Current.GetOrAdd<LogicParameters>();

    public static void ClearParameter() => GameContext.Current.Set(new LogicParameters());

    // What a running skill gives; 0 while it rests.
    public LargeNumber TapDmgSkillEffect { get; set; }
    public LargeNumber AllADDmgSkillEffect { get; set; }
    public LargeNumber AllADSpeedSkillEffect { get; set; }
    public LargeNumber BashDmgSkillEffect { get; set; }
    public LargeNumber BashChanceSkillEffect { get; set; }
    public LargeNumber AllGoldSkillEffect { get; set; }
    public LargeNumber MirrorBladeDamage { get; set; }

    // What the skills would give at their level; factors are 1 until they are learned.
    public LargeNumber BashChanceActiveSkill { get; set; }
    public LargeNumber AllADSpeedActiveSkill { get => OrOne(field); set; }
    public LargeNumber BashDmgActiveSkill { get => OrOne(field); set; }
    public LargeNumber AllGoldActiveSkill { get => OrOne(field); set; }
    public LargeNumber TapDmgActiveSkill { get => OrOne(field); set; }
    public LargeNumber AllADDmgActiveSkill { get => OrOne(field); set; }
    public LargeNumber MirrorBladeDamageActiveSkill { get => OrOne(field); set; }

    static LargeNumber OrOne(LargeNumber value) => LargeNumberExtra.Get(value, 1);
}
