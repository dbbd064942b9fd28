namespace Loomwork;

/// <summary>An entity in the hands of a handler, for as long as the message lasts.</summary>
public readonly struct Entity
{
    readonly EntityCore core;
    readonly AccessToken accessToken;

    internal Entity(EntityCore core, AccessToken accessToken) => (this.core, this.accessToken) = (core, accessToken);

    public EntityId Id => core.Id;

    public ReadOnlyEntity AsReadOnly() => core.ToReadOnlyEntity(accessToken);

    public bool Has<S>() where S : struct, IState => AsReadOnly().Has<S>();
    public Maybe<S> Get<S>() where S : struct, IState => AsReadOnly().Get<S>();

    public void Add<S>(S value) where S : struct, IState
    {
        accessToken.Check();
        core.Add(value);
    }

    public void Remove<S>() where S : struct, IState
    {
        accessToken.Check();
        core.Remove<S>();
    }

    /// <summary>The entity stays usable until the message has been handled.</summary>
    public void Destroy() => core.Destroy(accessToken);

    public void Inspect<S>(StateWriter<S> writer) where S : struct, IState
    {
        accessToken.Check();
        if (core.Has<S>())
            writer(ref core.GetRef<S>());
    }

    public void Inspect<S1, S2>(StateWriter<S1, S2> writer) where S1 : struct, IState where S2 : struct, IState
    {
        accessToken.Check();
        if (core.Has<S1>() && core.Has<S2>())
            writer(ref core.GetRef<S1>(), ref core.GetRef<S2>());
    }

    public void Inspect<S1, S2, S3>(StateWriter<S1, S2, S3> writer)
        where S1 : struct, IState where S2 : struct, IState where S3 : struct, IState
    {
        accessToken.Check();
        if (core.Has<S1>() && core.Has<S2>() && core.Has<S3>())
            writer(ref core.GetRef<S1>(), ref core.GetRef<S2>(), ref core.GetRef<S3>());
    }

    public void Inspect<S1, S2, S3, S4>(StateWriter<S1, S2, S3, S4> writer)
        where S1 : struct, IState where S2 : struct, IState where S3 : struct, IState where S4 : struct, IState
    {
        accessToken.Check();
        if (core.Has<S1>() && core.Has<S2>() && core.Has<S3>() && core.Has<S4>())
            writer(ref core.GetRef<S1>(), ref core.GetRef<S2>(), ref core.GetRef<S3>(), ref core.GetRef<S4>());
    }
}
