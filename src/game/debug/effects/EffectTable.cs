/*
 * Pairs each quantity's formula in words with a delegate that runs the real one on Rules. The rows
 * are built once, when the class is first used, but Def and Total are delegates, so settings and
 * run values are read anew at each call. Describe calls Def, hands the result to Total and swaps
 * the names in Stacking for numbers; words and delegate state one formula twice and have to be
 * changed together. Both and Duration build rows of a common shape, and One, None, Whole and
 * Decimal supply bases. Chances is a shorter list that asks Rules directly, with
 * TeleportChance(false) where the row in All passes true.
 */
using static OSTREL.Database.Master.ActiveSkillType;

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
        string Title, string Stacking, Func<LargeNumber> Def, Func<RunValues, LargeNumber, LargeNumber> Total,
        bool IsWhole = false, string Format = Six)
    {
        /// <summary>
        /// Worked out once, when the row is built, so a copy made by "with" and a new Title would
        /// keep the old Type. Everything looked up by prefix depends on it: for
        /// tapDamageFromAdventurers, the word LI_tapDamageFromAdv is not read as a name, but
        /// fetches the relic value of this Type. A Title that leads to another effect would
        /// therefore put that effect's numbers into the line. Since the rows are static, an
        /// exception from TypeOf would make the whole class unusable.
        /// </summary>
        public SkillEffectType Type { get; } = EffectNames.TypeOf(Title);
    }

    /// <summary>
    /// Six and Five round to that many decimals and drop closing zeros: with Six, 1.5 stays 1.5 and
    /// 0.1234567 becomes 0.123457. Percent multiplies by 100 and keeps one decimal, so 1.25 reads
    /// 125.0 %. Describe compares a row's format with Percent to decide on its last factor, so a
    /// different percentage format would leave that factor a plain number. Factors in a row with
    /// Five are still written with Six, unless the row is whole. From an exponent of 15 on, Write
    /// ignores the format.
    /// </summary>
    const string Six = "0.######", Five = "0.#####", Percent = "P1";

    /// <summary>
    /// A name in Stacking must be one that FactorOf knows, except def and the names in a whole row:
    /// monsterHP with a total of 5 reads 0 + 5 = 5, its factor being the total itself. The plus
    /// signs matter, since they decide whether a missing value reads 0 or 1. Digits are plain text:
    /// the 35 in maxMPCap is printed as it stands, while the formula multiplies by
    /// Rules.MpPerSkill, so the two are kept in step by hand. TotalOf takes the first row of a
    /// Type, so a second row for the same effect would not be reached there.
    /// </summary>
    public static readonly Quantity[] All =
    [
        new(
            "allDamage",
            "(def x LI_allDamage x Adv_allDamage x allLegacyItemDamage x LI_damagePerOwnedLegacy x MimicDamageBonus)",
            One, (run, _) => run.Rules.AllDamage()),
        new(
            "tapDamage", "(def x LI_tapDamage x PS_tapDamage x Adv_tapDamage x blazeEffect)",
            One, (run, _) => run.Rules.TapDamageParameter()),
        new(
            "allAdventurerDamage",
            "(def x LI_allAdventurerDamage x PS_allAdventurerDamage x Adv_allAdventurerDamage x rallyEffect) ",
            One, (run, _) => run.Rules.AllAdventureDamage()),
        Both("goodDamage", (run, _) => run.Rules.GoodDamage()),
        Both("neutralDamage", (run, _) => run.Rules.NeutralDamage()),
        Both("evilDamage", (run, _) => run.Rules.EvilDamage()),
        Both("vanDamage", (run, _) => run.Rules.VanDamage()),
        Both("rearDamage", (run, _) => run.Rules.RearDamage()),
        new(
            "bashDamage", "(def x LI_bashDamage x PS_bashDamage x Adv_bashDamage x fatalAssaultEffect) ",
            Whole("BASH_DAMAGE_DEFAULT"), (run, _) => run.Rules.BashDamage()),
        Both("nemesisDamage", (run, def) => run.Rules.NemesisDamage(def)),
        Both("monsterDamage", (run, def) => run.Rules.MonsterDamage(def)),
        new(
            "tapDamageFromAdventurers",
            "((def + LI_tapDamageFromAdv + Adv_tapDamageFromAdventurers) x PS_tapDamageFromAdv) ",
            Decimal("TAP_DMG_ADV_DEFAULT"), (run, _) => run.Rules.TapDamageFromAdventurer()),
        new(
            "allLegacyItemDamage", "(def x LI_allLegacyItemDamageFactor x AllLegacyItemDamageBonus%) ",
            One, (run, def) => run.Rules.AllLegacyItemDamage(def), Format: Percent),
        new(
            "humanDamage", "(def x Adv_humanDamage) ",
            One, (run, _) => run.Rules.RaceDamage(1, AdventurerType.Race.human)),
        new("elfDamage", "(def x Adv_elfDamage) ", One, (run, _) => run.Rules.RaceDamage(1, AdventurerType.Race.elf)),
        new(
            "dwarfDamage", "(def x Adv_dwarfDamage) ",
            One, (run, _) => run.Rules.RaceDamage(1, AdventurerType.Race.dwarf)),
        new(
            "quessilDamage", "(def x Adv_quessilDamage) ",
            One, (run, _) => run.Rules.RaceDamage(1, AdventurerType.Race.quessil)),
        new(
            "meleeDamage", "(def x LI_meleeDamage  x Adv_meleeDamage) ",
            One, (run, _) => run.Rules.JobDamage(1, AdventurerType.Job.fig)),
        Both("mysticDamage", (run, _) => run.Rules.JobDamage(1, AdventurerType.Job.mag)),
        Both("stealthDamage", (run, _) => run.Rules.JobDamage(1, AdventurerType.Job.nin)),
        new(
            "allGold", "(def x LI_allGold x PS_allGold x Adv_allGold x goldenTouchEffect)",
            One, (run, _) => run.Rules.AllGold()),
        new(
            "nemesisGold", "(def x LI_nemesisGold x PS_nemesisGold x Adv_nemesisGold) ",
            One, (run, def) => run.Rules.NemesisGold(def)),
        new("jackpotGold", "(def x PS_jackpotGold x Adv_jackpotGold) ", One, (run, _) => run.Rules.JackpotGold()),
        new(
            "mimicGold", "(def x LI_mimicGold x PS_mimicGold x Adv_mimicGold) ",
            One, (run, _) => run.Rules.MimicGold()),
        Both("inactiveGold", (run, def) => run.Rules.InactiveGold(def)),
        new("PrestigeAP", "(def x LI_prestigeAP) ", One, (run, def) => run.Rules.PrestigeAP(def)),
        new(
            "bashChance",
            "((def + LI_bashChance + PS_bashChance + Adv_bashChance + fatalAssaultSecondaryEffect) "
                + "x allProbabilityBoost) ",
            Decimal("BASH_CHANCE_DEFAULT"), (run, _) => run.Rules.BashChance()),
        new(
            "jackpotChance", "((def + LI_jackpotChance + PS_JackpotChance + Adv_jackpotChance) x allProbabilityBoost) ",
            Decimal("JACKPOT_CHANCE_DEFAULT"), (run, _) => run.Rules.JackpotChance()),
        new(
            "mimicChance", "((def + LI_mimicChance + Adv_MimicChance) x allProbabilityBoost) ",
            Decimal("MIMIC_CHANCE_DEFAULT"), (run, _) => run.Rules.MimicChance()),
        new(
            "teleportChance",
            "((def + (LI_teleportChance * teleportBoost) + Adv_teleportChance) x allProbabilityBoost) ",
            Decimal("TELEPORT_CHANCE_DEFAULT"), (run, _) => run.Rules.TeleportChance(true)),
        new(
            "allProbabilityBoost", "(def x LI_allProbabilityBoost) ",
            One, (run, def) => run.Rules.AllProbabilityBoost(def)),
        new("monstersPerStage", "(def + PS_monstersPerStage) ", None, (run, def) => run.Rules.MonstersPerStage(def)),
        new("monsterHP", "(def + LI_monsterHP) ", None, (run, def) => run.Rules.MonsterHP(def), IsWhole: true),
        new(
            "nemesisTimerDuration", "(def + LI_nemesisTimerDuration + Adv_nemesisTimerDuration) ",
            None, (run, _) => run.Rules.NemesisTimerDuration(0)),
        new(
            "allUpgradeCost", "(def + LI_allUpgradeCost) ",
            None, (run, def) => run.Rules.AllUpgradeCost(def), IsWhole: true),
        new(
            "slotUpgradeCost", "(def + LI_slotUpgradeCost) ",
            None, (run, def) => run.Rules.AdvUpgradeCost(def), IsWhole: true),
        new(
            "allAdventurersSpeed",
            "(def * (1 + Adv_allAdventurersSpeed + LI_allAdventurersSpeed ) * rallySecondaryEffect) ",
            One, (run, def) => run.Rules.AllAdventurersSpeed(def)),
        new(
            "inactiveProgressCount", "(def + PS_inactiveProgressCount) ",
            Whole("INACTIVE_PROGRESS_COUNT_DEFAULT"), (run, def) => run.Rules.InactiveProgressCount(def)),
        new(
            "maxMPCap", "(def + LI_maxMPCap + PS_maxMPCap + Adv_maxMPCap + ActiveSkillCount x 35) ",
            None, (run, _) => run.Rules.MaxMPCap(run.SkillLevels.Count * Rules.MpPerSkill)),
        new(
            "MPRegen", "(def + LI_MPRegen + Adv_MPRegen) x PS_MPRegen) ",
            Decimal("MP_REGEN_DEFAULT"), (run, _) => run.Rules.MPRegen()),
        new("MPRefund", "(def + LI_MPRefund + Adv_MPRefund) ", None, (run, def) => run.Rules.MPRefund(def)),
        new(
            "allActiveSkillEffect", "(def x LI_allActiveSkillEffect) ",
            One, (run, def) => run.Rules.AllActiveSkillEffect(def)),
        new(
            "fatalAssaultEffect",
            "(def x LI_fatalAssaultEffect x PS_fatalAssaultEffect x AS_bashDamage x allActiveSkillEffect) ",
            One, (run, _) => run.Rules.FatalAssaultEffect(run.AtLevel(FatalAssault).First)),
        new(
            "goldenTouchEffect",
            "(def x LI_goldenTouchEffect x PS_goldenTouchEffect x AS_allGold x allActiveSkillEffect) ",
            One, (run, _) => run.Rules.GoldenTouchEffect(run.AtLevel(GoldenTouch).First)),
        new(
            "blazeEffect", "(def x LI_blazeEffect x PS_blazeEffect x AS_tapDamage x allActiveSkillEffect) ",
            One, (run, _) => run.Rules.BlazeEffect(run.AtLevel(Blaze).First)),
        new(
            "rallyEffect", "(def x LI_rallyEffect x PS_rallyEffect x AS_allAdventurerDamage x allActiveSkillEffect) ",
            One, (run, _) => run.Rules.RallyEffect(run.AtLevel(Rally).First)),
        new(
            "mirrorBladeEffect",
            "(def x LI_mirrorBladeEffect x PS_mirrorBladeEffect x Adv_mirrorBladeEffect x AS_mirrorBladeDamage "
                + "x allActiveSkillEffect) ",
            One, (run, _) => run.Rules.MirrorBladeEffect(1, run.AtLevel(MirrorBlade).First)),
        new(
            "fatalAssaultSecondaryEffect", "(def + AS_bashChance) ",
            None, (run, _) => run.Rules.SecondoryFatalAssaultEffect(run.AtLevel(FatalAssault).Second), IsWhole: true),
        new(
            "rallySecondaryEffect", "(def x AS_allAdventurerSpeed) ",
            One, (run, _) => run.Rules.SecondoryRallyEffect(run.AtLevel(Rally).Second), IsWhole: true),
        new(
            "allActiveSkillDuration", "(def + LI_allActiveSkillDuration) ",
            None, (run, def) => run.Rules.AllActiveSkillDuration(def)),
        Duration("fatalAssaultDuration", 1, (run, def) => run.Rules.FatalAssaultDuration(def)),
        Duration("goldenTouchDuration", 2, (run, def) => run.Rules.GoldenTouchDuration(def)),
        Duration("blazeDuration", 3, (run, def) => run.Rules.BlazeDuration(def)),
        Duration("rallyDuration", 4, (run, def) => run.Rules.RallyDuration(def)),
        Duration("mirrorBladeDuration", 5, (run, def) => run.Rules.MirrorBladeDuration(def)),
        new("fatalAssaultMP", "(def + LI_fatalAssaultMP) ", None, (run, def) => run.Rules.FatalAssaultReductionMp(def)),
        new("goldenTouchMP", "(def + LI_goldenTouchMP) ", None, (run, def) => run.Rules.GoldenTouchReductionMp(def)),
        new("blazeMP", "(def + LI_blazeMP) ", None, (run, def) => run.Rules.BlazeReductionMp(def)),
        new("rallyMP", "(def + LI_rallyMP) ", None, (run, def) => run.Rules.RallyReductionMp(def)),
        new("mirrorBladeMP", "(def + LI_mirrorBladeMP) ", None, (run, def) => run.Rules.MirrorBladeReductionMp(def)),
        new("mirrorBladeRate", "(def + PS_mirrorBladeRate) ", One, (run, def) => run.Rules.MirrorBladeRate(def)),
        new(
            "adventurerSkillsMultiplicative", "(def + PS_AdventurerSkillsMult) ",
            One, (run, def) => run.Rules.AdvSkillsMultiplicative(def), Format: Percent),
        new(
            "adventurerSkillsAdditive", "(def + PS_AdventurerSkillsAdd) ",
            One, (run, def) => run.Rules.AdvSkillsAdditive(def), Format: Percent),
        new(
            "allLegacyDamageEffect", "(def x LI_allLegacyDamageEffect) ",
            One, (run, def) => run.Rules.AllLegacyDamageEffect(def)),
        new(
            "allLegacyGoldEffect", "(def x LI_allLegacyGoldEffect) ",
            One, (run, def) => run.Rules.AllLegacyGoldEffect(def)),
        new(
            "damagePerOwnedLegacy", "(def x (LI_damagePerOwnedLegacy x LegacyItemsCount)) ",
            One, (run, def) => run.Rules.DamagePerOwnedLegacy(def)),
        Both("splashDamageFactor", (run, def) => run.Rules.SplashDamage(def)),
        new(
            "splashCount", "(def + FLOOR(Adv_SplashCount)) ",
            Whole("SPLASH_COUNT_DEFAULT"), (run, def) => run.Rules.SplashCount((int)def), Format: Five),
        new("splashSkip", "(def + FLOOR(Adv_SplashSkip)) ", None, (run, _) => run.Rules.SplashSkip(0), Format: Five),
        new(
            "mirrorBladeSplashSkip", "(def + PS_mirrorBladeSplashSkip) ",
            None, (run, _) => run.Rules.MirrorBladeSplashSkip(0), Format: Five),
        new(
            "adventurerSplashCount", "(def + FLOOR(LI_adventurerSplashCount + Adv_adventurerSplashCount)) ",
            Whole("ADV_SPLASH_COUNT_DEFAULT"), (run, def) => run.Rules.AdventurerSplashCount((int)def), Format: Five),
        new(
            "adventurerSplashSkip", "(def + FLOOR(Adv_adventurerSplashSkip)) ",
            Whole("ADV_SPLASH_SKIP_DEFAULT"), (run, def) => run.Rules.AdventurerSplashSkip((int)def), Format: Five),
    ];

    /// <summary>The chances, as shares of 1.</summary>
    public static readonly (string Title, Func<Rules, LargeNumber> Value)[] Chances =
    [
        ("jackpot_chance", rules => rules.JackpotChance()), ("teleport_chance", rules => rules.TeleportChance(false)),
        ("mimic_chance", rules => rules.MimicChance()), ("bash_chance", rules => rules.BashChance()),
    ];

    /// <summary>
    /// For products of a base of 1, a relic factor and an adventurer factor. The title is spelled
    /// into both names, so "goodDamage" gives (def x LI_goodDamage x Adv_goodDamage), and with 2
    /// from relics and 1.5 from adventurers the line begins 1 x 2 x 1.5. What follows the equals
    /// sign is whatever the given delegate returns. A quantity that the skill board raises as well,
    /// or whose base is a setting, needs a row written out in full, because neither would show
    /// here.
    /// </summary>
    static Quantity Both(string title, Func<RunValues, LargeNumber, LargeNumber> total) =>
        new(title, $"(def x LI_{title} x Adv_{title}) ", One, total);

    /// <summary>
    /// For sums of a skill's own duration, a relic, the skill board and the bonus that the skills
    /// share. With a base of 30, 10 from a relic, nothing from the board and a shared 5, the line
    /// begins 30 + 10 + 0 + 5. The number is the skill's key in MasterData.ActiveSkill and must
    /// belong to the same skill as the method in the delegate, since the base found by it is passed
    /// on to that method. The last name has to keep its spelling: FactorOf matches it exactly and
    /// asks for the bonus on a base of 0, so that no base is counted twice.
    /// </summary>
    static Quantity Duration(string title, uint skill, Func<RunValues, LargeNumber, LargeNumber> total) => new(
        title, $"(def + LI_{title} + PS_{title} + allActiveSkillDuration) ",
        () => MasterData.ActiveSkill.GetData(skill).ActiveDuration, total);

    /// <summary>
    /// The base that leaves a product unchanged. Some sums start from it too:
    /// adventurerSkillsAdditive with 0.25 from the board reads 1 + 25.0 % = 125.0 % when its rule
    /// adds the two. Rows such as humanDamage drop def and write the 1 into their call again, so a
    /// new base there has to be set in both places.
    /// </summary>
    static LargeNumber One() => 1;
    /// <summary>
    /// The base that leaves a sum unchanged. In a product it would print 0 as the first factor, and
    /// in rows that pass def on, the rule would be worked out from 0. Whole rows with a plus rely
    /// on it, because their one factor is already the total.
    /// </summary>
    static LargeNumber None() => 0;
    /// <summary>
    /// Gives back a function instead of a number, so the setting is looked up when a line is
    /// written and not while the static table is being built. The label is a plain string that the
    /// compiler cannot check. The splash rows that use it turn def back into an int for their rule,
    /// while bashDamage does not pass it on, so there it fills in the word def and nothing more.
    /// </summary>
    static Func<LargeNumber> Whole(string setting) => () => MasterData.GameIntSetting.GetDataByLabel(setting);
    /// <summary>
    /// Read as late as Whole, but from the fractional settings, whose values go through FromDecimal
    /// to become a LargeNumber. The rows that use it, the four chances, tapDamageFromAdventurers
    /// and MPRegen, do not hand def to their rule. The setting thus appears as the first number of
    /// the line without touching the total, and its label has to name the base that the rule itself
    /// starts from, or the line would not add up.
    /// </summary>
    static Func<LargeNumber> Decimal(string setting) =>
        () => LargeNumberExtra.FromDecimal(MasterData.GameFloatSetting.GetDataByLabel(setting));
}
