using System.Globalization;

namespace OSTREL.Localization;

/// <summary>Local dates as the player's language writes them.</summary>
public static class ConvertDateTime
{
    public enum DisplayMode { None, All, Time, Data }

    static readonly CultureInfo Japanese = CultureInfo.GetCultureInfo("ja-JP");
    static readonly CultureInfo English = CultureInfo.GetCultureInfo("en-US");

    public static string LocalTimeStringFormat(DateTime time, DisplayMode mode) => Localizer.GetLocale() switch
    {
        Locale.English => StringEnglishFormat(time, mode),
        Locale.Japanese => StringJapanFormat(time, mode),
        _ => "",
    };

    public static string StringJapanFormat(DateTime time, DisplayMode mode) => mode switch
    {
        DisplayMode.All => time.ToString("yyyy/M/d(ddd) H:mm", Japanese),
        DisplayMode.Time => time.ToString("H:mm", Japanese),
        DisplayMode.Data => time.ToString("yyyy/M/d(ddd)", Japanese),
        _ => "",
    };

    public static string StringEnglishFormat(DateTime time, DisplayMode mode) => mode switch
    {
        DisplayMode.All => time.ToString("MMM d yyyy (ddd) h:mm", English) + HalfOfDay(time),
        DisplayMode.Time => time.ToString("h:mm", English) + HalfOfDay(time),
        DisplayMode.Data => time.ToString("MMM d yyyy (ddd)", English),
        _ => "",
    };

    static string HalfOfDay(DateTime time) => time.ToString("tt", English).ToLowerInvariant();
}
