using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>
/// One value for each effect that has one. It never changes: who wants another value takes a copy. Every hit asks here
/// several times, so it is an array.
/// </summary>
public sealed class EffectValues
{
    public static readonly EffectValues None = new(new LargeNumber?[(int)SkillEffectType.max + 1]);

    readonly LargeNumber?[] values;

    EffectValues(LargeNumber?[] values)
    {
        this.values = values;
        Count = values.Count(value => value.HasValue);
    }

    public int Count { get; }

    public LargeNumber? this[SkillEffectType type] => values[(int)type];

    public bool Has(SkillEffectType type) => values[(int)type].HasValue;

    /// <summary>The value where it is above 0.</summary>
    public LargeNumber Get(SkillEffectType type, LargeNumber otherwise) =>
        values[(int)type] is { } value && value > 0 ? value : otherwise;

    public static EffectValues Of(IEnumerable<LargeNumber> byType) =>
        new([.. byType.Select(value => (LargeNumber?)value)]);

    public EffectValues With(SkillEffectType type, LargeNumber? value) => With([new(type, value)]);

    /// <summary>Of several values for one effect the last counts.</summary>
    public EffectValues With(IEnumerable<KeyValuePair<SkillEffectType, LargeNumber?>> changes)
    {
        LargeNumber?[] changed = [.. values];
        foreach (var (type, value) in changes)
            changed[(int)type] = value;
        return new(changed);
    }
}
