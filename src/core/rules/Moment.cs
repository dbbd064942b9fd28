using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>What helps for a while: a running active skill, a mimic's gift. 0 while there is none.</summary>
public sealed record Moment
{
    public LargeNumber MimicGoldBonus { get; init; }
    public LargeNumber MimicDamageBonus { get; init; }
    public LargeNumber TapDmgSkillEffect { get; init; }
    public LargeNumber AllADDmgSkillEffect { get; init; }
    public LargeNumber AllADSpeedSkillEffect { get; init; }
    public LargeNumber BashDmgSkillEffect { get; init; }
    public LargeNumber BashChanceSkillEffect { get; init; }
    public LargeNumber AllGoldSkillEffect { get; init; }

    /// <summary>What the mirror blade would do at its level. The fight asks for it at any time.</summary>
    public LargeNumber MirrorBladeDamageActiveSkill { get; init; }

    /// <summary>An active skill begins with what it raises, or ends with 0. The mirror blade raises nothing.</summary>
    public Moment With(ActiveSkillType skill, LargeNumber first, LargeNumber second) => skill switch
    {
        ActiveSkillType.FatalAssault => this with { BashDmgSkillEffect = first, BashChanceSkillEffect = second },
        ActiveSkillType.GoldenTouch => this with { AllGoldSkillEffect = first },
        ActiveSkillType.Blaze => this with { TapDmgSkillEffect = first },
        ActiveSkillType.Rally => this with { AllADDmgSkillEffect = first, AllADSpeedSkillEffect = second },
        _ => this,
    };
}
