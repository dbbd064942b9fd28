namespace Loomwork;

/// <summary>What an entity offers, for one that a query may not have found.</summary>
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
