/*
 * Makes rows out of lists of words. Words cuts a text apart, the place of a word becomes its order
 * within the category, NameOf gives what is shown, and TypeOf finds the effect through
 * EffectNames, which ignores case and underscores. That search wants exactly one match and throws
 * otherwise, so a misspelt word fails instead of switching nothing. The delegates ask for
 * EffectSwitches.Now on each use and keep no state of their own.
 */
namespace OSTREL.DEBUG;

/// <summary>
/// The console's rows about single effects. Their names say which effect they mean; where they do not, it stands
/// behind "=". Two switches of one effect move together.
/// </summary>
static class EffectRows
{
    /// <summary>
    /// These names are themselves the keys in EffectSwitches, and no effect type is looked up.
    /// EffectSwitchRunner asks for "Mirror_Blade" by the same spelling, so a new name has to be
    /// changed there as well.
    /// </summary>
    const string Skills = "Fatal_Assault Golden_Touch Blaze Rally Mirror_Blade";

    /// <summary>
    /// PS_tap_damage means tap_damage, what follows the first underscore.
    /// PS_bash_chance=bash_damage shows PS_bash_chance but switches bash_damage, and so shares its
    /// state with PS_bash_damage.
    /// </summary>
    const string SkillBoard = """
        PS_tap_damage PS_tap_damage_from_adventurers PS_mimic_gold PS_bash_damage PS_bash_chance=bash_damage
        PS_blaze_effect PS_blaze_duration=blaze_effect PS_nemesis_gold PS_all_adventurer_damage
        PS_adventurer_damage_mult=adventurer_skills_multiplicative PS_adventuer_damage_add=adventurer_skills_additive
        PS_rally_effect PS_rally_duration PS_mirror_blade_effect PS_mirror_blade_rate PS_max_mp_cap PS_mp_regen
        PS_mirror_blade_duration PS_mirror_blade_splashSkip PS_all_gold PS_Jackpot_gold PS_fatal_assault_effect
        PS_fatal_assault_duration PS_jackpot_chance PS_golden_touch_effect PS_golden_touch_duration
        PS_monsters_perStage PS_inactive_progress_count
        """;

    /// <summary>
    /// Adv_maxMPCap finds max_mp_cap without "=", since only case and underscores differ.
    /// Adv_realDamage needs it, because its effect is called rear_damage. Adv_allDamage and
    /// Adv_allAdventurerDamage lead to one effect and move together.
    /// </summary>
    const string Adventurers = """
        Adv_allDamage=all_adventurer_damage Adv_allGold Adv_allAdventurerDamage Adv_nemesisGold=nemesis_damage
        Adv_bashChance Adv_bashDamage Adv_mimicGold Adv_maxMPCap Adv_MPRegen Adv_goodDamage Adv_neutralDamage
        Adv_evilDamage Adv_jackpotChance Adv_tapDamage Adv_tapDamageFromAdventurers Adv_mirrorBladeEffect Adv_vanDamage
        Adv_realDamage=rear_damage Adv_nemesisDamage Adv_monsterDamage Adv_humanDamage Adv_elfDamage Adv_dwarfDamage
        Adv_quessilDamage Adv_meleeDamage Adv_mysticDamage Adv_stealthDamage Adv_adventurerSplashCount
        Adv_adventurerSplashSkip Adv_jackpotGold Adv_inactiveGold Adv_mimicChance Adv_teleportChance
        Adv_nemesisTimerDuration Adv_allAdventurerSpeed=all_adventurers_speed Adv_MpRefund
        """;

    /// <summary>
    /// The source is part of the key, so LI_allGold and Adv_allGold are separate switches although
    /// both mean all_gold.
    /// </summary>
    const string Relics = """
        LI_PrestigeAP LI_nemesisGold LI_allGold LI_inactiveGold LI_mimicGold
        LI_allLegacyItemDamageFactor=all_legacy_item_damage LI_allDamage LI_tapDamage LI_bashDamage
        LI_allAdventurerDamage LI_goodDamage LI_neutralDamage LI_evilDamage LI_vanDamage LI_rearDamage
        LI_splashDamage=splash_damage_factor LI_monsterDamage LI_nemesisDamage LI_allActiveSkillEffect
        LI_fatalAssaultEffect LI_goldenTouchEffect LI_blazeEffect LI_rallyEffect LI_mirrorBladeEffect
        LI_allActiveSkillDuration LI_fatalAssaultDuration LI_goldenTouchDuration LI_blazeDuration LI_rallyDuration
        LI_mirrorBladeDuration LI_fatalAssaultMP LI_goldenTouchMP LI_blazeMP LI_rallyMP LI_mirrorBladeMP LI_maxMPCap
        LI_MPRegen LI_MPRefund LI_jackpotChance LI_mimicChance LI_bashChance LI_teleportChance LI_allProbabilityBoost
        LI_allUpgradeCost LI_adventurerUpgradeCost=slot_upgrade_cost LI_tapDamageFromAdv=tap_damage_from_adventurers
        LI_allLegacyDamageEffect LI_allLegacyGoldEffect LI_damagePerOwnedLegacy LI_monsterHP LI_nemesisTimerDuration
        """;

    /// <summary>
    /// Each word here has a "=", even where both sides are alike. Without it, all_probability_boost
    /// would lose its first part as if that were a prefix, and probability_boost would be looked
    /// up.
    /// </summary>
    const string Checks = """
        check_all_gold=all_gold check_mimic_gold=mimic_gold check_jackpot_gold=jackpot_gold
        check_inactive_gold=inactive_gold check_golden_touch=golden_touch_effect
        check_all_active_skill_effect=all_active_skill_effect check_max_mp_cap=max_mp_cap check_mp_regen=mp_regen
        check_teleport_chance=teleport_chance all_probability_boost=all_probability_boost
        adventurer_skills_multiplicative=adventurer_skills_multiplicative
        adventurer_skills_additive=adventurer_skills_additive monster_hp=monster_hp nemesis_gold=nemesis_gold
        inactive_progress_count=inactive_progress_count monsters_per_stage=monsters_per_stage prestige_ap=prestige_ap
        all_legacy_gold_effect=all_legacy_gold_effect all_legacy_damage_effect=all_legacy_damage_effect
        nemesis_timer_duration=nemesis_timer_duration all_upgrade_cost=all_upgrade_cost
        slot_upgrade_cost=slot_upgrade_cost
        """;

    /// <summary>
    /// Builds the rows anew each time it is read. In the checks, TypeOf runs only when the button
    /// is pressed, so a wrong word there shows up later than one in the switches.
    /// </summary>
    public static IEnumerable<DebugRow> All =>
    [
        .. Words(Checks).Select((word, order) => new DebugAction(
            "501_y.ParamCheck", order, NameOf(word),
            () => Frames.Current.Forget(() => InGameDebugRunner.GetParamFromServer(TypeOf(word), default)))),
        .. Words(Skills).Select((name, order) => new DebugSwitch(
            "602_z.AllEffect- ActiveSkillEffects", order, name,
            () => EffectSwitches.Now[name], isOn => EffectSwitches.Now[name] = isOn)),
        .. Switches("603_z.AllEffect- AdventurerSkillEffects", Adventurers, EffectSource.Adventurers),
        .. Switches("604_z.AllEffect- LegacyEffects", Relics, EffectSource.Relics),
        .. Switches("605_z.AllEffect- PassiveSkillEffects", SkillBoard, EffectSource.SkillBoard),
    ];

    static IEnumerable<DebugRow> Switches(string category, string words, EffectSource source) =>
        Words(words).Select((word, order) =>
        {
            // Looked up once, while the rows are made, so a wrong word already fails when the
            // console gathers its rows, and the delegates need not search all effects on each
            // read.
            var type = TypeOf(word);
            return new DebugSwitch(
                category, order, NameOf(word),
                () => EffectSwitches.Now[source, type], isOn => EffectSwitches.Now[source, type] = isOn);
        });

    /// <summary>
    /// Dropping empty entries lets the lists break and indent their lines freely.
    /// </summary>
    static string[] Words(string text) => text.Split((char[])[' ', '\n'], StringSplitOptions.RemoveEmptyEntries);

    /// <summary>
    /// A word without "=" comes back whole.
    /// </summary>
    static string NameOf(string word) => word.Split('=')[0];

    /// <summary>Behind the "=", or behind the prefix.</summary>
    static SkillEffectType TypeOf(string word) =>
        EffectNames.TypeOf(word[((word.Contains('=') ? word.IndexOf('=') : word.IndexOf('_')) + 1)..]);
}
