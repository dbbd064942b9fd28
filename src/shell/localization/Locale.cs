namespace OSTREL.Localization;

public enum Locale { Japanese, English, None }

public readonly record struct LocaleInfo(
    Locale Locale, string? LocaleName, string? DisplayName, string? RequestName, string? DateFormat)
{
    static readonly Dictionary<Locale, LocaleInfo> Infos = new()
    {
        [Locale.Japanese] = new(Locale.Japanese, "ja-JP", "日本語", "ja", "yyyy-MM-dd"),
        [Locale.English] = new(Locale.English, "en-US", "English", "en", "dd-MM-yyyy"),
        [Locale.None] = new(Locale.None, null, null, null, null),
    };

    public static LocaleInfo GetInfo(Locale locale) =>
        HasInfo(locale) ? Infos[locale] : throw new KeyNotFoundException($"The {locale} is not registered");

    public static bool HasInfo(Locale locale) => Infos.ContainsKey(locale);
    public static LocaleInfo GetCurInfo() => GetInfo(Localizer.GetLocale());
}
