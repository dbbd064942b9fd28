using System.Globalization;
using OSTREL.Shared;

namespace OSTREL.Database;

/// <summary>What relics cost in relic points.</summary>
public static class CalculateAP
{
    /// <summary>From this many relics on, the price of the next one rises faster.</summary>
    public const int SteepFrom = 41;

    const int MostLevelsAtOnce = 10000;
    const int AsManyAsPossible = -1;
    const int Figures = 4;

    public static LargeNumber GetDiscoverNextApCost(int ownedLegacyItems) =>
        GetDiscoverApCost(ownedLegacyItems + 1, SteepFrom);

    public static LargeNumber GetDiscoverApCost(int ownedLegacyItems, int limitCount)
    {
        var count = Math.Max(ownedLegacyItems, 1);
        return LargeNumber.Floor(count < limitCount
            ? count * LargeNumber.Pow(1.31, count)
            : 0.0335 * LargeNumber.Exp((count - 1) * 0.454));
    }

    /// <summary>The price of the next level, up to four figures, so that the player reads what he pays.</summary>
    public static LargeNumber GetAPUpgradeCost(LargeNumber costCoef, LargeNumber costExpo, int level)
    {
        var exact = costCoef * LargeNumber.Pow(level, costExpo);
        var unit = LargeNumber.PowerOfTen(Math.Max(0, exact.Exponent + 1 - Figures));
        return LargeNumber.Ceiling(exact / unit) * unit;
    }

    public static LargeNumber GetAPUpgradeCost(float costCoef, float costExpo, int level) =>
        GetAPUpgradeCost(AsWritten(costCoef), AsWritten(costExpo), level);

    /// <summary>The price of so many levels, or of as many as the points last for.</summary>
    public static (LargeNumber Price, int Levels) GetAPMultipleUpgradeCost(
        float costCoef, float costExpo, int currentLevel, int levelUpCount, LargeNumber currentAp)
    {
        var (coef, expo) = (AsWritten(costCoef), AsWritten(costExpo));
        var count = levelUpCount == AsManyAsPossible ? MostLevelsAtOnce : levelUpCount;
        LargeNumber total = 0;
        for (var bought = 0; bought < count; bought++)
        {
            var next = total + GetAPUpgradeCost(coef, expo, currentLevel + bought);
            if (next > currentAp)
                return (total, bought);
            total = next;
        }
        return (total, count);
    }

    /// <summary>The price of all levels up to the one after this. Those too cheap to matter are left out.</summary>
    public static LargeNumber GetAPMultipleUpgradeCost(float costCoef, float costExpo, int currentLevel)
    {
        var (coef, expo) = (AsWritten(costCoef), AsWritten(costExpo));
        LargeNumber total = 0;
        for (var level = currentLevel; level > 0; level--)
        {
            var cost = GetAPUpgradeCost(coef, expo, level);
            total += cost;
            if (total.Exponent - cost.Exponent > Figures)
                break;
        }
        return total;
    }

    /// <summary>What a relic of this level has cost so far.</summary>
    public static LargeNumber GetApSpent(float costCoef, float costExpo, int level)
    {
        LargeNumber total = 0;
        for (var paid = 1; paid < level; paid++)
            total += GetAPUpgradeCost(costCoef, costExpo, paid);
        return total;
    }

    // 0.7 in the data means 0.7, not the nearest float.
    static LargeNumber AsWritten(float value) => LargeNumber.Parse(value.ToString(CultureInfo.InvariantCulture));
}
