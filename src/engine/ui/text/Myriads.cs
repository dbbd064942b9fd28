namespace Engine;

/// <summary>
/// Prints a short number for whoever counts in ten thousands: 14.9M as 1490万, and 1.50e016 as 1.50京. The text itself
/// stays as it is.
/// </summary>
static class Myriads
{
    const int Step = 4;

    /// <summary>So many figures a short number has. A name or a code such as 2B has fewer.</summary>
    const int Known = 3;

    /// <summary>A short number in a word: where it begins, and where it ends with its letter or exponent.</summary>
    /// <param name="Figures">How many letters these are, with their point.</param>
    /// <param name="Power">Of the ten by which they are multiplied.</param>
    readonly record struct Found(int Start, int End, int Figures, int Power);

    /// <summary>Whatever stands before the number is printed with it.</summary>
    /// <param name="units">Letters for 10⁴, 10⁸ and so on, parted by blanks. Empty where the language has none.</param>
    /// <param name="read">How many letters of the word are printed then.</param>
    /// <returns>How many letters were printed before the unit and with it; nothing where the number stays.</returns>
    public static (int Figures, int All) Print(
        ReadOnlySpan<char> word, ReadOnlySpan<char> units, Span<char> printed, out int read)
    {
        read = 0;
        if (units.IsEmpty || word.Length + Step > printed.Length || Find(word) is not { End: > 0 } number)
            return default;
        var figures = word.Slice(number.Start, number.Figures);
        var point = figures.IndexOf('.');
        // How many digits the number has before its point when it is written out.
        var digits = (point < 0 ? figures.Length : point) + number.Power;
        var unit = (digits - 1) / Step;
        if (unit > (units.Length + 1) / 2)
            return default;
        read = number.End;
        word[..number.Start].CopyTo(printed);
        var count = number.Start + Write(figures, digits - unit * Step, printed[number.Start..]);
        if (unit == 0)
            return (count, count);
        printed[count] = units[2 * (unit - 1)];
        return (count, count + 1);
    }

    /// <summary>Writes the first figures with the point after so many of them. What nobody knows is 0.</summary>
    static int Write(ReadOnlySpan<char> figures, int whole, Span<char> printed)
    {
        var (count, written) = (0, 0);
        // 2億, not 2.00億.
        var last = figures.LastIndexOfAnyExcept('0', '.');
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
        var digits = rest.IndexOfAnyExceptInRange('0', '9') is >= 0 and var end ? end : rest.Length;
        var power = letter == 'e' && int.TryParse(rest[..digits], out var exponent) ? exponent
            : rest.IsEmpty || !char.IsAsciiLetterOrDigit(rest[0]) ? 3 * (Numbers.Units.IndexOf(letter) + 1)
            : 0;
        return power > 0 ? new(start, start + length + 1 + (letter == 'e' ? digits : 0), length, power) : default;
    }
}
