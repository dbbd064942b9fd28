using System.Globalization;

namespace Engine;

/// <summary>The ways in which the game writes numbers.</summary>
public static class Numbers
{
    /// <summary>Each a thousand times the one before.</summary>
    internal const string Units = "KMBT";

    static readonly CultureInfo Plain = CultureInfo.InvariantCulture;

    /// <summary>Three figures and a unit: 986, 48.2M, 1.20M, 482K. Beyond the units 1.50e015.</summary>
    public static int Short(Amount amount, Span<char> letters)
    {
        if (amount.Exponent > 0)
        {
            letters.TryWrite(Plain, $"{Math.Floor(amount.Figures * 100) / 100:0.00}e{amount.Exponent}", out var length);
            return length;
        }
        var (unit, value) = (-1, amount.Figures);
        if (value >= 999.5e12)
            return Write(value, letters, "0.00e000");
        for (; value >= 999.5 && unit < Units.Length - 1; unit++)
            value /= 1000;
        var pattern = unit < 0 || value >= 99.95 ? "0" : value >= 9.995 ? "0.0" : "0.00";
        value.TryFormat(letters, out var count, pattern, Plain);
        if (unit >= 0)
            letters[count++] = Units[unit];
        return count;
    }

    public static string Short(Amount value)
    {
        Span<char> letters = stackalloc char[24];
        return letters[..Short(value, letters)].ToString();
    }

    /// <summary>1,284, and in short what would fill the line.</summary>
    public static int Whole(Amount value, Span<char> letters) =>
        value is { Figures: < 1e12, Exponent: 0 } ? Write(value, letters, "#,0") : Short(value, letters);

    /// <summary>1,284.50, but 15 and not 15.00.</summary>
    public static string Token(Amount value)
    {
        Span<char> letters = stackalloc char[40];
        return letters[..Token(value, letters)].ToString();
    }

    public static int Token(Amount value, Span<char> letters) =>
        Write(value, letters, Math.Round(value.Figures, 2) % 1 == 0 ? "#,0" : "#,0.00");

    /// <summary>Writes numbers with a unit, such as <c>0.0 s</c>.</summary>
    public static NumberFormat In(string pattern) => (value, letters) => Write(value, letters, pattern);

    static int Write(Amount value, Span<char> letters, string pattern)
    {
        value.Figures.TryFormat(letters, out var count, pattern, Plain);
        return count;
    }
}
