using System.Globalization;

namespace OSTREL.Common;

/// <summary>The plain settings of this installation.</summary>
public static class Preferences
{
    static PreferencesStore Store => GameContext.Current.GetOrAdd<PreferencesStore>();

    /// <summary>The names of all that is set.</summary>
    public static IEnumerable<string> Keys => Store.Keys;

    public static bool HasKey(string key) => Store[key] is not null;
    public static void DeleteKey(string key) => Store[key] = null;

    /// <summary>Deletes all settings except for what others have left here.</summary>
    public static void DeleteAll() => Store.Clear(except: Keepsakes.PutAwayKey);

    /// <inheritdoc cref="PreferencesStore.Change"/>
    public static void Change(params ReadOnlySpan<(string Key, string? Value)> changes) => Store.Change(changes);

    public static string GetString(string key, string defaultValue = "") => Store[key] ?? defaultValue;
    public static void SetString(string key, string value) => Store[key] = value;

    public static int GetInt(string key, int defaultValue = 0) =>
        int.TryParse(Store[key], CultureInfo.InvariantCulture, out var value) ? value : defaultValue;

    public static void SetInt(string key, int value) => Store[key] = value.ToString(CultureInfo.InvariantCulture);
}
