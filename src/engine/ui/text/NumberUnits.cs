namespace Engine;

/// <summary>
/// Prints short numbers in units that the player knows. Whoever counts in ten thousands reads 1490万 for 14.9M, and all
/// others 1.50Qa for 1.50e015. The text itself stays as it is.
/// </summary>
static class NumberUnits
{
    /// <summary>So many figures a short number has. A name or a code such as 2B has fewer.</summary>
    const int Known = 3;

    const int ExponentLength = 3;

    /// <summary>What follows K, M, B and T, each a thousand times the one before.</summary>
    static readonly string[] Large = ["Qa", "Qi", "Sx", "Sp", "Oc", "No", "Dc"];

    /// <summary>A short number in a word: where it begins, and where it ends with its letter or exponent.</summary>
    /// <param name="Figures">How many letters these are, with their point.</param>
    /// <param name="Power">Of the ten by which they are multiplied.</param>
    readonly record struct Found(int Start, int End, int Figures, int Power);

    /// <summary>Whatever stands before the number is printed with it.</summary>
    /// <param name="myriads">
    /// The language's letters for 10⁴, 10⁸ and so on, parted by blanks. Empty where it counts in thousands.
    /// </param>
    /// <param name="read">How many letters of the word are printed then; 0 where the number stays as it is.</param>
    /// <returns>How many letters were printed in full size, and how many with a small unit behind them.</returns>
    public static (int Large, int All) Print(
        ReadOnlySpan<char> word, ReadOnlySpan<char> myriads, Span<char> printed, out int read)
    {
        read = 0;
        if (word.Length + 2 * Known > printed.Length || Find(word) is not { End: > 0 } number)
            return default;
        var figures = word.Slice(number.Start, number.Figures);
        var point = figures.IndexOf('.');
        // How many digits the number has before its point when it is written out.
        var digits = (point < 0 ? figures.Length : point) + number.Power;
        word[..number.Start].CopyTo(printed);
        var rest = printed[number.Start..];
        var count = myriads.IsEmpty
            ? PrintThousands(figures, digits, rest)
            : PrintMyriads(figures, digits, myriads, rest);
        read = count.All > 0 ? number.End : 0;
        return (number.Start + count.Large, number.Start + count.All);
    }

    static (int Large, int All) PrintMyriads(
        ReadOnlySpan<char> figures, int digits, ReadOnlySpan<char> units, Span<char> printed)
    {
        const int step = 4;
        var unit = (digits - 1) / step;
        if (unit > (units.Length + 1) / 2)
            return default;
        // 2億, not 2.00億.
        var count = Write(figures, digits - unit * step, figures.LastIndexOfAnyExcept('0', '.'), printed);
        if (unit == 0)
            return (count, count);
        printed[count] = units[2 * (unit - 1)];
        return (count, count + 1);
    }

    static (int Large, int All) PrintThousands(ReadOnlySpan<char> figures, int digits, Span<char> printed)
    {
        const int step = 3;
        var unit = (digits - 1) / step - Numbers.Units.Length - 1;
        if (unit < 0 || unit >= Large.Length)
            return default;
        var count = Write(figures, (digits - 1) % step + 1, last: figures.Length, printed);
        Large[unit].CopyTo(printed[count..]);
        return (count + Large[unit].Length, count + Large[unit].Length);
    }

    /// <summary>Writes the first figures with the point after so many of them. What nobody knows is 0.</summary>
    /// <param name="last">Behind the point no figure comes after this one.</param>
    static int Write(ReadOnlySpan<char> figures, int whole, int last, Span<char> printed)
    {
        var (count, written) = (0, 0);
        for (var i = 0; i < figures.Length && written < Math.Max(Known, whole) && (written < whole || i <= last); i++)
        {
            if (figures[i] == '.')
                continue;
            if (written++ == whole)
                printed[count++] = '.';
            printed[count++] = figures[i];
        }
        for (; written < whole; written++)
            printed[count++] = '0';
        return count;
    }

    static Found Find(ReadOnlySpan<char> word)
    {
        var start = word.IndexOfAnyInRange('0', '9');
        if (start < 0 || (start > 0 && char.IsAsciiLetter(word[start - 1])))
            return default;
        var length = word[start..].IndexOfAnyExcept("0123456789.");
        if (length < Known)
            return default;
        var letter = word[start + length];
        var rest = word[(start + length + 1)..];
        // "1.50e015", but not "561e5a0", which is part of a code.
        var digits = letter == 'e' && word[start + 1] == '.' && rest.Length >= ExponentLength ? ExponentLength : 0;
        if (rest.Length > digits && char.IsAsciiLetterOrDigit(rest[digits]))
            return default;
        var power = digits == 0 ? 3 * (Numbers.Units.IndexOf(letter) + 1)
            : int.TryParse(rest[..digits], out var exponent) ? exponent
            : 0;
        return power > 0 ? new(start, start + length + 1 + digits, length, power) : default;
    }
}
