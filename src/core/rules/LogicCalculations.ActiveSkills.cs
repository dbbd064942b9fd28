using OSTREL.Shared;
using static OSTREL.Common.SkillEffectType;

namespace OSTREL.Common;

// The guild master's magic points and active skills, and how fast adventurers are.
public static partial class LogicCalculations
{
    /// <summary>Learned skills each add this much to the maximum.</summary>
    public const int MpPerSkill = 35;

    public static LargeNumber CalculateMaxMPCap(LargeNumber def) =>
        RoundMultiplier(def + Relics(max_mp_cap, 0) + Board(max_mp_cap, 0) + Skills(max_mp_cap, 0));

    /// <summary>Magic points a minute.</summary>
    public static float CalculateMPRegen() => (float)RoundMultiplier(
        (Decimal("MP_REGEN_DEFAULT") + Relics(mp_regen, 0) + Skills(mp_regen, 0)) * Board(mp_regen, 1));

    public static LargeNumber CalculateMPRefund(LargeNumber def) =>
        RoundMultiplier(def + Relics(mp_refund, 0) + Skills(mp_refund, 0));

    public static LargeNumber CalculateBonusMp(LargeNumber mp, float bonus) => mp * bonus * 0.01 + mp;

    public static LargeNumber CalculateAllActiveSkillEffect(LargeNumber def) =>
        RoundMultiplier(def * Relics(all_active_skill_effect, 1));

    public static LargeNumber CalculateFatalAssaultEffect(LargeNumber bashDmgActiveSkill) =>
        SkillPower(fatal_assault_effect, bashDmgActiveSkill);

    public static LargeNumber CalculateGoldenTouchEffect(LargeNumber allGoldActiveSkill) =>
        SkillPower(golden_touch_effect, allGoldActiveSkill);

    public static LargeNumber CalculateBlazeEffect(LargeNumber tapDmgActiveSkill) =>
        SkillPower(blaze_effect, tapDmgActiveSkill);

    public static LargeNumber CalculateRallyEffect(LargeNumber allADDmgActiveSkill) =>
        SkillPower(rally_effect, allADDmgActiveSkill);

    /// <summary>The only active skill that adventurers strengthen too.</summary>
    public static LargeNumber CalculateMirrorBladeEffect(LargeNumber def, LargeNumber mirrorBladeDamageActiveSkill) =>
        SkillPower(mirror_blade_effect, def * mirrorBladeDamageActiveSkill * Skills(mirror_blade_effect, 1));

    public static LargeNumber CalculateSecondoryFatalAssaultEffect(LargeNumber bashChanceActiveSkill) =>
        bashChanceActiveSkill;

    public static LargeNumber CalculateSecondoryRallyEffect(LargeNumber allADSpeedActiveSkill) => allADSpeedActiveSkill;

    public static LargeNumber CalculateAllActiveSkillDuration(LargeNumber def) =>
        RoundMultiplier(def + Relics(all_active_skill_duration, 0));

    public static LargeNumber CalculateFatalAssaultDuration(LargeNumber defaultDuration) =>
        SkillDuration(fatal_assault_duration, defaultDuration);

    public static LargeNumber CalculateGoldenTouchDuration(LargeNumber defaultDuration) =>
        SkillDuration(golden_touch_duration, defaultDuration);

    public static LargeNumber CalculateBlazeDuration(LargeNumber defaultDuration) =>
        SkillDuration(blaze_duration, defaultDuration);

    public static LargeNumber CalculateRallyDuration(LargeNumber defaultDuration) =>
        SkillDuration(rally_duration, defaultDuration);

    public static LargeNumber CalculateMirrorBladeDuration(LargeNumber def) =>
        SkillDuration(mirror_blade_duration, def);

    public static LargeNumber CalculateFatalAssaultReductionMp(LargeNumber def) => Saving(fatal_assault_MP, def);
    public static LargeNumber CalculateGoldenTouchReductionMp(LargeNumber def) => Saving(golden_touch_MP, def);
    public static LargeNumber CalculateBlazeReductionMp(LargeNumber def) => Saving(blaze_MP, def);
    public static LargeNumber CalculateRallyReductionMp(LargeNumber def) => Saving(rally_MP, def);
    public static LargeNumber CalculateMirrorBladeReductionMp(LargeNumber def) => Saving(mirror_blade_MP, def);

    /// <summary>Hits a second.</summary>
    public static LargeNumber CalculateMirrorBladeRate(LargeNumber def) =>
        RoundMultiplier(def + Board(mirror_blade_rate, 0));

    public static LargeNumber CalculateAllAdventurersSpeed(LargeNumber def) => RoundMultiplier(
        def * (1 + Relics(all_adventurers_speed, 0) + Skills(all_adventurers_speed, 0))
        * OrOne(Moment.AllADSpeedSkillEffect));

    public static float CalculateAttackInterval(float interval, float intervalCoefficient) =>
        interval / (float)CalculateAllAdventurersSpeed(1) * intervalCoefficient;

    /// <summary>What the skill board adds to the adventurers' skills that multiply.</summary>
    public static LargeNumber CalculateAdvSkillsMultiplicative(LargeNumber def) =>
        RoundMultiplier(def + Board(adventurer_skills_multiplicative, 0));

    /// <summary>What the skill board adds to the adventurers' skills that add.</summary>
    public static LargeNumber CalculateAdvSkillsAdditive(LargeNumber def) =>
        RoundMultiplier(def + Board(adventurer_skills_additive, 0));

    static LargeNumber SkillPower(SkillEffectType type, LargeNumber ofLevel) =>
        RoundMultiplier(Relics(type, 1) * Board(type, 1) * ofLevel * CalculateAllActiveSkillEffect(1));

    static LargeNumber SkillDuration(SkillEffectType type, LargeNumber ofSkill) =>
        RoundMultiplier(ofSkill + Relics(type, 0) + Board(type, 0) + CalculateAllActiveSkillDuration(0));

    static LargeNumber Saving(SkillEffectType type, LargeNumber def) => RoundMultiplier(def + Relics(type, 0));
}
