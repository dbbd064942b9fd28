namespace Loomwork;

/// <summary>Marsaglia's xorshift with the shifts 13, 17, 5.</summary>
sealed class RandomState
{
    uint state;

    // From zero it would never move.
    public RandomState(uint? seed = null) => state = Advance(Math.Max(1, seed ?? (uint)Guid.NewGuid().GetHashCode()));

    public uint Next()
    {
        var drawn = state;
        state = Advance(state);
        return drawn;
    }

    /// <summary>From 0 up to but not including 1.</summary>
    public float NextFloat() => BitConverter.UInt32BitsToSingle(0x3F800000 | Next() >> 9) - 1;

    static uint Advance(uint state)
    {
        state ^= state << 13;
        state ^= state >> 17;
        return state ^ state << 5;
    }
}
