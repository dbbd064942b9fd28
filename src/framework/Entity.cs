namespace Loomwork;

/// <summary>An entity in the hands of a handler, for as long as the message lasts.</summary>
public readonly struct Entity
{
    readonly WorldCore core;
    readonly int version;

    internal Entity(WorldCore core, EntityId id, int version) => (this.core, Id, this.version) = (core, id, version);

    public EntityId Id { get; }

    public ReadOnlyEntity AsReadOnly() => new(core, Id, version);

    public bool Has<S>() where S : struct, IState => AsReadOnly().Has<S>();
    public Maybe<S> Get<S>() where S : struct, IState => AsReadOnly().Get<S>();

    public void Add<S>(S value) where S : struct, IState
    {
        core.Check(version);
        core.Add(Id, value);
    }

    public void Remove<S>() where S : struct, IState
    {
        core.Check(version);
        core.Remove<S>(Id);
    }

    /// <summary>The entity stays usable until the message has been handled.</summary>
    public void Destroy()
    {
        core.Check(version);
        core.QueueRemoved(Id);
    }

    public void Inspect<S>(StateWriter<S> writer) where S : struct, IState
    {
        core.Check(version);
        var (slot, column) = (Id.Slot, core.Column<S>());
        if (column.Has(slot))
            writer(ref column[slot]);
    }

    public void Inspect<S1, S2>(StateWriter<S1, S2> writer) where S1 : struct, IState where S2 : struct, IState
    {
        core.Check(version);
        var (slot, a, b) = (Id.Slot, core.Column<S1>(), core.Column<S2>());
        if (a.Has(slot) && b.Has(slot))
            writer(ref a[slot], ref b[slot]);
    }

    public void Inspect<S1, S2, S3>(StateWriter<S1, S2, S3> writer)
        where S1 : struct, IState where S2 : struct, IState where S3 : struct, IState
    {
        core.Check(version);
        var (slot, a, b, c) = (Id.Slot, core.Column<S1>(), core.Column<S2>(), core.Column<S3>());
        if (a.Has(slot) && b.Has(slot) && c.Has(slot))
            writer(ref a[slot], ref b[slot], ref c[slot]);
    }

    public void Inspect<S1, S2, S3, S4>(StateWriter<S1, S2, S3, S4> writer)
        where S1 : struct, IState where S2 : struct, IState where S3 : struct, IState where S4 : struct, IState
    {
        core.Check(version);
        var (slot, a, b) = (Id.Slot, core.Column<S1>(), core.Column<S2>());
        var (c, d) = (core.Column<S3>(), core.Column<S4>());
        if (a.Has(slot) && b.Has(slot) && c.Has(slot) && d.Has(slot))
            writer(ref a[slot], ref b[slot], ref c[slot], ref d[slot]);
    }
}

public readonly struct ReadOnlyEntity
{
    readonly WorldCore core;
    readonly int version;

    internal ReadOnlyEntity(WorldCore core, EntityId id, int version) =>
        (this.core, Id, this.version) = (core, id, version);

    public EntityId Id { get; }

    public bool Has<S>() where S : struct, IState
    {
        core.Check(version);
        return core.Column<S>().Has(Id.Slot);
    }

    public Maybe<S> Get<S>() where S : struct, IState
    {
        core.Check(version);
        return core.Column<S>().Find(Id.Slot);
    }

    public void Inspect<S>(StateReader<S> reader) where S : struct, IState
    {
        if (Get<S>().TryGet(out var state))
            reader(state);
    }

    public void Inspect<S1, S2>(StateReader<S1, S2> reader) where S1 : struct, IState where S2 : struct, IState
    {
        if (Get<S1>().TryGet(out var a) && Get<S2>().TryGet(out var b))
            reader(a, b);
    }

    public void Inspect<S1, S2, S3>(StateReader<S1, S2, S3> reader)
        where S1 : struct, IState where S2 : struct, IState where S3 : struct, IState
    {
        if (Get<S1>().TryGet(out var a) && Get<S2>().TryGet(out var b) && Get<S3>().TryGet(out var c))
            reader(a, b, c);
    }

    public void Inspect<S1, S2, S3, S4>(StateReader<S1, S2, S3, S4> reader)
        where S1 : struct, IState where S2 : struct, IState where S3 : struct, IState where S4 : struct, IState
    {
        if (Get<S1>().TryGet(out var a) && Get<S2>().TryGet(out var b)
            && Get<S3>().TryGet(out var c) && Get<S4>().TryGet(out var d))
            reader(a, b, c, d);
    }
}

/// <summary>The same on an entity that a query may not have found.</summary>
public static class EntityExtra
{
    public static Maybe<S> Get<S>(this Maybe<Entity> entity) where S : struct, IState =>
        entity.TryGet(out var found) ? found.Get<S>() : default;

    public static Maybe<S> Get<S>(this Maybe<ReadOnlyEntity> entity) where S : struct, IState =>
        entity.TryGet(out var found) ? found.Get<S>() : default;

    public static void Inspect(this Maybe<Entity> entity, EntityWriter writer)
    {
        if (entity.TryGet(out var found))
            writer(found);
    }

    public static void Inspect<S>(this Maybe<Entity> entity, StateWriter<S> writer) where S : struct, IState =>
        entity.Inspect(found => found.Inspect(writer));

    public static void Inspect<S1, S2>(this Maybe<Entity> entity, StateWriter<S1, S2> writer)
        where S1 : struct, IState where S2 : struct, IState => entity.Inspect(found => found.Inspect(writer));

    public static void Inspect<S1, S2, S3>(this Maybe<Entity> entity, StateWriter<S1, S2, S3> writer)
        where S1 : struct, IState where S2 : struct, IState where S3 : struct, IState =>
        entity.Inspect(found => found.Inspect(writer));

    public static void Inspect<S1, S2, S3, S4>(this Maybe<Entity> entity, StateWriter<S1, S2, S3, S4> writer)
        where S1 : struct, IState where S2 : struct, IState where S3 : struct, IState where S4 : struct, IState =>
        entity.Inspect(found => found.Inspect(writer));

    public static void Inspect<S>(this Maybe<ReadOnlyEntity> entity, StateReader<S> reader) where S : struct, IState
    {
        if (entity.TryGet(out var found))
            found.Inspect(reader);
    }

    public static void Inspect<S1, S2>(this Maybe<ReadOnlyEntity> entity, StateReader<S1, S2> reader)
        where S1 : struct, IState where S2 : struct, IState
    {
        if (entity.TryGet(out var found))
            found.Inspect(reader);
    }

    public static void Inspect<S1, S2, S3>(this Maybe<ReadOnlyEntity> entity, StateReader<S1, S2, S3> reader)
        where S1 : struct, IState where S2 : struct, IState where S3 : struct, IState
    {
        if (entity.TryGet(out var found))
            found.Inspect(reader);
    }

    public static void Inspect<S1, S2, S3, S4>(this Maybe<ReadOnlyEntity> entity, StateReader<S1, S2, S3, S4> reader)
        where S1 : struct, IState where S2 : struct, IState where S3 : struct, IState where S4 : struct, IState
    {
        if (entity.TryGet(out var found))
            found.Inspect(reader);
    }
}
