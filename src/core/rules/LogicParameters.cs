using OSTREL.Database.Master;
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

    /// <summary>
    /// What a skill does at its level, whether it runs or not. The fight asks for the blade at any time.
    /// </summary>
    public static void AssignSkillEffectParameters(uint skillId, uint skillLevel)
    {
        if (MasterData.ActiveSkillLevel.FindLevel((int)skillId, (int)skillLevel) is not { } row)
            return;
        var (first, second) = ((LargeNumber)row.EffectParameter1, (LargeNumber)row.EffectParameter2);
        var values = Instance;
        switch ((ActiveSkillType)skillId)
        {
            case ActiveSkillType.FatalAssault:
                (values.BashDmgActiveSkill, values.BashChanceActiveSkill) = (first, second);
                break;
            case ActiveSkillType.GoldenTouch:
                values.AllGoldActiveSkill = first;
                break;
            case ActiveSkillType.Blaze:
                values.TapDmgActiveSkill = first;
                break;
            case ActiveSkillType.Rally:
                (values.AllADDmgActiveSkill, values.AllADSpeedActiveSkill) = (first, second);
                break;
            case ActiveSkillType.MirrorBlade:
                values.MirrorBladeDamageActiveSkill = first;
                break;
        }
    }

    static LargeNumber OrOne(LargeNumber value) => LargeNumberExtra.Get(value, 1);
}
