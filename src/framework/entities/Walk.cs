using System.Numerics;

namespace Loomwork;

/// <summary>
/// Visits the entities that pass both filters, in the order of their places. A callback may add and remove components;
/// the steps after it see that.
/// </summary>
struct Walk(WorldCore core, Filter chosen, Filter needed)
{
    int changes = core.Changes;
    int word = -1;
    ulong rest = 0;

    public int Slot { get; private set; }

    public bool MoveNext()
    {
        if (changes != core.Changes && word >= 0)
        {
            changes = core.Changes;
            rest = Read() & ulong.MaxValue << Slot << 1;
        }
        while (rest == 0)
        {
            if (++word > core.LastWord)
                return false;
            rest = Read();
        }
        Slot = (word << 6) + BitOperations.TrailingZeroCount(rest);
        rest &= rest - 1;
        return true;
    }

    readonly ulong Read() => core.Present.Word(word) & chosen.Word(word) & needed.Word(word);
}
