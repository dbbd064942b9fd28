namespace OSTREL.Cache;

public enum CacheKey
{
    InGameStart, Rules, Mp, WayBack, TownPlace, Tab, Presents, Job, Item, ItemBox, AccountGift,
}

/// <summary>What one scene leaves for the next.</summary>
public sealed class CacheCore
{
    readonly Dictionary<CacheKey, object> objects = [];

    public void Set(CacheKey key, object value) => objects[key] = value;
    public T? Get<T>(CacheKey key) where T : class => objects.GetValueOrDefault(key) as T;

    public T? GetOnce<T>(CacheKey key) where T : class
    {
        objects.Remove(key, out var value);
        return value as T;
    }

    public void Remove(CacheKey key) => objects.Remove(key);
    public void Clear() => objects.Clear();
}

public static class CacheManager
{
    static CacheCore Core => GameContext.Current.GetOrAdd<CacheCore>();

    public static void Set(CacheKey key, object value) => Core.Set(key, value);
    public static T? GetOnce<T>(CacheKey key) where T : class => Core.GetOnce<T>(key);
    public static T? Get<T>(CacheKey key) where T : class => Core.Get<T>(key);
    public static void Remove(CacheKey key) => Core.Remove(key);
    public static void Clear() => Core.Clear();
}

/// <summary>How the player came into the dungeon, if he was in one before.</summary>
public sealed record InGameStartCache(bool IsSwitchedDungeon, bool IsReEnteredDungeon)
{
    public static InGameStartCache Default() => new(false, false);
}
