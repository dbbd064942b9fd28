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

    public LargeNumber At(LargeNumber level)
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
        return low > 0 ? boosts[low - 1] : throw new InvalidOperationException($"There is no boost at level {level}.");
    }
}
