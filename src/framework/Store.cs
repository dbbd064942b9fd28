using System.Numerics;

namespace Loomwork;

/// <summary>Places of entities as bits, 64 to a word, so that a query skips what it does not want at almost no cost.</summary>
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

/// <summary>Which entities belong to a collection.</summary>
readonly struct Filter(Filter.Kind kind, Column? a = null, Column? b = null, Column? c = null, Column? d = null)
{
    public enum Kind { All, Any, None }

    public ulong Word(int index) => kind switch
    {
        Kind.All => Or1(a, index) & Or1(b, index) & Or1(c, index) & Or1(d, index),
        Kind.Any => Some(index),
        _ => ~Some(index),
    };

    ulong Some(int index) => Or0(a, index) | Or0(b, index) | Or0(c, index) | Or0(d, index);
    static ulong Or1(Column? column, int index) => column is null ? ulong.MaxValue : column.Word(index);
    static ulong Or0(Column? column, int index) => column is null ? 0 : column.Word(index);
}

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

/// <summary>The entities of one loop.</summary>
sealed class WorldCore
{
    readonly Dictionary<Type, Column> columns = [];
    readonly List<EntityId> entities = [];
    readonly Stack<int> free = [];
    readonly Queue<EntityId> added = [];
    readonly Queue<EntityId> removed = [];

    /// <summary>Handles know the version in which they were made. They end with it.</summary>
    public int Version { get; private set; } = 1;

    /// <summary>Grows whenever a component comes or goes.</summary>
    public int Changes { get; private set; }

    public SlotSet Present { get; } = new();
    public int LastWord => entities.Count - 1 >> 6;

    public Emitter<EntityId> EntityAdded { get; } = new();
    public Emitter<EntityId> EntityRemoved { get; } = new();

    public EntityId this[int slot] => entities[slot];

    public void Check(int version)
    {
        if (version != Version)
            throw new InvalidOperationException("Source was modified");
    }

    public bool Contains(EntityId? id) => id?.World == this && Present.Has(id.Slot);

    public Column<S> Column<S>() where S : struct, IState
    {
        if (columns.TryGetValue(typeof(S), out var column))
            return (Column<S>)column;
        var made = new Column<S>();
        columns.Add(typeof(S), made);
        return made;
    }

    /// <summary>Gives a new entity its place. Nobody finds it before <see cref="ApplyChanges"/>.</summary>
    public EntityId Create()
    {
        var id = new EntityId { World = this };
        if (free.TryPop(out var slot))
            entities[slot] = id;
        else
        {
            slot = entities.Count;
            entities.Add(id);
        }
        id.Slot = slot;
        return id;
    }

    public void Add<S>(EntityId id, S value) where S : struct, IState
    {
        Column<S>().Add(id.Slot, value);
        Changes++;
    }

    public void Remove<S>(EntityId id) where S : struct, IState
    {
        Column<S>().Remove(id.Slot);
        Changes++;
    }

    public EntityId QueueAdded(EntityId id)
    {
        added.Enqueue(id);
        return id;
    }

    public void QueueRemoved(EntityId id) => removed.Enqueue(id);

    public void ApplyChanges()
    {
        while (added.TryDequeue(out var id))
        {
            Present.Set(id.Slot);
            EntityAdded.Emit(id);
        }
        while (removed.TryDequeue(out var id))
        {
            // Two handlers may have destroyed it.
            if (!Contains(id))
                continue;
            EntityRemoved.Emit(id);
            Drop(id);
        }
    }

    public void NextVersion() => Version++;

    void Drop(EntityId id)
    {
        foreach (var column in columns.Values)
            column.Remove(id.Slot);
        Present.Unset(id.Slot);
        free.Push(id.Slot);
        (id.World, id.Slot) = (null, -1);
    }
}
