namespace Loomwork;

/// <summary>
/// Entities of a world that pass a filter, to read and to change. Making one costs nothing; a query walks the world. A
/// second filter replaces the first.
/// </summary>
public readonly struct EntityCollection
{
    readonly WorldCore core;
    readonly AccessToken accessToken;
    readonly Filter condition;

    internal EntityCollection(WorldCore core, AccessToken accessToken, Filter condition = default) =>
        (this.core, this.accessToken, this.condition) = (core, accessToken, condition);

    public ReadOnlyEntityCollection AsReadOnly() => new(core, accessToken, condition);

    public static implicit operator ReadOnlyEntityCollection(EntityCollection entities) => entities.AsReadOnly();

    public EntityCollection WithAll<S>() where S : struct, IState => With(new(Filter.Kind.All, core.Column<S>()));

    public EntityCollection WithAll<S1, S2>() where S1 : struct, IState where S2 : struct, IState =>
        With(new(Filter.Kind.All, core.Column<S1>(), core.Column<S2>()));

    public EntityCollection WithAll<S1, S2, S3>()
        where S1 : struct, IState where S2 : struct, IState where S3 : struct, IState =>
        With(new(Filter.Kind.All, core.Column<S1>(), core.Column<S2>(), core.Column<S3>()));

    public EntityCollection WithAll<S1, S2, S3, S4>()
        where S1 : struct, IState where S2 : struct, IState where S3 : struct, IState where S4 : struct, IState =>
        With(new(Filter.Kind.All, core.Column<S1>(), core.Column<S2>(), core.Column<S3>(), core.Column<S4>()));

    public EntityCollection WithAny<S1, S2>() where S1 : struct, IState where S2 : struct, IState =>
        With(new(Filter.Kind.Any, core.Column<S1>(), core.Column<S2>()));

    public EntityCollection WithAny<S1, S2, S3>()
        where S1 : struct, IState where S2 : struct, IState where S3 : struct, IState =>
        With(new(Filter.Kind.Any, core.Column<S1>(), core.Column<S2>(), core.Column<S3>()));

    public EntityCollection WithAny<S1, S2, S3, S4>()
        where S1 : struct, IState where S2 : struct, IState where S3 : struct, IState where S4 : struct, IState =>
        With(new(Filter.Kind.Any, core.Column<S1>(), core.Column<S2>(), core.Column<S3>(), core.Column<S4>()));

    public EntityCollection WithNone<S>() where S : struct, IState => With(new(Filter.Kind.None, core.Column<S>()));

    public EntityCollection WithNone<S1, S2>() where S1 : struct, IState where S2 : struct, IState =>
        With(new(Filter.Kind.None, core.Column<S1>(), core.Column<S2>()));

    public EntityCollection WithNone<S1, S2, S3>()
        where S1 : struct, IState where S2 : struct, IState where S3 : struct, IState =>
        With(new(Filter.Kind.None, core.Column<S1>(), core.Column<S2>(), core.Column<S3>()));

    public EntityCollection WithNone<S1, S2, S3, S4>()
        where S1 : struct, IState where S2 : struct, IState where S3 : struct, IState where S4 : struct, IState =>
        With(new(Filter.Kind.None, core.Column<S1>(), core.Column<S2>(), core.Column<S3>(), core.Column<S4>()));

    public bool HasEntity(EntityId id) => AsReadOnly().HasEntity(id);
    public Maybe<Entity> Get(EntityId id) => ToWritable(AsReadOnly().Get(id));
    public Maybe<S> Get<S>(EntityId id) where S : struct, IState => AsReadOnly().Get<S>(id);

    public Maybe<Entity> FirstEntity() => ToWritable(AsReadOnly().FirstEntity());

    public Maybe<Entity> FirstEntity(Func<ReadOnlyEntity, bool> predicate) =>
        ToWritable(AsReadOnly().FirstEntity(predicate));

    public Maybe<Entity> FirstEntity<S>() where S : struct, IState => ToWritable(AsReadOnly().FirstEntity<S>());

    public Maybe<Entity> FirstEntity<S>(Func<ReadOnlyEntity, S, bool> predicate) where S : struct, IState =>
        ToWritable(AsReadOnly().FirstEntity(predicate));

    public Maybe<S> First<S>() where S : struct, IState => AsReadOnly().First<S>();

    public Maybe<S> First<S>(Func<ReadOnlyEntity, bool> predicate) where S : struct, IState =>
        AsReadOnly().First<S>(predicate);

    public Maybe<S> First<S>(Func<ReadOnlyEntity, S, bool> predicate) where S : struct, IState =>
        AsReadOnly().First(predicate);

    public R Fold<R>(Func<R, ReadOnlyEntity, R> func, R seed) => AsReadOnly().Fold(func, seed);
    public R Fold<S, R>(Func<R, S, R> func, R seed) where S : struct, IState => AsReadOnly().Fold(func, seed);
    public List<S> ToList<S>() where S : struct, IState => AsReadOnly().ToList<S>();
    public List<R> ToList<R>(Func<ReadOnlyEntity, R> selector) => AsReadOnly().ToList(selector);
    public List<R> ToList<S, R>(Func<S, R> selector) where S : struct, IState => AsReadOnly().ToList(selector);

    public int Count() => AsReadOnly().Count();

    public int Count<S>() where S : struct, IState
    {
        var count = 0;
        for (var walk = Over(core.Column<S>()); walk.MoveNext();)
            count++;
        return count;
    }

    public int Count<S>(Func<S, bool> predicate) where S : struct, IState
    {
        var (count, column) = (0, core.Column<S>());
        for (var walk = Over(column); walk.MoveNext();)
            if (predicate(column[walk.Slot]))
                count++;
        return count;
    }

    public bool Any(Func<ReadOnlyEntity, bool> func) => AsReadOnly().Any(func);
    public bool Any<S>(Func<S, bool> func) where S : struct, IState => AsReadOnly().Any(func);

    public void InspectFirst<S>(StateWriter<S> writer) where S : struct, IState
    {
        var column = core.Column<S>();
        var walk = Over(column);
        if (walk.MoveNext())
            writer(ref column[walk.Slot]);
    }

    public void ForEach<S>(StateWriter<S> writer) where S : struct, IState
    {
        var column = core.Column<S>();
        for (var walk = Over(column); walk.MoveNext();)
            writer(ref column[walk.Slot]);
    }

    public void ForEach<S1, S2>(StateWriter<S1, S2> writer) where S1 : struct, IState where S2 : struct, IState
    {
        var (a, b) = (core.Column<S1>(), core.Column<S2>());
        for (var walk = Over(a, b); walk.MoveNext();)
            writer(ref a[walk.Slot], ref b[walk.Slot]);
    }

    public void ForEach<S1, S2, S3>(StateWriter<S1, S2, S3> writer)
        where S1 : struct, IState where S2 : struct, IState where S3 : struct, IState
    {
        var (a, b, c) = (core.Column<S1>(), core.Column<S2>(), core.Column<S3>());
        for (var walk = Over(a, b, c); walk.MoveNext();)
            writer(ref a[walk.Slot], ref b[walk.Slot], ref c[walk.Slot]);
    }

    public void ForEach<S1, S2, S3, S4>(StateWriter<S1, S2, S3, S4> writer)
        where S1 : struct, IState where S2 : struct, IState where S3 : struct, IState where S4 : struct, IState
    {
        var (a, b, c, d) = (core.Column<S1>(), core.Column<S2>(), core.Column<S3>(), core.Column<S4>());
        for (var walk = Over(a, b, c, d); walk.MoveNext();)
            writer(ref a[walk.Slot], ref b[walk.Slot], ref c[walk.Slot], ref d[walk.Slot]);
    }

    public void ForEachEntity(EntityWriter writer)
    {
        for (var walk = Over(); walk.MoveNext();)
            writer(At(walk.Slot));
    }

    public void ForEachEntity<S>(EntityWriter<S> writer) where S : struct, IState
    {
        var column = core.Column<S>();
        for (var walk = Over(column); walk.MoveNext();)
            writer(At(walk.Slot), ref column[walk.Slot]);
    }

    public void ForEachEntity<S1, S2>(EntityWriter<S1, S2> writer) where S1 : struct, IState where S2 : struct, IState
    {
        var (a, b) = (core.Column<S1>(), core.Column<S2>());
        for (var walk = Over(a, b); walk.MoveNext();)
            writer(At(walk.Slot), ref a[walk.Slot], ref b[walk.Slot]);
    }

    public void ForEachEntity<S1, S2, S3>(EntityWriter<S1, S2, S3> writer)
        where S1 : struct, IState where S2 : struct, IState where S3 : struct, IState
    {
        var (a, b, c) = (core.Column<S1>(), core.Column<S2>(), core.Column<S3>());
        for (var walk = Over(a, b, c); walk.MoveNext();)
            writer(At(walk.Slot), ref a[walk.Slot], ref b[walk.Slot], ref c[walk.Slot]);
    }

    public void ForEachEntity<S1, S2, S3, S4>(EntityWriter<S1, S2, S3, S4> writer)
        where S1 : struct, IState where S2 : struct, IState where S3 : struct, IState where S4 : struct, IState
    {
        var (a, b, c, d) = (core.Column<S1>(), core.Column<S2>(), core.Column<S3>(), core.Column<S4>());
        for (var walk = Over(a, b, c, d); walk.MoveNext();)
            writer(At(walk.Slot), ref a[walk.Slot], ref b[walk.Slot], ref c[walk.Slot], ref d[walk.Slot]);
    }

    EntityCollection With(Filter other) => new(core, accessToken, other);

    Entity At(int slot) => core[slot].ToEntity(accessToken);

    static Maybe<Entity> ToWritable(Maybe<ReadOnlyEntity> entity) => entity.Map(found => found.AsWritable());

    Walk Over(Column? a = null, Column? b = null, Column? c = null, Column? d = null)
    {
        accessToken.Check();
        return new(core, condition, new(Filter.Kind.All, a, b, c, d));
    }
}
