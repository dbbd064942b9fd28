namespace Engine;

/// <summary>
/// Numbers beyond all units end in their exponent: 1.50e015. It is set as a printer would: ×10 smaller than the digits,
/// and a 15 that is smaller again and stands a little over their top, or it would be read with the 10.
/// </summary>
static class Exponent
{
    /// <summary>
    /// The sizes of ×10, of the exponent and of cents, in parts of the digits' size. Below the least one nobody could
    /// read them.
    /// </summary>
    const float PowerPart = 0.7f, LeastPower = 30, DigitsPart = 0.62f, LeastDigits = 28, CentsPart = 0.5f,
        LeastCents = 24;

    /// <summary>How high the exponent stands, in parts of the digits' size.</summary>
    const float Rise = 0.38f;

    /// <summary>The end of a whole price, which needs none.</summary>
    public const string NoCents = ".00";

    /// <summary>What is printed for the letter e.</summary>
    public const string Power = "×10";

    /// <summary>The digits of an exponent as they are printed.</summary>
    /// <param name="exponent">With its e.</param>
    public static ReadOnlySpan<char> Digits(ReadOnlySpan<char> exponent) => exponent[1..].TrimStart('0');

    public static TextStyle PowerStyle(TextStyle style) => Smaller(style, PowerPart, LeastPower);

    /// <summary>The small change of a price is not what one compares.</summary>
    public static TextStyle CentsStyle(TextStyle style) => Smaller(style, CentsPart, LeastCents);

    public static TextStyle DigitsStyle(TextStyle style) => Smaller(style, DigitsPart, LeastDigits);

    /// <summary>
    /// Where the small change of a price begins; at its end if there is none. Below ten it is no small change, unless
    /// there is none of it: whoever saw a large 0 would read that it is free.
    /// </summary>
    public static int CentsIn(ReadOnlySpan<char> price) =>
        price.IndexOf('.') is > 0 and var point
        && (price[..point].TrimStart("+−").Length > 1 || price[point..] is NoCents) ? point : price.Length;

    static TextStyle Smaller(TextStyle style, float part, float least) =>
        style.At(Math.Min(style.Size, Math.Max(least, MathF.Round(style.Size * part))));

    public static float RiseOf(TextStyle style) => style.Size * Rise;

    /// <summary>
    /// Where the exponent stands in a word. An empty range at the end when there is none. Two decimals come before it,
    /// for codes and addresses hold an e between digits too.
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
