namespace Loomwork;

/// <summary>The same view of the world as <see cref="EntityCollection"/> for those who only read.</summary>
public readonly struct ReadOnlyEntityCollection
{
    readonly WorldCore core;
    readonly AccessToken accessToken;
    readonly Filter condition;

    internal ReadOnlyEntityCollection(WorldCore core, AccessToken accessToken, Filter condition = default) =>
        (this.core, this.accessToken, this.condition) = (core, accessToken, condition);

    public ReadOnlyEntityCollection WithAll<S>() where S : struct, IState => Writable.WithAll<S>().AsReadOnly();

    public ReadOnlyEntityCollection WithAll<S1, S2>() where S1 : struct, IState where S2 : struct, IState =>
        Writable.WithAll<S1, S2>().AsReadOnly();

    public ReadOnlyEntityCollection WithAll<S1, S2, S3>()
        where S1 : struct, IState where S2 : struct, IState where S3 : struct, IState =>
        Writable.WithAll<S1, S2, S3>().AsReadOnly();

    public ReadOnlyEntityCollection WithAll<S1, S2, S3, S4>()
        where S1 : struct, IState where S2 : struct, IState where S3 : struct, IState where S4 : struct, IState =>
        Writable.WithAll<S1, S2, S3, S4>().AsReadOnly();

    public ReadOnlyEntityCollection WithAny<S1, S2>() where S1 : struct, IState where S2 : struct, IState =>
        Writable.WithAny<S1, S2>().AsReadOnly();

    public ReadOnlyEntityCollection WithAny<S1, S2, S3>()
        where S1 : struct, IState where S2 : struct, IState where S3 : struct, IState =>
        Writable.WithAny<S1, S2, S3>().AsReadOnly();

    public ReadOnlyEntityCollection WithAny<S1, S2, S3, S4>()
        where S1 : struct, IState where S2 : struct, IState where S3 : struct, IState where S4 : struct, IState =>
        Writable.WithAny<S1, S2, S3, S4>().AsReadOnly();

    public ReadOnlyEntityCollection WithNone<S>() where S : struct, IState => Writable.WithNone<S>().AsReadOnly();

    public ReadOnlyEntityCollection WithNone<S1, S2>() where S1 : struct, IState where S2 : struct, IState =>
        Writable.WithNone<S1, S2>().AsReadOnly();

    public ReadOnlyEntityCollection WithNone<S1, S2, S3>()
        where S1 : struct, IState where S2 : struct, IState where S3 : struct, IState =>
        Writable.WithNone<S1, S2, S3>().AsReadOnly();

    public ReadOnlyEntityCollection WithNone<S1, S2, S3, S4>()
        where S1 : struct, IState where S2 : struct, IState where S3 : struct, IState where S4 : struct, IState =>
        Writable.WithNone<S1, S2, S3, S4>().AsReadOnly();

    /// <summary>Whether the world holds the entity, whatever the filter says.</summary>
    public bool HasEntity(EntityId id)
    {
        accessToken.Check();
        return core.Find(id) is not null;
    }

    public Maybe<ReadOnlyEntity> Get(EntityId id) =>
        Chosen(id) is { } entity ? entity.ToReadOnlyEntity(accessToken) : Nothing;

    public Maybe<S> Get<S>(EntityId id) where S : struct, IState =>
        Chosen(id) is { } entity ? entity.Get<S>() : default;

    public Maybe<ReadOnlyEntity> FirstEntity()
    {
        var walk = Over();
        return walk.MoveNext() ? At(walk.Slot) : Nothing;
    }

    public Maybe<ReadOnlyEntity> FirstEntity(Func<ReadOnlyEntity, bool> predicate)
    {
        for (var walk = Over(); walk.MoveNext();)
            if (predicate(At(walk.Slot)))
                return At(walk.Slot);
        return Nothing;
    }

    public Maybe<ReadOnlyEntity> FirstEntity<S>() where S : struct, IState
    {
        var walk = Over(core.Column<S>());
        return walk.MoveNext() ? At(walk.Slot) : Nothing;
    }

    public Maybe<ReadOnlyEntity> FirstEntity<S>(Func<ReadOnlyEntity, S, bool> predicate) where S : struct, IState
    {
        var column = core.Column<S>();
        for (var walk = Over(column); walk.MoveNext();)
            if (predicate(At(walk.Slot), column[walk.Slot]))
                return At(walk.Slot);
        return Nothing;
    }

    public Maybe<S> First<S>() where S : struct, IState
    {
        var column = core.Column<S>();
        var walk = Over(column);
        return walk.MoveNext() ? column[walk.Slot] : default(Maybe<S>);
    }

    public Maybe<S> First<S>(Func<ReadOnlyEntity, bool> predicate) where S : struct, IState
    {
        for (var walk = Over(); walk.MoveNext();)
            if (predicate(At(walk.Slot)) && core.Column<S>().Find(walk.Slot).TryGet(out var state))
                return state;
        return default;
    }

    public Maybe<S> First<S>(Func<ReadOnlyEntity, S, bool> predicate) where S : struct, IState
    {
        var column = core.Column<S>();
        for (var walk = Over(column); walk.MoveNext();)
        {
            var state = column[walk.Slot];
            if (predicate(At(walk.Slot), state))
                return state;
        }
        return default;
    }

    public R Fold<R>(Func<R, ReadOnlyEntity, R> func, R seed)
    {
        for (var walk = Over(); walk.MoveNext();)
            seed = func(seed, At(walk.Slot));
        return seed;
    }

    public R Fold<S, R>(Func<R, S, R> func, R seed) where S : struct, IState
    {
        var column = core.Column<S>();
        for (var walk = Over(column); walk.MoveNext();)
            seed = func(seed, column[walk.Slot]);
        return seed;
    }

    public List<S> ToList<S>() where S : struct, IState => ToList<S, S>(static state => state);

    public List<R> ToList<R>(Func<ReadOnlyEntity, R> selector)
    {
        var list = new List<R>();
        for (var walk = Over(); walk.MoveNext();)
            list.Add(selector(At(walk.Slot)));
        return list;
    }

    public List<R> ToList<S, R>(Func<S, R> selector) where S : struct, IState
    {
        var (list, column) = (new List<R>(), core.Column<S>());
        for (var walk = Over(column); walk.MoveNext();)
            list.Add(selector(column[walk.Slot]));
        return list;
    }

    public int Count()
    {
        var count = 0;
        for (var walk = Over(); walk.MoveNext();)
            count++;
        return count;
    }

    public bool Any(Func<ReadOnlyEntity, bool> func) => FirstEntity(func) != Nothing;

    public bool Any<S>(Func<S, bool> func) where S : struct, IState
    {
        var column = core.Column<S>();
        for (var walk = Over(column); walk.MoveNext();)
            if (func(column[walk.Slot]))
                return true;
        return false;
    }

    public void InspectFirst<S>(StateReader<S> reader) where S : struct, IState
    {
        if (First<S>().TryGet(out var state))
            reader(state);
    }

    public void ForEach<S>(StateReader<S> reader) where S : struct, IState
    {
        var column = core.Column<S>();
        for (var walk = Over(column); walk.MoveNext();)
            reader(column[walk.Slot]);
    }

    public void ForEach<S1, S2>(StateReader<S1, S2> reader) where S1 : struct, IState where S2 : struct, IState
    {
        var (a, b) = (core.Column<S1>(), core.Column<S2>());
        for (var walk = Over(a, b); walk.MoveNext();)
            reader(a[walk.Slot], b[walk.Slot]);
    }

    public void ForEach<S1, S2, S3>(StateReader<S1, S2, S3> reader)
        where S1 : struct, IState where S2 : struct, IState where S3 : struct, IState
    {
        var (a, b, c) = (core.Column<S1>(), core.Column<S2>(), core.Column<S3>());
        for (var walk = Over(a, b, c); walk.MoveNext();)
            reader(a[walk.Slot], b[walk.Slot], c[walk.Slot]);
    }

    public void ForEach<S1, S2, S3, S4>(StateReader<S1, S2, S3, S4> reader)
        where S1 : struct, IState where S2 : struct, IState where S3 : struct, IState where S4 : struct, IState
    {
        var (a, b, c, d) = (core.Column<S1>(), core.Column<S2>(), core.Column<S3>(), core.Column<S4>());
        for (var walk = Over(a, b, c, d); walk.MoveNext();)
            reader(a[walk.Slot], b[walk.Slot], c[walk.Slot], d[walk.Slot]);
    }

    public void ForEachEntity(EntityReader reader)
    {
        for (var walk = Over(); walk.MoveNext();)
            reader(At(walk.Slot));
    }

    public void ForEachEntity<S>(EntityReader<S> reader) where S : struct, IState
    {
        var column = core.Column<S>();
        for (var walk = Over(column); walk.MoveNext();)
            reader(At(walk.Slot), column[walk.Slot]);
    }

    public void ForEachEntity<S1, S2>(EntityReader<S1, S2> reader) where S1 : struct, IState where S2 : struct, IState
    {
        var (a, b) = (core.Column<S1>(), core.Column<S2>());
        for (var walk = Over(a, b); walk.MoveNext();)
            reader(At(walk.Slot), a[walk.Slot], b[walk.Slot]);
    }

    public void ForEachEntity<S1, S2, S3>(EntityReader<S1, S2, S3> reader)
        where S1 : struct, IState where S2 : struct, IState where S3 : struct, IState
    {
        var (a, b, c) = (core.Column<S1>(), core.Column<S2>(), core.Column<S3>());
        for (var walk = Over(a, b, c); walk.MoveNext();)
            reader(At(walk.Slot), a[walk.Slot], b[walk.Slot], c[walk.Slot]);
    }

    public void ForEachEntity<S1, S2, S3, S4>(EntityReader<S1, S2, S3, S4> reader)
        where S1 : struct, IState where S2 : struct, IState where S3 : struct, IState where S4 : struct, IState
    {
        var (a, b, c, d) = (core.Column<S1>(), core.Column<S2>(), core.Column<S3>(), core.Column<S4>());
        for (var walk = Over(a, b, c, d); walk.MoveNext();)
            reader(At(walk.Slot), a[walk.Slot], b[walk.Slot], c[walk.Slot], d[walk.Slot]);
    }

    static Maybe<ReadOnlyEntity> Nothing => default;

    EntityCollection Writable => new(core, accessToken, condition);

    ReadOnlyEntity At(int slot) => core[slot].ToReadOnlyEntity(accessToken);

    EntityCore? Chosen(EntityId id)
    {
        accessToken.Check();
        return core.Find(id) is { Slot: var slot } entity && (condition.Word(slot >> 6) >> slot & 1) != 0
            ? entity
            : null;
    }

    Walk Over(Column? a = null, Column? b = null, Column? c = null, Column? d = null)
    {
        accessToken.Check();
        return new(core, condition, new(Filter.Kind.All, a, b, c, d));
    }
}
