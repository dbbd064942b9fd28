namespace Engine;

/// <summary>
/// Numbers beyond all units end in their exponent: 1.50e015. It is set as a printer would: ×10 in small letters, and a
/// 15 that stands a little over the top of the digits, or it would be read with the 10. The 15 is what tells two such
/// numbers apart at a glance, and hardly smaller than they are.
/// </summary>
static class Exponent
{
    /// <summary>In parts of the digits' size. Below the least size nobody could read it.</summary>
    const float PowerPart = 0.5f, LeastPower = 24, DigitsPart = 0.78f, LeastDigits = 30;

    /// <summary>In parts of the digits' size.</summary>
    const float Rise = 0.3f;

    /// <summary>What is printed for the letter e.</summary>
    public const string Power = "×10";

    /// <summary>Its digits as they are printed.</summary>
    /// <param name="exponent">With its e.</param>
    public static ReadOnlySpan<char> Digits(ReadOnlySpan<char> exponent) => exponent[1..].TrimStart('0');

    /// <summary>How ×10 is set, and whatever else is small beside a number.</summary>
    public static TextStyle PowerStyle(TextStyle style) => Smaller(style, PowerPart, LeastPower);

    public static TextStyle DigitsStyle(TextStyle style) => Smaller(style, DigitsPart, LeastDigits);

    static TextStyle Smaller(TextStyle style, float part, float least) =>
        style.At(Math.Min(style.Size, Math.Max(least, MathF.Round(style.Size * part))));

    public static float RiseOf(TextStyle style) => style.Size * Rise;

    /// <summary>
    /// Where it stands in a word. An empty range at the end when there is none. Two decimals come before it, for codes
    /// and addresses hold an e between digits too.
    /// </summary>
    public static (int Start, int End) In(ReadOnlySpan<char> word)
    {
        var start = word.IndexOf('e');
        if (start < 4 || word[start - 3] != '.' || !char.IsAsciiDigit(word[start - 1]))
            return (word.Length, word.Length);
        var length = word[(start + 1)..].IndexOfAnyExceptInRange('0', '9');
        return (start, length < 0 ? word.Length : start + 1 + length);
    }
}
