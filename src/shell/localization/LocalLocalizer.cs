using System.Globalization;

namespace OSTREL.Localization;

/// <summary>Texts that the game brings along, for everything before the tables are there.</summary>
public static class LocalLocalizer
{
    public static string Localize(string key) => Find(key) is { Length: > 0 } text ? text : key;

    public static string GetLocalizeFormat(string key, params object?[] values) =>
        string.Format(CultureInfo.GetCultureInfo("en-US"), Localize(key), values);

    internal static string? Find(string key) => GameContext.Current.Find<Texts>()?.GetValueOrDefault(key)?
        .GetValueOrDefault(Localizer.GetLocale() == Locale.English ? "en" : "ja");
}
