namespace Loomwork;

/// <summary>Searches in lists that may find nothing.</summary>
public static class ListExtra
{
    public static Maybe<T> GetMaybe<T>(this IReadOnlyList<T> source, int index) =>
        index >= 0 && index < source.Count ? Maybe.Just(source[index]) : default;

    public static bool Any<T>(this IReadOnlyList<T> source, Func<T, bool> predicate) =>
        Position(source, predicate) >= 0;

    public static Maybe<T> FirstMaybe<T>(this IReadOnlyList<T> source) => source.GetMaybe(0);

    public static Maybe<T> FirstMaybe<T>(this IReadOnlyList<T> source, Func<T, bool> predicate) =>
        source.GetMaybe(Position(source, predicate));

    public static Maybe<T> FirstMaybe<T, K>(
        this IReadOnlyList<T> source, Func<T, K> keySelector, K key, Func<K, K, bool> comparison) =>
        source.FirstMaybe(value => comparison(keySelector(value), key));

    public static Maybe<int> FindIndexMaybe<T>(this IReadOnlyList<T> source, Func<T, bool> predicate) =>
        Position(source, predicate) is >= 0 and var position ? position : default(Maybe<int>);

    public static Maybe<int> FindIndexMaybe<T, K>(
        this IReadOnlyList<T> source, Func<T, K> keySelector, K key, Func<K, K, bool> comparison) =>
        source.FindIndexMaybe(value => comparison(keySelector(value), key));

    /// <summary>The values that the selector finds, in order.</summary>
    public static List<R> FilterMap<T, R>(this IEnumerable<T> source, Func<T, Maybe<R>> selector)
    {
        var list = new List<R>();
        foreach (var value in source)
            if (selector(value).TryGet(out var found))
                list.Add(found);
        return list;
    }

    static int Position<T>(IReadOnlyList<T> source, Func<T, bool> predicate)
    {
        for (var i = 0; i < source.Count; i++)
            if (predicate(source[i]))
                return i;
        return -1;
    }
}
