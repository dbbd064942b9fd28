namespace Loomwork;

/// <summary>The entities of one loop.</summary>
sealed class WorldCore
{
    readonly Dictionary<Type, Column> columns = [];
    readonly List<EntityCore> entities = [];
    readonly Stack<int> free = [];
    readonly Queue<EntityCore> addEntityQueue = [];
    readonly Queue<EntityCore> removeEntityQueue = [];
    readonly Emitter<EntityCore> entityAdded = new();
    readonly Emitter<EntityCore> entityRemoved = new();

    /// <summary>Grows whenever a component comes or goes.</summary>
    public int Changes { get; private set; }

    public bool HasEnded { get; set; }
    public SlotSet Present { get; } = new();
    public int LastWord => entities.Count - 1 >> 6;

    public Listenable<EntityCore> EntityAdded => entityAdded;
    public Listenable<EntityCore> EntityRemoved => entityRemoved;
    public IEnumerable<EntityCore> Entities => entities.Where(entity => Present.Has(entity.Slot));

    public EntityCore this[int slot] => entities[slot];

    public EntityCore? Find(EntityId? id) =>
        id?.Core is { } entity && entity.IsIn(this) && Present.Has(entity.Slot) ? entity : null;

    public Column<S> Column<S>() where S : struct, IState
    {
        if (columns.TryGetValue(typeof(S), out var column))
            return (Column<S>)column;
        var made = new Column<S>();
        columns.Add(typeof(S), made);
        return made;
    }

    public void AddComponent<S>(int slot, S value) where S : struct, IState
    {
        Column<S>().Add(slot, value);
        Changes++;
    }

    public void RemoveComponent<S>(int slot) where S : struct, IState
    {
        Column<S>().Remove(slot);
        Changes++;
    }

    /// <summary>Gives a new entity its place. Nobody finds it before <see cref="ApplyChanges"/>.</summary>
    public EntityCore AddEntity(AccessToken accessToken)
    {
        accessToken.Check();
        var isNew = !free.TryPop(out var slot);
        var entity = new EntityCore(this, isNew ? entities.Count : slot);
        if (isNew)
            entities.Add(entity);
        else
            entities[slot] = entity;
        addEntityQueue.Enqueue(entity);
        return entity;
    }

    public void RemoveEntity(EntityCore entity, AccessToken accessToken)
    {
        accessToken.Check();
        removeEntityQueue.Enqueue(entity);
    }

    public void ApplyChanges()
    {
        while (addEntityQueue.TryDequeue(out var entity))
        {
            Present.Set(entity.Slot);
            entityAdded.Emit(entity);
        }
        while (removeEntityQueue.TryDequeue(out var entity))
        {
            // Two handlers may have destroyed the same entity.
            if (Find(entity.Id) is null)
                continue;
            entityRemoved.Emit(entity);
            Drop(entity);
        }
    }

    void Drop(EntityCore entity)
    {
        foreach (var column in columns.Values)
            column.Remove(entity.Slot);
        Present.Unset(entity.Slot);
        free.Push(entity.Slot);
        entity.Id.Core = null;
    }
}
