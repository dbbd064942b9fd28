namespace OSTREL.Database;

static class RowsExtensions
{
    /// <summary>Rows by key. Of rows with the same key the first one counts.</summary>
    public static Dictionary<TKey, TValue> FirstBy<TRow, TKey, TValue>(
        this IEnumerable<TRow> rows, Func<TRow, TKey> key, Func<TRow, TValue> value) where TKey : notnull
    {
        var found = new Dictionary<TKey, TValue>();
        foreach (var row in rows)
            found.TryAdd(key(row), value(row));
        return found;
    }

    public static Dictionary<TKey, TRow> FirstBy<TRow, TKey>(this IEnumerable<TRow> rows, Func<TRow, TKey> key)
        where TKey : notnull => rows.FirstBy(key, row => row);
}
