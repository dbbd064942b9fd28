using OSTREL.Database;

namespace OSTREL.Common;

/// <summary>How well a party finds out what guards a box.</summary>
public static class TrapSearch
{
    const int Least = 5, Searchers = 5;

    /// <param name="party">Those who are fit to look.</param>
    /// <returns>The chance in percent.</returns>
    public static int Predict(IEnumerable<UserAdventurerData> party) => Math.Min(100, Least + party
        .Select(adventurer => adventurer.Adventurer?.TrapSearch ?? 0).OrderDescending().Take(Searchers).Sum());
}
