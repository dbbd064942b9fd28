namespace OSTREL.Common;

/// <summary>Every quantity that relics, the skill board and skills can raise. The names stand in the data.</summary>
public enum SkillEffectType
{
    nothing, all_damage, tap_damage, all_adventurer_damage, good_damage, neutral_damage, evil_damage, party_damage,
    van_damage, rear_damage, bash_damage, nemesis_damage, monster_damage, tap_damage_from_adventurers,
    all_legacy_item_damage, all_gold, nemesis_gold, jackpot_gold, mimic_gold, inactive_gold, prestige_ap,
    elevator_key, bash_chance, jackpot_chance, mimic_chance, teleport_chance, all_probability_boost,
    monsters_per_stage, monster_hp, nemesis_timer_duration, all_upgrade_cost, slot_upgrade_cost,
    all_active_skill_cooldown, all_adventurers_speed, inactive_progress_count, max_mp_cap, mp_regen, mp_refund,
    all_active_skill_effect, fatal_assault_effect, golden_touch_effect, blaze_effect, rally_effect,
    mirror_blade_effect, fatal_assault_secondary_effect, rally_secondary_effect, all_active_skill_duration,
    fatal_assault_duration, golden_touch_duration, blaze_duration, rally_duration, mirror_blade_duration,
    fatal_assault_MP, golden_touch_MP, blaze_MP, rally_MP, mirror_blade_MP, mirror_blade_rate,
    adventurer_skills_multiplicative, adventurer_skills_additive, all_legacy_damage_effect, all_legacy_gold_effect,
    damage_per_owned_legacy, splash_damage_factor, splash_count, splash_skip, mirror_blade_splash_skip, human_damage,
    elf_damage, dwarf_damage, quessil_damage, melee_damage, mystic_damage, stealth_damage, adventurer_splash_count,
    adventurer_splash_skip, max,
}
