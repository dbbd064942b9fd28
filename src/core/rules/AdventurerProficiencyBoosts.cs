using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>What the party's adventurers add to the relics, by slot.</summary>
[Obsolete(HiddenState.Advice, DiagnosticId = HiddenState.Id)]
public static class AdventurerProficiencyBoosts
{
    sealed class Table : Dictionary<int, BoostData>;

    static Table Current => GameContext.Current.GetOrAdd<Table>();

    /// <summary>An adventurer with a status effect boosts nothing.</summary>
    public static void UpdatePartySlotBoost(
        int partySlotOrder, AdventurerData adventurerData, AdventurerProficiencyData.GrowthLegacyObject growthLegacy,
        bool isStatusEffectOn)
    {
        if (isStatusEffectOn)
            Current.Remove(partySlotOrder);
        else
            Current[partySlotOrder] = BoostData.Of(adventurerData, growthLegacy);
        SumUp();
    }

    public static void Forget(int partySlotOrder)
    {
        if (Current.Remove(partySlotOrder))
            SumUp();
    }

    public static LargeNumber GetBoostValue(SkillEffectType effectType, bool isTeleportBoost) =>
        LogicCalculations.Now.Boosts.FactorOf(effectType, isTeleportBoost);

    public static bool CheckBoostApplicable(SkillEffectType effectType) => effectType
        is SkillEffectType.all_damage or SkillEffectType.all_gold or SkillEffectType.prestige_ap
        or SkillEffectType.all_active_skill_effect or SkillEffectType.splash_damage_factor;

    public static void AllClearBoost()
    {
        Current.Clear();
        SumUp();
    }

    static void SumUp() => LogicCalculations.Now = LogicCalculations.Now with
    {
        Boosts = Current.Values.Aggregate(default(BoostData), (sum, slot) => sum + slot),
    };
}
