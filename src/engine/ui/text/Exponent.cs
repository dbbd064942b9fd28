namespace Engine;

/// <summary>
/// Numbers beyond all units end in their exponent: 1.50e015. It is set as a printer would: ×10 in small letters, and a
/// 15 that stands a little over the top of the digits, or it would be read with the 10.
/// </summary>
static class Exponent
{
    /// <summary>Below the least size nobody could read it.</summary>
    const float Part = 0.6f, LeastSize = 26;

    /// <summary>In parts of the digits' size. The least letters stand as high, though hardly smaller.</summary>
    const float Rise = 0.38f;

    /// <summary>What is printed for the letter e.</summary>
    public const string Power = "×10";

    /// <summary>Its digits as they are printed.</summary>
    /// <param name="exponent">With its e.</param>
    public static ReadOnlySpan<char> Digits(ReadOnlySpan<char> exponent) => exponent[1..].TrimStart('0');

    public static TextStyle StyleOf(TextStyle style) =>
        style.At(Math.Min(style.Size, Math.Max(LeastSize, MathF.Round(style.Size * Part))));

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
