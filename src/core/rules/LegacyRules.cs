using OSTREL.Common;
using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Database;

/// <summary>Which relics may be found, and what their levels are worth.</summary>
public static class LegacyRules
{
    /// <summary>The rest of the sets that the player has begun; without any, the next set.</summary>
    public static LegacyData[] FetchYetToDiscoverLegacyItems(
        IReadOnlyCollection<UserLegacyItemData> owned, uint groupId)
    {
        var relics = MasterData.Legacy.GetLegacyGroup(groupId)
            .ToLookup(relic => owned.Any(item => item.LegacyItemId == relic.Id));
        var begun = relics[true].Select(relic => relic.LegacyGroup).ToHashSet();
        if (!relics[false].Any(relic => begun.Contains(relic.LegacyGroup)) && relics[false].Any())
            begun.Add(relics[false].Min(relic => relic.LegacyGroup));
        return [.. relics[false].Where(relic => begun.Contains(relic.LegacyGroup))];
    }

    /// <summary>What the player gets for a relic: all its levels, and what the last search has cost.</summary>
    /// <param name="ownedLegacyItems">How many relics the player has, with this one.</param>
    public static LargeNumber GetPointsBack(this UserLegacyItemData owned, int ownedLegacyItems)
    {
        var relic = MasterData.Legacy.GetData(owned.LegacyItemId);
        return CalculateAP.GetApSpent(relic.CostCoef, relic.CostExpo, owned.Level)
            + CalculateAP.GetDiscoverApCost(ownedLegacyItems, CalculateAP.SteepFrom);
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
