using System.Globalization;

namespace OSTREL.Shared;

/// <summary>The short texts that screens show for amounts, and tolerant reading.</summary>
public static class LargeNumberExtra
{
    const int Thousand = 3, Quadrillion = 15;

    /// <summary>Below 1000 rounded, then 1.23K, 4.56M, 7.89B, 1.00T, and at last 1.50e015. Digits are cut.</summary>
    public static string ScientificNotation(LargeNumber value, int digits)
    {
        if (value.IsNaN || value.Exponent < Thousand)
            return LargeNumber.Round(value, digits).ToString();

        // Fifteen digits, so that 2000 computed as 1999.9999999999998 does not read as 1.99K.
        var text = value.Mantissa.ToString("E14", CultureInfo.InvariantCulture).Replace("-", "");
        var shown = text[0] + text[2..16];
        var exponent = value.Exponent + (text[^1] - '0');
        var sign = value < 0 ? "-" : "";

        if (exponent >= Quadrillion)
            return $"{sign}{shown[0]}.{shown[1..3]}e{exponent:000}";
        var whole = (int)exponent % 3 + 1;
        return $"{sign}{shown[..whole]}.{shown[whole..(whole + 2)]}{"KMBT"[(int)exponent / 3 - 1]}";
    }

    public static bool ComparedDiffExponentCheck(LargeNumber value, LargeNumber other) =>
        Math.Abs(value.Exponent - other.Exponent) >= Quadrillion;

    public static bool DiffExponentCheck(LargeNumber value) => value.Exponent >= Quadrillion;

    public static bool CheckFixTokenExponent(LargeNumber value, bool isPlayerData) =>
        value.Exponent <= (isPlayerData ? 5 : 4);

    public static string CalculationFixTokenValue(LargeNumber value) => LargeNumber.Round(value, 4).ToString();

    /// <summary>Tokens owned or paid: four decimals, and from the cap on only the cap.</summary>
    public static string FixTokenValue(LargeNumber value, bool isPlayerData) =>
        CheckFixTokenExponent(value, isPlayerData)
            ? CalculationFixTokenValue(value)
            : isPlayerData ? "999999.99" : "99999.99";

    /// <summary>Tokens just received.</summary>
    public static string FixCurrentGetTokenValue(LargeNumber value, bool isPlayerData) =>
        FixTokenValue(value, isPlayerData);

    public static string FixPrestigeGetTokenValue(LargeNumber value) =>
        (LargeNumber.Ceiling(value * 100) / 100).ToString("F2");

    public static string FixShopTokenValue(LargeNumber value, bool isFee) =>
        (value < 1_000_000, isFee) switch
        {
            (true, _) => value.ToString(isFee ? "F4" : "F2"),
            (false, true) => "999999.9999",
            (false, false) => "999999.99",
        };

    /// <summary>The value, or the default where 0 means that nothing is set.</summary>
    public static LargeNumber Get(LargeNumber value, LargeNumber defaultValue) => value == 0 ? defaultValue : value;

    public static LargeNumber Parse(string? value) => string.IsNullOrEmpty(value) ? 0 : LargeNumber.Parse(value);

    public static LargeNumber SafeMantissaParse(string? value) => Parse(value);

    /// <summary>A decimal from the data as it is written there: a float 1.1 is 1.1, not 1.10000002384.</summary>
    public static LargeNumber FromDecimal(float value) => Parse(value.ToString("G7", CultureInfo.InvariantCulture));

    public static bool IsNearEqual(LargeNumber value, LargeNumber other, LargeNumber epsilon) =>
        LargeNumber.Abs(value - other) < Get(epsilon, 1e-5);
}
