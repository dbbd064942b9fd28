/*
 * Keeps a set of ids in the game context and stores it as JSON in CryptoPrefs. The first access
 * loads it through Get and Read, and later ones share the same object. A change alters that object
 * first and then writes the whole set.
 */
using Newtonsoft.Json;

namespace OSTREL.Common;

/// <summary>The help pages that the player does not want to see again.</summary>
public static class SubTutorial
{
    sealed record Stored
    {
        public HashSet<uint> HiddenIds { get; init; } = [];
    }

    sealed class Loaded
    {
        public Stored? Value;
    }

    public static IReadOnlySet<uint> HiddenIds => Get().HiddenIds;

    public static bool IsHidden(uint id) => Get().HiddenIds.Contains(id);

    public static void SetHidden(uint id, bool hidden)
    {
        // Add and Remove return false when nothing changes, so hiding id 7 twice writes once.
        if (hidden ? Get().HiddenIds.Add(id) : Get().HiddenIds.Remove(id))
            Save();
    }

    public static void Clear()
    {
        GameContext.Current.GetOrAdd<Loaded>().Value = new();
        Save();
    }

    static void Save() =>
        CryptoPrefs.SetString(InGameContents.SUBTUTORIAL_KEY, Json.Write(Get()));

    static Stored Get() => GameContext.Current.GetOrAdd<Loaded>().Value ??= Read();

    static Stored Read()
    {
        try
        {
            var text = CryptoPrefs.GetString(InGameContents.SUBTUTORIAL_KEY);
            return Json.ReadWire<Stored?>(text) ?? new();
        }
        catch (JsonException)
        {
            Log.Error("sub-tutorial load fail");
            return new();
        }
    }
}
