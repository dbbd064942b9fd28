using OSTREL.Database;
using OSTREL.Shared;

namespace OSTREL.Common;

public static class AdventurerSorter
{
    /// <summary>Sorted by one value, then the rarer ones first, then by age.</summary>
    public static UserAdventurerData[] Sort(
        Rules rules, UserAdventurerData[] userAdventurers, SortType sort, OrderBy order)
    {
        Func<UserAdventurerData, LargeNumber> key = sort switch
        {
            SortType.dps => rules.StrengthOf,
            SortType.introduction_num => adventurer => adventurer.GetIntroductionNum(),
            SortType.mining_power => adventurer => adventurer.MiningPower,
            _ => adventurer => adventurer.Id,
        };
        var sorted = order == OrderBy.asc ? userAdventurers.OrderBy(key) : userAdventurers.OrderByDescending(key);
        return [.. sorted
            .ThenByDescending(adventurer => adventurer.Adventurer!.GetRarityIndex)
            .ThenBy(adventurer => adventurer.Id)];
    }
}
