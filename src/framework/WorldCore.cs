namespace Loomwork;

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
