namespace Loomwork;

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
