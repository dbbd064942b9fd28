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
