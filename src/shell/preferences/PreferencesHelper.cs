using Newtonsoft.Json;

namespace OSTREL.Common;

/// <summary>Lists as JSON in the plain settings.</summary>
public static class PreferencesHelper
{
    /// <returns>False when something is stored that is no such list.</returns>
    public static bool GetPreferencesArray<T>(string key, out T[] values)
    {
        values = [];
        var text = Preferences.GetString(key);
        if (text.Length == 0)
            return true;
        try
        {
            values = Json.ReadWire<T[]?>(text) ?? [];
            return true;
        }
        catch (JsonException)
        {
            return false;
        }
    }

    public static bool GetPreferencesList<T>(string key, out List<T> values)
    {
        var isList = GetPreferencesArray<T>(key, out var array);
        values = [.. array];
        return isList;
    }

    public static void SavePreferencesArray<T>(string key, T[] values) =>
        Preferences.SetString(key, Json.Write(values));
}
