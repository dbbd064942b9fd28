using OSTREL.Shared;

namespace OSTREL.Database.Master;

/// <summary>A boost that rises in steps with a level.</summary>
sealed class BoostSteps
{
    readonly LargeNumber[] levels;
    readonly LargeNumber[] boosts;

    /// <summary>Of two steps at the same level the first one counts.</summary>
    public BoostSteps(IEnumerable<(ulong Level, string Boost)> steps)
    {
        var ascending = steps.DistinctBy(step => step.Level).OrderBy(step => step.Level).ToArray();
        levels = [.. ascending.Select(step => (LargeNumber)(float)step.Level)];
        boosts = [.. ascending.Select(step => LargeNumber.Parse(step.Boost))];
    }

    public LargeNumber At(LargeNumber level) => CountAt(level) is > 0 and var count
        ? boosts[count - 1]
        : throw new InvalidOperationException($"There is no boost at level {level}.");

    /// <summary>The level of the last step within reach, or else of the next one, if there is any.</summary>
    public LargeNumber? After(LargeNumber level, LargeNumber reach = default) =>
        Math.Max(CountAt(level), CountAt(reach) - 1) is var next && next < levels.Length ? levels[next] : null;

    int CountAt(LargeNumber level)
    {
        int low = 0, high = levels.Length;
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (levels[middle] > level)
                high = middle;
            else
                low = middle + 1;
        }
        return low;
    }
}
