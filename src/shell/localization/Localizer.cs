using System.Globalization;

namespace OSTREL.Localization;

/// <summary>Texts by label in the player's language.</summary>
public static class Localizer
{
    sealed class State
    {
        public Locale Now = Locale.English;
        public Locale Before = Locale.None;
    }

    /// <summary>Whole numbers have their commas, whatever the text says of them.</summary>
    sealed class NumberGrouping : IFormatProvider, ICustomFormatter
    {
        static readonly CultureInfo Plain = CultureInfo.GetCultureInfo("en-US");

        public object? GetFormat(Type? type) => type == typeof(ICustomFormatter) ? this : Plain.GetFormat(type);

        public string Format(string? format, object? value, IFormatProvider? provider) => value is IFormattable number
            ? number.ToString(string.IsNullOrEmpty(format) && value is int or uint or long ? "#,0" : format, Plain)
            : $"{value}";
    }

    static readonly NumberGrouping Grouped = new();

    static State Chosen => GameContext.Current.GetOrAdd<State>();

    public static Locale GetLocale() => Chosen.Now;
    public static Locale GetBeforeLocale() => Chosen.Before;

    public static void SetLocale(Locale locale, bool isUpdateBeforeData = false)
    {
        _ = LocaleInfo.GetInfo(locale);
        if (isUpdateBeforeData)
            Chosen.Before = locale;
        else
            Chosen.Now = locale;
        Preferences.SetString(
            isUpdateBeforeData ? InGameContents.GAME_BEFORE_LANGUAGE_KEY : InGameContents.GAME_LANGUAGE_KEY,
            locale.ToString());
    }

    /// <summary>The server's text, which may be newer than the game's own. Without any the label has to do.</summary>
    public static string GetString(string label)
    {
        if (GetLocale() == Locale.None)
            return label;
        var row = MasterData.Localization.GetLocalizedString(label);
        var text = GetLocale() == Locale.English ? row?.English : row?.Japanese;
        return NewlineConversion(string.IsNullOrEmpty(text) ? LocalLocalizer.Localize(label) : text);
    }

    /// <summary>Texts hold their line breaks as the two characters \n.</summary>
    public static string NewlineConversion(string text) => text.Replace("\\n", "\n", StringComparison.Ordinal);

    /// <summary>Numbers look alike in both languages: 1,284.50.</summary>
    public static string GetStringFormat(string label, params object?[] values)
    {
        var text = GetString(label);
        try
        {
            return string.Format(Grouped, text, values);
        }
        catch (FormatException)
        {
            return text; // a brace too many is no reason to stop the game
        }
    }

    /// <summary>Tobrin, Mira</summary>
    public static string ListOf(IEnumerable<string> names) =>
        string.Join(GetLocale() == Locale.Japanese ? "、" : ", ", names);

    /// <summary>Rare · Human · Mage</summary>
    public static string FactsOf(IEnumerable<string> facts) =>
        string.Join(GetLocale() == Locale.Japanese ? "・" : " · ", facts);

    /// <summary>Pictures with words in them exist once for each language.</summary>
    public static string GetAssetKey(string key) => key + LocaleInfo.GetCurInfo().RequestName;
}
