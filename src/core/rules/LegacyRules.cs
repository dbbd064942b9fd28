using OSTREL.Common;
using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Database;

/// <summary>What a relic's levels are worth.</summary>
public static class LegacyRules
{
    public static LargeNumber CalculageLegacyEffect(
        this UserLegacyItemDataBank _, int level, double effectPerLevel, double effectExpo, int effectConstant,
        EffectCalculationType effectCalculationType)
    {
        var effect = effectConstant + effectPerLevel * LargeNumber.Pow(level, effectExpo);
        return effectCalculationType switch
        {
            EffectCalculationType.damage => LogicCalculations.CalculateAllLegacyDamageEffect(effect),
            EffectCalculationType.gold => LogicCalculations.CalculateAllLegacyGoldEffect(effect),
            _ => effect,
        };
    }

    public static LargeNumber CalculageLegacyDamageBouns(
        this UserLegacyItemDataBank _, int level, float damageBouns) => level * damageBouns;

    /// <summary>What one more level would make of the relic's effect.</summary>
    public static LargeNumber CalculateLegacyLevelUpEffect(this UserLegacyItemDataBank relics, uint legacyItemId)
    {
        if (relics.GetUserLegacyItemData(legacyItemId) is not { } owned)
            return 0;

        var relic = MasterData.Legacy.GetData(legacyItemId);
        return relics.CalculageLegacyEffect(
            owned.Level + (relic.MaxLevel > 0 ? 1 : 0), relic.EffectPerLevel, relic.EffectExpo, relic.EffectConstant,
            relic.EffectCalculationType);
    }

    /// <summary>The relic points put into the relic up to a level.</summary>
    public static LargeNumber CalculateTotalCostAp(this UserLegacyItemData owned, int level)
    {
        if (owned.Level == 0)
            return 0;

        var relic = MasterData.Legacy.GetData(owned.LegacyItemId);
        return CalculateAP.GetAPMultipleUpgradeCost(relic.CostCoef, relic.CostExpo, level - 1);
    }
}
