using OSTREL.Database.Master;
using OSTREL.Shared;
using static OSTREL.Common.SkillEffectType;

namespace OSTREL.Common;

// The guild master's magic points and active skills, and how fast adventurers are.
public sealed partial record Rules
{
    /// <summary>Learned skills each add this much to the maximum.</summary>
    public const int MpPerSkill = 35;

    public LargeNumber MaxMPCap(LargeNumber def) =>
        RoundMultiplier(def + Relics(max_mp_cap, 0) + Board(max_mp_cap, 0) + Skills(max_mp_cap, 0));

    /// <summary>Magic points a minute.</summary>
    public float MPRegen() => (float)RoundMultiplier(
        (Decimal("MP_REGEN_DEFAULT") + Relics(mp_regen, 0) + Skills(mp_regen, 0)) * Board(mp_regen, 1));

    public LargeNumber MPRefund(LargeNumber def) =>
        RoundMultiplier(def + Relics(mp_refund, 0) + Skills(mp_refund, 0));

    public LargeNumber BonusMp(LargeNumber mp, float bonus) => mp * bonus * 0.01 + mp;

    public LargeNumber AllActiveSkillEffect(LargeNumber def) =>
        RoundMultiplier(def * Relics(all_active_skill_effect, 1));

    public LargeNumber FatalAssaultEffect(LargeNumber bashDmgActiveSkill) =>
        SkillPower(fatal_assault_effect, bashDmgActiveSkill);

    public LargeNumber GoldenTouchEffect(LargeNumber allGoldActiveSkill) =>
        SkillPower(golden_touch_effect, allGoldActiveSkill);

    public LargeNumber BlazeEffect(LargeNumber tapDmgActiveSkill) =>
        SkillPower(blaze_effect, tapDmgActiveSkill);

    public LargeNumber RallyEffect(LargeNumber allADDmgActiveSkill) =>
        SkillPower(rally_effect, allADDmgActiveSkill);

    /// <summary>The only active skill that adventurers strengthen too.</summary>
    public LargeNumber MirrorBladeEffect(LargeNumber def, LargeNumber mirrorBladeDamageActiveSkill) =>
        SkillPower(mirror_blade_effect, def * mirrorBladeDamageActiveSkill * Skills(mirror_blade_effect, 1));

    public LargeNumber SecondoryFatalAssaultEffect(LargeNumber bashChanceActiveSkill) =>
        bashChanceActiveSkill;

    public LargeNumber SecondoryRallyEffect(LargeNumber allADSpeedActiveSkill) => allADSpeedActiveSkill;

    public LargeNumber AllActiveSkillDuration(LargeNumber def) =>
        RoundMultiplier(def + Relics(all_active_skill_duration, 0));

    public LargeNumber FatalAssaultDuration(LargeNumber defaultDuration) =>
        SkillDuration(fatal_assault_duration, defaultDuration);

    public LargeNumber GoldenTouchDuration(LargeNumber defaultDuration) =>
        SkillDuration(golden_touch_duration, defaultDuration);

    public LargeNumber BlazeDuration(LargeNumber defaultDuration) =>
        SkillDuration(blaze_duration, defaultDuration);

    public LargeNumber RallyDuration(LargeNumber defaultDuration) =>
        SkillDuration(rally_duration, defaultDuration);

    public LargeNumber MirrorBladeDuration(LargeNumber def) =>
        SkillDuration(mirror_blade_duration, def);

    public LargeNumber FatalAssaultReductionMp(LargeNumber def) => Saving(fatal_assault_MP, def);
    public LargeNumber GoldenTouchReductionMp(LargeNumber def) => Saving(golden_touch_MP, def);
    public LargeNumber BlazeReductionMp(LargeNumber def) => Saving(blaze_MP, def);
    public LargeNumber RallyReductionMp(LargeNumber def) => Saving(rally_MP, def);
    public LargeNumber MirrorBladeReductionMp(LargeNumber def) => Saving(mirror_blade_MP, def);

    /// <summary>Hits a second.</summary>
    public LargeNumber MirrorBladeRate(LargeNumber def) =>
        RoundMultiplier(def + Board(mirror_blade_rate, 0));

    /// <summary>How many times as strong running skills make the party for a while; 1 without any.</summary>
    public LargeNumber LentStrength()
    {
        var own = this with
        {
            Moment = Moment.With(ActiveSkillType.Rally, 0, 0).With(ActiveSkillType.FatalAssault, 0, 0),
        };
        return own.Moment == Moment ? 1 : StrengthOf(this) / StrengthOf(own);

        static LargeNumber StrengthOf(Rules rules) =>
            rules.AllAdventureDamage() * rules.AllAdventurersSpeed(1) * Pace.AverageFactor(rules, isBoss: false);
    }

    public LargeNumber AllAdventurersSpeed(LargeNumber def) => RoundMultiplier(
        def * (1 + Relics(all_adventurers_speed, 0) + Skills(all_adventurers_speed, 0))
        * OrOne(Moment.AllADSpeedSkillEffect));

    public float AttackInterval(float interval, float intervalCoefficient) =>
        interval / (float)AllAdventurersSpeed(1) * intervalCoefficient;

    /// <summary>What the skill board adds to the adventurers' skills that multiply.</summary>
    public LargeNumber AdvSkillsMultiplicative(LargeNumber def) =>
        RoundMultiplier(def + Board(adventurer_skills_multiplicative, 0));

    /// <summary>What the skill board adds to the adventurers' skills that add.</summary>
    public LargeNumber AdvSkillsAdditive(LargeNumber def) =>
        RoundMultiplier(def + Board(adventurer_skills_additive, 0));

    LargeNumber SkillPower(SkillEffectType type, LargeNumber ofLevel) =>
        RoundMultiplier(Relics(type, 1) * Board(type, 1) * ofLevel * AllActiveSkillEffect(1));

    LargeNumber SkillDuration(SkillEffectType type, LargeNumber ofSkill) =>
        RoundMultiplier(ofSkill + Relics(type, 0) + Board(type, 0) + AllActiveSkillDuration(0));

    LargeNumber Saving(SkillEffectType type, LargeNumber def) => RoundMultiplier(def + Relics(type, 0));
}
