namespace Engine;

/// <summary>Where the lines of a text may end, and where they end best.</summary>
static class LineBreaks
{
    /// <summary>A word that is longer than a whole line, such as an address, breaks wherever it must.</summary>
    public static IEnumerable<Word> Divide(Word word, float width)
    {
        while (word.Font is { } font && word.Width > width && word.Text.Length > 1)
        {
            var length = Math.Clamp(font.BreakText(word.Text, width), 1, word.Text.Length - 1);
            if (char.IsHighSurrogate(word.Text[length - 1]) && length < word.Text.Length - 1)
                length++;
            var start = word.Text[..length];
            yield return word with { Text = start, Width = font.MeasureText(start) };
            word = word with { Text = word.Text[length..], Width = font.MeasureText(word.Text[length..]) };
        }
        yield return word;
    }

    /// <summary>
    /// Japanese may break between any two letters, but reads better when it breaks between phrases. A paragraph may take
    /// one more line for that, a single line may not. What leans on the next word stays with it where that costs nothing.
    /// </summary>
    public static List<Word> ByPhrase(List<Word> words, float width, int most)
    {
        var phrases = Join(words, isClose: false);
        var (least, lines) = (CountLines(words, width), CountLines(phrases, width));
        if (lines > (least > 1 && least < most ? least + 1 : least))
            return words;
        var close = Join(words, isClose: true);
        return CountLines(close, width) <= lines ? close : phrases;
    }

    static List<Word> Join(List<Word> words, bool isClose)
    {
        var phrases = words.ToList();
        var isName = false; // between 「 and 」
        for (var i = words.Count - 1; i > 0; i--)
        {
            isName = words[i].Text?.Contains('「') != true && (isName || words[i].Text?.Contains('」') == true);
            if (words[i - 1].Text is [.., var before] && words[i].Text is [var first, ..]
                && (isName || (isClose && Japanese.IsLeaning(before)) || Japanese.IsSamePhrase(
                    before, first, i + 1 < words.Count && words[i + 1].Text is [var next, ..] ? next : ' ')))
            {
                phrases[i - 1] = phrases[i - 1] with { Phrase = phrases[i - 1].Width + phrases[i].Room };
                phrases[i] = phrases[i] with { Phrase = 0 };
            }
        }
        return phrases;
    }

    /// <summary>The least width that needs no further line.</summary>
    public static float EvenWidth(List<Word> words, float width, int most)
    {
        var lines = CountLines(words, width);
        if (lines == 1 || lines > most)
            return width;
        var (least, enough) = (width / 2, width);
        while (enough - least > 8)
        {
            var middle = (least + enough) / 2;
            (least, enough) = CountLines(words, middle) > lines ? (middle, enough) : (least, middle);
        }
        return enough;
    }

    static int CountLines(List<Word> words, float width)
    {
        var (lines, used) = (1, 0f);
        foreach (var word in words)
        {
            if (word.Room > width)
                return int.MaxValue;
            if (word.IsBreak || (used > 0 && used + word.Room > width && !word.IsBlank))
                (lines, used) = (lines + 1, 0);
            if (used > 0 || !word.IsBlank)
                used += word.Width;
        }
        return lines;
    }
}
