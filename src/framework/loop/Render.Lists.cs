using System.Buffers;

namespace Loomwork;

/// <summary>When a list is shown again after the first time.</summary>
public enum RenderTiming { None, EveryFrame, Changed }

// Renders that hand a view one value for each entity. The segment is only lent.
public static partial class Render
{
    public static Command Map<S, T>(
        Func<S, T> selector,
        Action<ArraySegment<T>, ReadOnlyWorld> render,
        RenderTiming timing,
        IEqualityComparer<T>? comparer = null) where S : struct, IState =>
        List(list =>
        {
            StateReader<S> add = state => list().Add(selector(state));
            return entities => entities.ForEach(add);
        }, render, timing, comparer);

    public static Command Map<S1, S2, T>(
        Func<S1, S2, T> selector,
        Action<ArraySegment<T>, ReadOnlyWorld> render,
        RenderTiming timing,
        IEqualityComparer<T>? comparer = null) where S1 : struct, IState where S2 : struct, IState =>
        List(list =>
        {
            StateReader<S1, S2> add = (a, b) => list().Add(selector(a, b));
            return entities => entities.ForEach(add);
        }, render, timing, comparer);

    public static Command MapEntity<S, T>(
        Func<ReadOnlyEntity, S, T> selector,
        Action<ArraySegment<T>, ReadOnlyWorld> render,
        RenderTiming timing,
        IEqualityComparer<T>? comparer = null) where S : struct, IState =>
        List(list =>
        {
            EntityReader<S> add = (entity, state) => list().Add(selector(entity, state));
            return entities => entities.ForEachEntity(add);
        }, render, timing, comparer);

    public static Command MapEntity<S1, S2, T>(
        Func<ReadOnlyEntity, S1, S2, T> selector,
        Action<ArraySegment<T>, ReadOnlyWorld> render,
        RenderTiming timing,
        IEqualityComparer<T>? comparer = null) where S1 : struct, IState where S2 : struct, IState =>
        List(list =>
        {
            EntityReader<S1, S2> add = (entity, a, b) => list().Add(selector(entity, a, b));
            return entities => entities.ForEachEntity(add);
        }, render, timing, comparer);

    /// <summary>One value for each key: from the last component with that key and their number.</summary>
    public static Command CountBy<S, T, K>(
        Func<S, K> keySelector,
        Func<S, int, T> valueSelector,
        Action<ArraySegment<T>, ReadOnlyWorld> render,
        RenderTiming timing,
        IEqualityComparer<K>? comparer = null) where S : struct, IState where K : notnull => Buffered(
            () => new Dictionary<K, (S State, int Count)>(comparer),
            counts =>
            {
                StateReader<S> add = state =>
                {
                    var key = keySelector(state);
                    counts()[key] = (state, counts().GetValueOrDefault(key).Count + 1);
                };
                return entities => entities.ForEach(add);
            },
            IsSame,
            counts => counts.Count,
            (counts, array) =>
            {
                var length = 0;
                foreach (var (state, count) in counts.Values)
                    array[length++] = valueSelector(state, count);
            },
            counts => counts.Clear(),
            render, timing);

    static Command List<T>(
        Func<Func<List<T>>, Action<ReadOnlyEntityCollection>> fill,
        Action<ArraySegment<T>, ReadOnlyWorld> render,
        RenderTiming timing,
        IEqualityComparer<T>? comparer) => Buffered(
            () => new List<T>(),
            fill,
            (first, second) => IsSame(first, second, comparer ?? EqualityComparer<T>.Default),
            list => list.Count,
            (list, array) => list.CopyTo(array),
            list => list.Clear(),
            render, timing);

    // Two buffers take turns, so that a frame in which nothing changes needs no memory. The filler is made once and
    // asks for the buffer whose turn it is.
    static Command Buffered<B, T>(
        Func<B> create,
        Func<Func<B>, Action<ReadOnlyEntityCollection>> fill,
        Func<B, B, bool> isSame,
        Func<B, int> count,
        Action<B, T[]> copy,
        Action<B> clear,
        Action<ArraySegment<T>, ReadOnlyWorld> render,
        RenderTiming timing) => Command.Defer(() =>
    {
        var (current, previous, isFirst) = (create(), create(), true);
        var addToCurrent = fill(() => current);
        return GameLoopContext.RenderEveryFrame((_, context) =>
        {
            clear(current);
            addToCurrent(context.ReadOnlyWorld.Entities);
            if (isFirst || timing == RenderTiming.EveryFrame
                || timing == RenderTiming.Changed && !isSame(current, previous))
            {
                var length = count(current);
                var array = ArrayPool<T>.Shared.Rent(length);
                copy(current, array);
                render(new(array, 0, length), context.ReadOnlyWorld);
                ArrayPool<T>.Shared.Return(array);
            }
            (current, previous, isFirst) = (previous, current, false);
        });
    });

    static bool IsSame<T>(List<T> first, List<T> second, IEqualityComparer<T> comparer)
    {
        if (first.Count != second.Count)
            return false;
        for (var i = 0; i < first.Count; i++)
            if (!comparer.Equals(first[i], second[i]))
                return false;
        return true;
    }

    static bool IsSame<K, V>(Dictionary<K, V> first, Dictionary<K, V> second) where K : notnull
    {
        if (first.Count != second.Count)
            return false;
        foreach (var (key, value) in first)
            if (!second.TryGetValue(key, out var other) || !EqualityComparer<V>.Default.Equals(value, other))
                return false;
        return true;
    }
}
