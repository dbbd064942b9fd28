namespace OSTREL.Common;

/// <summary>A number in the player's own words. K, M, B and T are short, and foreign to many.</summary>
public static class SpokenNumber
{
    /// <summary>More than a division can lose.</summary>
    const double Tiny = 1e-6;

    /// <summary>1 trillion 540 billion, or 1兆5400億.</summary>
    public static string Of(Amount number)
    {
        var (units, step) = (Localizer.GetString("NUMBER_UNITS").Split(' '), IsJapanese ? 10_000 : 1_000);
        var (whole, unit) = (number.Figures, 0);
        for (; whole >= step && unit < units.Length; unit++)
            whole /= step;
        if (whole >= step || number.Exponent > 0)
            return Numbers.Short(number);
        var first = Math.Floor(whole);
        // Two units are as many as one can take in.
        var second = Math.Floor((whole - first) * step + Tiny);
        return (unit, second) switch
        {
            (0, _) => $"{first}",
            (_, 0) => Say(first, unit),
            _ => Say(first, unit) + (IsJapanese ? "" : " ") + (unit > 1 ? Say(second, unit - 1) : $"{second}"),
        };

        string Say(double count, int place) => $"{count}{(IsJapanese ? "" : " ")}{units[place - 1]}";
    }

    /// <summary>With these letters short numbers are printed, too: nobody in Japan counts in thousands.</summary>
    public static string Myriads() => IsJapanese ? Localizer.GetString("NUMBER_UNITS") : "";

    static bool IsJapanese => Localizer.GetLocale() == Locale.Japanese;
}
