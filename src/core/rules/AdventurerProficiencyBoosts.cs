using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>What the party's adventurers add to the relics, by slot.</summary>
public static class AdventurerProficiencyBoosts
{
    public readonly record struct BoostData(
        LargeNumber APBoost, LargeNumber GoldBoost, LargeNumber DamageBoost, LargeNumber SplishBoost,
        LargeNumber SkillBoost, LargeNumber TeleportBoost)
    {
        public static BoostData operator +(BoostData left, BoostData right) => new(
            left.APBoost + right.APBoost, left.GoldBoost + right.GoldBoost, left.DamageBoost + right.DamageBoost,
            left.SplishBoost + right.SplishBoost, left.SkillBoost + right.SkillBoost,
            left.TeleportBoost + right.TeleportBoost);
    }

    sealed class Table
    {
        public readonly Dictionary<int, BoostData> Slots = [];

        /// <summary>Of all slots, summed up when one changes: every hit reads it.</summary>
        public BoostData Total;
    }

    static Table Current => GameContext.Current.GetOrAdd<Table>();

    /// <summary>An adventurer with a status effect boosts nothing.</summary>
    public static void UpdatePartySlotBoost(
        int partySlotOrder, AdventurerData adventurerData, AdventurerProficiencyData.GrowthLegacyObject growthLegacy,
        bool isStatusEffectOn)
    {
        if (isStatusEffectOn)
            Current.Slots.Remove(partySlotOrder);
        else
            Current.Slots[partySlotOrder] = new(
                LargeNumberExtra.FromDecimal(adventurerData.BaseAPBoost * growthLegacy.AP),
                LargeNumberExtra.FromDecimal(adventurerData.BaseGoldBoost * growthLegacy.Gold),
                LargeNumberExtra.FromDecimal(adventurerData.BaseDamageBoost * growthLegacy.Damage),
                LargeNumberExtra.FromDecimal(adventurerData.BaseSplishBoost * growthLegacy.Splash),
                LargeNumberExtra.FromDecimal(adventurerData.BaseSkillBoost * growthLegacy.Skill),
                LargeNumberExtra.FromDecimal(adventurerData.BaseTeleportBoost * growthLegacy.Porter));
        SumUp();
    }

    public static void Forget(int partySlotOrder)
    {
        if (Current.Slots.Remove(partySlotOrder))
            SumUp();
    }

    /// <summary>The factor on a relic's value. Relics of the porter are boosted only where that is asked for.</summary>
    public static LargeNumber GetBoostValue(SkillEffectType effectType, bool isTeleportBoost)
    {
        if (!CheckBoostApplicable(effectType) && !(isTeleportBoost && effectType == SkillEffectType.teleport_chance))
            return 1;

        var total = Current.Total;
        return 1 + effectType switch
        {
            SkillEffectType.all_damage => total.DamageBoost,
            SkillEffectType.all_gold => total.GoldBoost,
            SkillEffectType.prestige_ap => total.APBoost,
            SkillEffectType.all_active_skill_effect => total.SkillBoost,
            SkillEffectType.splash_damage_factor => total.SplishBoost,
            _ => total.TeleportBoost,
        };
    }

    public static bool CheckBoostApplicable(SkillEffectType effectType) => effectType
        is SkillEffectType.all_damage or SkillEffectType.all_gold or SkillEffectType.prestige_ap
        or SkillEffectType.all_active_skill_effect or SkillEffectType.splash_damage_factor;

    static void SumUp() =>
        Current.Total = Current.Slots.Values.Aggregate(default(BoostData), (sum, slot) => sum + slot);

    public static void AllClearBoost()
    {
        Current.Slots.Clear();
        Current.Total = default;
    }
}
