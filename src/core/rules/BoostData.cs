using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>What adventurers add to the relics: one of them, or a whole party.</summary>
public readonly record struct BoostData(
    LargeNumber APBoost, LargeNumber GoldBoost, LargeNumber DamageBoost, LargeNumber SplishBoost,
    LargeNumber SkillBoost, LargeNumber TeleportBoost)
{
    public static BoostData operator +(BoostData left, BoostData right) => new(
        left.APBoost + right.APBoost, left.GoldBoost + right.GoldBoost, left.DamageBoost + right.DamageBoost,
        left.SplishBoost + right.SplishBoost, left.SkillBoost + right.SkillBoost,
        left.TeleportBoost + right.TeleportBoost);

    public static BoostData Of(
        AdventurerData adventurer, AdventurerProficiencyData.GrowthLegacyObject growth) => new(
        LargeNumberExtra.FromDecimal(adventurer.BaseAPBoost * growth.AP),
        LargeNumberExtra.FromDecimal(adventurer.BaseGoldBoost * growth.Gold),
        LargeNumberExtra.FromDecimal(adventurer.BaseDamageBoost * growth.Damage),
        LargeNumberExtra.FromDecimal(adventurer.BaseSplishBoost * growth.Splash),
        LargeNumberExtra.FromDecimal(adventurer.BaseSkillBoost * growth.Skill),
        LargeNumberExtra.FromDecimal(adventurer.BaseTeleportBoost * growth.Porter));

    /// <summary>The factor on a relic's value. Relics of the porter are boosted only where that is asked for.</summary>
    public LargeNumber FactorOf(SkillEffectType effectType, bool isTeleportBoost) => effectType switch
    {
        SkillEffectType.all_damage => 1 + DamageBoost,
        SkillEffectType.all_gold => 1 + GoldBoost,
        SkillEffectType.prestige_ap => 1 + APBoost,
        SkillEffectType.all_active_skill_effect => 1 + SkillBoost,
        SkillEffectType.splash_damage_factor => 1 + SplishBoost,
        SkillEffectType.teleport_chance when isTeleportBoost => 1 + TeleportBoost,
        _ => 1,
    };
}
