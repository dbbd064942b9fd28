namespace Loomwork;

/// <summary>All components of one type.</summary>
abstract class Column : SlotSet
{
    public abstract void Remove(int slot);
}

/// <summary>
/// Each component lies in a box of its own: a writer may hold the reference while others add or remove components.
/// </summary>
sealed class Column<S> : Column where S : struct, IState
{
    Box[] boxes = new Box[4];

    public ref S this[int slot] => ref boxes[slot].Value;

    public Maybe<S> Find(int slot) => Has(slot) ? boxes[slot].Value : default(Maybe<S>);

    public void Add(int slot, S value)
    {
        if (Has(slot))
            throw new ArgumentException($"The entity already holds {typeof(S)}.");
        Set(slot);
        if (slot >= boxes.Length)
            Array.Resize(ref boxes, Math.Max(boxes.Length * 2, slot + 1));
        boxes[slot] = new() { Value = value };
    }

    public override void Remove(int slot)
    {
        if (!Has(slot))
            return;
        Unset(slot);
        boxes[slot] = null!;
    }

    sealed class Box
    {
        public S Value;
    }
}
