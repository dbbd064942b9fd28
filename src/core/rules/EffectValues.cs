using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>One value for each effect that has one. Every hit asks here several times, so it is an array.</summary>
sealed class EffectValues
{
    readonly LargeNumber?[] values = new LargeNumber?[(int)SkillEffectType.max + 1];

    public int Count { get; private set; }

    public LargeNumber? this[SkillEffectType type]
    {
        get => values[(int)type];
        set
        {
            Count += (value.HasValue ? 1 : 0) - (Has(type) ? 1 : 0);
            values[(int)type] = value;
        }
    }

    public bool Has(SkillEffectType type) => values[(int)type].HasValue;

    /// <summary>The value where it is above 0.</summary>
    public LargeNumber Get(SkillEffectType type, LargeNumber otherwise) =>
        values[(int)type] is { } value && value > 0 ? value : otherwise;

    public void Clear()
    {
        Array.Clear(values);
        Count = 0;
    }
}
