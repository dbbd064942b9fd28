using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>Bonuses of the moment: running active skills, a mimic's gift, the sum of all relics.</summary>
[Obsolete(HiddenState.Advice, DiagnosticId = HiddenState.Id)]
public sealed class LogicParameters
{
    public LargeNumber TapDmgLegacyItem;

    public static LogicParameters Instance => GameContext.Current.GetOrAdd<LogicParameters>();

    static Moment Now
    {
        get => LogicCalculations.Now.Moment;
        set => LogicCalculations.Now = LogicCalculations.Now with { Moment = value };
    }

    public LargeNumber AllLegacyItemBonus
    {
        get => LogicCalculations.Now.AllLegacyItemBonus;
        set => LogicCalculations.Now = LogicCalculations.Now with { AllLegacyItemBonus = value };
    }

    public LargeNumber MimicGoldBonus { get => Now.MimicGoldBonus; set => Now = Now with { MimicGoldBonus = value }; }
    public LargeNumber MimicDamageBonus
    {
        get => Now.MimicDamageBonus;
        set => Now = Now with { MimicDamageBonus = value };
    }

    public LargeNumber TapDmgSkillEffect
    {
        get => Now.TapDmgSkillEffect;
        set => Now = Now with { TapDmgSkillEffect = value };
    }

    public LargeNumber AllADDmgSkillEffect
    {
        get => Now.AllADDmgSkillEffect;
        set => Now = Now with { AllADDmgSkillEffect = value };
    }

    public LargeNumber AllADSpeedSkillEffect
    {
        get => Now.AllADSpeedSkillEffect;
        set => Now = Now with { AllADSpeedSkillEffect = value };
    }

    public LargeNumber BashDmgSkillEffect
    {
        get => Now.BashDmgSkillEffect;
        set => Now = Now with { BashDmgSkillEffect = value };
    }

    public LargeNumber BashChanceSkillEffect
    {
        get => Now.BashChanceSkillEffect;
        set => Now = Now with { BashChanceSkillEffect = value };
    }

    public LargeNumber AllGoldSkillEffect
    {
        get => Now.AllGoldSkillEffect;
        set => Now = Now with { AllGoldSkillEffect = value };
    }

    public LargeNumber MirrorBladeDamage { get; set; }

    // What the skills would give at their level; factors are 1 until they are learned.
    public LargeNumber BashChanceActiveSkill { get; set; }
    public LargeNumber AllADSpeedActiveSkill { get => OrOne(field); set; }
    public LargeNumber BashDmgActiveSkill { get => OrOne(field); set; }
    public LargeNumber AllGoldActiveSkill { get => OrOne(field); set; }
    public LargeNumber TapDmgActiveSkill { get => OrOne(field); set; }
    public LargeNumber AllADDmgActiveSkill { get => OrOne(field); set; }
    public LargeNumber MirrorBladeDamageActiveSkill
    {
        get => OrOne(Now.MirrorBladeDamageActiveSkill);
        set => Now = Now with { MirrorBladeDamageActiveSkill = value };
    }

    public static void ClearParameter()
    {
        GameContext.Current.Set(new LogicParameters());
        LogicCalculations.Now = LogicCalculations.Now with { Moment = new(), AllLegacyItemBonus = 0 };
    }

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
