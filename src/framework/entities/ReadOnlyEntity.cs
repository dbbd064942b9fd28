namespace Loomwork;

public readonly struct ReadOnlyEntity
{
    readonly EntityCore core;
    readonly AccessToken accessToken;

    internal ReadOnlyEntity(EntityCore core, AccessToken accessToken) =>
        (this.core, this.accessToken) = (core, accessToken);

    public EntityId Id => core.Id;

    internal Entity AsWritable() => core.ToEntity(accessToken);

    public bool Has<S>() where S : struct, IState
    {
        accessToken.Check();
        return core.Has<S>();
    }

    public Maybe<S> Get<S>() where S : struct, IState
    {
        accessToken.Check();
        return core.Get<S>();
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
