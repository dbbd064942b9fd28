using static OSTREL.Common.LogicCalculations;

namespace OSTREL.DEBUG;

/// <summary>
/// Every quantity that effects can raise: how it stacks, in words and in the numbers of this moment. The words are the
/// formula's own, and each of them is looked up for the line with the numbers.
/// </summary>
public static partial class EffectTable
{
    /// <param name="Title">The quantity. Its effect is found by the same name.</param>
    /// <param name="Stacking">"def" and the factors, as the live formula joins them.</param>
    /// <param name="Total">The live formula, given def.</param>
    /// <param name="IsWhole">No effect of its own stands behind it: its only factor is the total.</param>
    /// <param name="Format">Of the last factor and the total.</param>
    public sealed record Quantity(
        string Title, string Stacking, Func<LargeNumber> Def, Func<LargeNumber, LargeNumber> Total,
        bool IsWhole = false, string Format = Six)
    {
        public SkillEffectType Type { get; } = EffectNames.TypeOf(Title);
    }

    const string Six = "0.######", Five = "0.#####", Percent = "P1";

    public static readonly Quantity[] All =
    [
        new(
            "allDamage",
            "(def x LI_allDamage x Adv_allDamage x allLegacyItemDamage x LI_damagePerOwnedLegacy x MimicDamageBonus)",
            One, _ => CalculateAllDamage()),
        new(
            "tapDamage", "(def x LI_tapDamage x PS_tapDamage x Adv_tapDamage x blazeEffect)",
            One, _ => CalculateTapDamageParameter()),
        new(
            "allAdventurerDamage",
            "(def x LI_allAdventurerDamage x PS_allAdventurerDamage x Adv_allAdventurerDamage x rallyEffect) ",
            One, _ => CalculateAllAdventureDamage()),
        Both("goodDamage", _ => CalculateGoodDamage()),
        Both("neutralDamage", _ => CalculateNeutralDamage()),
        Both("evilDamage", _ => CalculateEvilDamage()),
        Both("vanDamage", _ => CalculateVanDamage()),
        Both("rearDamage", _ => CalculateRearDamage()),
        new(
            "bashDamage", "(def x LI_bashDamage x PS_bashDamage x Adv_bashDamage x fatalAssaultEffect) ",
            Whole("BASH_DAMAGE_DEFAULT"), _ => CalculateBashDamage()),
        Both("nemesisDamage", CalculateNemesisDamage),
        Both("monsterDamage", CalculateMonsterDamage),
        new(
            "tapDamageFromAdventurers",
            "((def + LI_tapDamageFromAdv + Adv_tapDamageFromAdventurers) x PS_tapDamageFromAdv) ",
            Decimal("TAP_DMG_ADV_DEFAULT"), _ => CalculateTapDamageFromAdventurer()),
        new(
            "allLegacyItemDamage", "(def x LI_allLegacyItemDamageFactor x AllLegacyItemDamageBonus%) ",
            One, CalculateAllLegacyItemDamage, Format: Percent),
        new("humanDamage", "(def x Adv_humanDamage) ", One, _ => CalculateRaceDamage(1, AdventurerType.Race.human)),
        new("elfDamage", "(def x Adv_elfDamage) ", One, _ => CalculateRaceDamage(1, AdventurerType.Race.elf)),
        new("dwarfDamage", "(def x Adv_dwarfDamage) ", One, _ => CalculateRaceDamage(1, AdventurerType.Race.dwarf)),
        new(
            "quessilDamage", "(def x Adv_quessilDamage) ",
            One, _ => CalculateRaceDamage(1, AdventurerType.Race.quessil)),
        new(
            "meleeDamage", "(def x LI_meleeDamage  x Adv_meleeDamage) ",
            One, _ => CalculateJobDamage(1, AdventurerType.Job.fig)),
        Both("mysticDamage", _ => CalculateJobDamage(1, AdventurerType.Job.mag)),
        Both("stealthDamage", _ => CalculateJobDamage(1, AdventurerType.Job.nin)),
        new(
            "allGold", "(def x LI_allGold x PS_allGold x Adv_allGold x goldenTouchEffect)",
            One, _ => CalculateAllGold()),
        new("nemesisGold", "(def x LI_nemesisGold x PS_nemesisGold x Adv_nemesisGold) ", One, CalculateNemesisGold),
        new("jackpotGold", "(def x PS_jackpotGold x Adv_jackpotGold) ", One, _ => CalculateJackpotGold()),
        new("mimicGold", "(def x LI_mimicGold x PS_mimicGold x Adv_mimicGold) ", One, _ => CalculateMimicGold()),
        Both("inactiveGold", CalculateInactiveGold),
        new("PrestigeAP", "(def x LI_prestigeAP) ", One, CalculatePrestigeAP),
        new(
            "bashChance",
            "((def + LI_bashChance + PS_bashChance + Adv_bashChance + fatalAssaultSecondaryEffect) x allProbabilityBoost) ",
            Decimal("BASH_CHANCE_DEFAULT"), _ => CalculateBashChance()),
        new(
            "jackpotChance", "((def + LI_jackpotChance + PS_JackpotChance + Adv_jackpotChance) x allProbabilityBoost) ",
            Decimal("JACKPOT_CHANCE_DEFAULT"), _ => CalculateJackpotChance()),
        new(
            "mimicChance", "((def + LI_mimicChance + Adv_MimicChance) x allProbabilityBoost) ",
            Decimal("MIMIC_CHANCE_DEFAULT"), _ => CalculateMimicChance()),
        new(
            "teleportChance",
            "((def + (LI_teleportChance * teleportBoost) + Adv_teleportChance) x allProbabilityBoost) ",
            Decimal("TELEPORT_CHANCE_DEFAULT"), _ => CalculateTeleportChance(true)),
        new("allProbabilityBoost", "(def x LI_allProbabilityBoost) ", One, CalculateAllProbabilityBoost),
        new("monstersPerStage", "(def + PS_monstersPerStage) ", None, CalculateMonstersPerStage),
        new("monsterHP", "(def + LI_monsterHP) ", None, CalculateMonsterHP, IsWhole: true),
        new(
            "nemesisTimerDuration", "(def + LI_nemesisTimerDuration + Adv_nemesisTimerDuration) ",
            None, _ => CalculateNemesisTimerDuration(0)),
        new("allUpgradeCost", "(def + LI_allUpgradeCost) ", None, CalculateAllUpgradeCost, IsWhole: true),
        new("slotUpgradeCost", "(def + LI_slotUpgradeCost) ", None, CalculateAdvUpgradeCost, IsWhole: true),
        new(
            "allAdventurersSpeed",
            "(def * (1 + Adv_allAdventurersSpeed + LI_allAdventurersSpeed ) * rallySecondaryEffect) ",
            One, CalculateAllAdventurersSpeed),
        new(
            "inactiveProgressCount", "(def + PS_inactiveProgressCount) ",
            Whole("INACTIVE_PROGRESS_COUNT_DEFAULT"), CalculateInactiveProgressCount),
        new(
            "maxMPCap", "(def + LI_maxMPCap + PS_maxMPCap + Adv_maxMPCap + ActiveSkillCount x 35) ",
            None, _ => CalculateMaxMPCap(ActiveSkillCount * MpPerSkill)),
        new(
            "MPRegen", "(def + LI_MPRegen + Adv_MPRegen) x PS_MPRegen) ",
            Decimal("MP_REGEN_DEFAULT"), _ => CalculateMPRegen()),
        new("MPRefund", "(def + LI_MPRefund + Adv_MPRefund) ", None, CalculateMPRefund),
        new("allActiveSkillEffect", "(def x LI_allActiveSkillEffect) ", One, CalculateAllActiveSkillEffect),
        new(
            "fatalAssaultEffect",
            "(def x LI_fatalAssaultEffect x PS_fatalAssaultEffect x AS_bashDamage x allActiveSkillEffect) ",
            One, _ => CalculateFatalAssaultEffect(Moment.BashDmgActiveSkill)),
        new(
            "goldenTouchEffect",
            "(def x LI_goldenTouchEffect x PS_goldenTouchEffect x AS_allGold x allActiveSkillEffect) ",
            One, _ => CalculateGoldenTouchEffect(Moment.AllGoldActiveSkill)),
        new(
            "blazeEffect", "(def x LI_blazeEffect x PS_blazeEffect x AS_tapDamage x allActiveSkillEffect) ",
            One, _ => CalculateBlazeEffect(Moment.TapDmgActiveSkill)),
        new(
            "rallyEffect", "(def x LI_rallyEffect x PS_rallyEffect x AS_allAdventurerDamage x allActiveSkillEffect) ",
            One, _ => CalculateRallyEffect(Moment.AllADDmgActiveSkill)),
        new(
            "mirrorBladeEffect",
            "(def x LI_mirrorBladeEffect x PS_mirrorBladeEffect x Adv_mirrorBladeEffect x AS_mirrorBladeDamage x allActiveSkillEffect) ",
            One, _ => CalculateMirrorBladeEffect(1, Moment.MirrorBladeDamageActiveSkill)),
        new(
            "fatalAssaultSecondaryEffect", "(def + AS_bashChance) ",
            None, _ => CalculateSecondoryFatalAssaultEffect(Moment.BashChanceActiveSkill), IsWhole: true),
        new(
            "rallySecondaryEffect", "(def x AS_allAdventurerSpeed) ",
            One, _ => CalculateSecondoryRallyEffect(Moment.AllADSpeedActiveSkill), IsWhole: true),
        new("allActiveSkillDuration", "(def + LI_allActiveSkillDuration) ", None, CalculateAllActiveSkillDuration),
        Duration("fatalAssaultDuration", 1, CalculateFatalAssaultDuration),
        Duration("goldenTouchDuration", 2, CalculateGoldenTouchDuration),
        Duration("blazeDuration", 3, CalculateBlazeDuration),
        Duration("rallyDuration", 4, CalculateRallyDuration),
        Duration("mirrorBladeDuration", 5, CalculateMirrorBladeDuration),
        new("fatalAssaultMP", "(def + LI_fatalAssaultMP) ", None, CalculateFatalAssaultReductionMp),
        new("goldenTouchMP", "(def + LI_goldenTouchMP) ", None, CalculateGoldenTouchReductionMp),
        new("blazeMP", "(def + LI_blazeMP) ", None, CalculateBlazeReductionMp),
        new("rallyMP", "(def + LI_rallyMP) ", None, CalculateRallyReductionMp),
        new("mirrorBladeMP", "(def + LI_mirrorBladeMP) ", None, CalculateMirrorBladeReductionMp),
        new("mirrorBladeRate", "(def + PS_mirrorBladeRate) ", One, CalculateMirrorBladeRate),
        new(
            "adventurerSkillsMultiplicative", "(def + PS_AdventurerSkillsMult) ",
            One, CalculateAdvSkillsMultiplicative, Format: Percent),
        new(
            "adventurerSkillsAdditive", "(def + PS_AdventurerSkillsAdd) ",
            One, CalculateAdvSkillsAdditive, Format: Percent),
        new("allLegacyDamageEffect", "(def x LI_allLegacyDamageEffect) ", One, CalculateAllLegacyDamageEffect),
        new("allLegacyGoldEffect", "(def x LI_allLegacyGoldEffect) ", One, CalculateAllLegacyGoldEffect),
        new(
            "damagePerOwnedLegacy", "(def x (LI_damagePerOwnedLegacy x LegacyItemsCount)) ",
            One, CalculateDamagePerOwnedLegacy),
        Both("splashDamageFactor", CalculateSplashDamage),
        new(
            "splashCount", "(def + FLOOR(Adv_SplashCount)) ",
            Whole("SPLASH_COUNT_DEFAULT"), def => CalculateSplashCount((int)def), Format: Five),
        new("splashSkip", "(def + FLOOR(Adv_SplashSkip)) ", None, _ => CalculateSplashSkip(0), Format: Five),
        new(
            "mirrorBladeSplashSkip", "(def + PS_mirrorBladeSplashSkip) ",
            None, _ => CalculateMirrorBladeSplashSkip(0), Format: Five),
        new(
            "adventurerSplashCount", "(def + FLOOR(LI_adventurerSplashCount + Adv_adventurerSplashCount)) ",
            Whole("ADV_SPLASH_COUNT_DEFAULT"), def => CalculateAdventurerSplashCount((int)def), Format: Five),
        new(
            "adventurerSplashSkip", "(def + FLOOR(Adv_adventurerSplashSkip)) ",
            Whole("ADV_SPLASH_SKIP_DEFAULT"), def => CalculateAdventurerSplashSkip((int)def), Format: Five),
    ];

    /// <summary>The chances, as shares of 1.</summary>
    public static readonly (string Title, Func<LargeNumber> Value)[] Chances =
    [
        ("jackpot_chance", CalculateJackpotChance), ("teleport_chance", () => CalculateTeleportChance(false)),
        ("mimic_chance", CalculateMimicChance), ("bash_chance", CalculateBashChance),
    ];

    static Quantity Both(string title, Func<LargeNumber, LargeNumber> total) =>
        new(title, $"(def x LI_{title} x Adv_{title}) ", One, total);

    static Quantity Duration(string title, uint skill, Func<LargeNumber, LargeNumber> total) => new(
        title, $"(def + LI_{title} + PS_{title} + allActiveSkillDuration) ",
        () => MasterData.ActiveSkill.GetData(skill).ActiveDuration, total);

    static LargeNumber One() => 1;
    static LargeNumber None() => 0;
    static Func<LargeNumber> Whole(string setting) => () => MasterData.GameIntSetting.GetDataByLabel(setting);
    static Func<LargeNumber> Decimal(string setting) =>
        () => LargeNumberExtra.FromDecimal(MasterData.GameFloatSetting.GetDataByLabel(setting));
}
