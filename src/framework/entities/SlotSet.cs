namespace Loomwork;

/// <summary>Places of entities as bits, 64 to a word, so that a query skips what it does not want.</summary>
class SlotSet
{
    ulong[] words = new ulong[4];

    public ulong Word(int index) => (uint)index < (uint)words.Length ? words[index] : 0;

    public bool Has(int slot) => (Word(slot >> 6) >> slot & 1) != 0;

    protected internal void Set(int slot)
    {
        if (slot >> 6 >= words.Length)
            Array.Resize(ref words, Math.Max(words.Length * 2, (slot >> 6) + 1));
        words[slot >> 6] |= 1UL << slot;
    }

    protected internal void Unset(int slot) => words[slot >> 6] &= ~(1UL << slot);
}
