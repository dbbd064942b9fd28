namespace Engine;

/// <summary>Keeps what was painted lately, as far as the memory goes, so that it need not be painted again.</summary>
/// <param name="isSeen">What is on the stage stays, however old it is.</param>
sealed class Shelf<TKey, T>(long most, Func<TKey, bool> isSeen) : IDisposable where T : IPictures
{
    // The latest one is the last.
    readonly List<(TKey Key, Edition<T> Edition)> items = [];

    public IEnumerable<Edition<T>> All => items.Select(item => item.Edition);

    public Edition<T>? Get(TKey key) => items.Find(item => Equals(item.Key, key)).Edition;

    public Edition<T> Find(TKey key, Func<T> paint)
    {
        var known = items.FindIndex(item => Equals(item.Key, key));
        var item = known >= 0 ? items[known] : (key, new(paint));
        if (known >= 0)
            items.RemoveAt(known);
        items.Add(item);
        while (All.Sum(edition => edition.Bytes) > most
            && items.FindIndex(0, items.Count - 1, old => !isSeen(old.Key)) is >= 0 and var oldest)
            Remove(oldest);
        return item.Edition;
    }

    /// <summary>Things went on so fast that nobody needs some of it any more.</summary>
    public void ForgetUnfinished()
    {
        for (var i = items.Count - 1; i >= 0; i--)
            if (!items[i].Edition.IsReady && !isSeen(items[i].Key))
                Remove(i);
    }

    public void Dispose()
    {
        while (items.Count > 0)
            Remove(0);
    }

    void Remove(int index)
    {
        items[index].Edition.Dispose();
        items.RemoveAt(index);
    }
}
