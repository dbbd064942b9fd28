namespace Engine;

/// <summary>Finds the lines of a text: as few as possible, and ending where it reads well.</summary>
static class LineBreaks
{
    /// <summary>
    /// What a line costs, and what it costs to end it elsewhere than behind a sentence: behind a comma, between
    /// phrases, behind what leans on the next word, in a phrase (rather at its blank, if it has one, than before a の),
    /// in a 「name」, a short word or one like 仲間, or before an exponent or a full stop. A whole phrase is worth a
    /// further line, even one that holds no more than a word like 欠片. Only Japanese minds commas: it has no blanks
    /// that would show where a phrase begins.
    /// </summary>
    const int Line = 20, ScarceLine = 1000, Comma = 1, Run = 2, Leaning = 4, ShortWord = 22, Blank = 24, Phrase = 28,
        Particle = 32, Name = 34, Rest = 200, Never = 10_000;

    /// <summary>From so many letters on a word may fill the last line by itself.</summary>
    const int Lonely = 8;

    /// <summary>Fewer Japanese letters never stand alone in a line.</summary>
    const int Few = 3;

    /// <summary>So many lines are seen at a glance, and look best when they are about equally long.</summary>
    const int Short = 3;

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
    /// What does not fit into so many lines stands in the last one. Costs do not depend on the width, so a text keeps
    /// its lines when it is set again in the width that it took.
    /// </summary>
    public static List<List<Word>> Find(List<Word> words, float width, int most, bool isEven)
    {
        if (most == 1)
            return [words];
        var tears = Tears(words);
        var cost = Line;
        var found = Fit(words, tears, width, cost);
        if (found.Lines.Count > most) // whole phrases give way
            found = Fit(words, tears, width, cost = ScarceLine);
        if (found.Lines.Count > most)
            return [.. found.Lines.Take(most - 1), [.. found.Lines.Skip(most - 1).SelectMany(line => line)]];
        for (var next = found; (isEven || found.Lines.Count is > 1 and <= Short) && next.Cost == found.Cost;)
        {
            (found, var widest) = (next, next.Lines.Max(WidthOf));
            next = Fit(words, tears, widest - 1, cost);
            if (next.Lines.Max(WidthOf) >= widest)
                break;
        }
        return found.Lines;
    }

    /// <summary>
    /// Of all ways to break the text the one that costs least; of equals the one with the fullest first line.
    /// </summary>
    static (int Cost, List<List<Word>> Lines) Fit(List<Word> words, int[] tears, float width, int line)
    {
        // From the end: what the text costs from this word on, and which word begins the line after it.
        var costs = new int[words.Count + 1];
        var nexts = new int[words.Count + 1];
        (costs[^1], nexts[^1]) = (line, words.Count + 1);
        for (var start = words.Count - 1; start >= 0; start--)
        {
            costs[start] = int.MaxValue;
            var (used, end) = (0f, start);
            for (; end < words.Count && !words[end].IsBreak; end++)
            {
                if (end > start && !words[end].IsBlank)
                    Offer(start, end, costs[end] + tears[end] + RestOf(words, start, end));
                used += words[end].Width;
                if (used > width && !words[end].IsBlank && nexts[start] > 0)
                    break;
            }
            if (end == words.Count)
                Offer(start, end + 1, RestOf(words, start, end));
            else if (words[end].IsBreak)
                Offer(start, end + 1, costs[end + 1] + RestOf(words, start, end));
        }
        var lines = new List<List<Word>>();
        for (var start = 0; start <= words.Count; start = nexts[start])
            lines.Add([.. words[start..Math.Min(nexts[start], words.Count)].Where(word => !word.IsBreak)]);
        return (costs[0], lines);

        void Offer(int start, int next, int rest)
        {
            if (line + rest <= costs[start])
                (costs[start], nexts[start]) = (line + rest, next);
        }
    }

    /// <summary>What it costs to leave no more than these words for a line that is not the first.</summary>
    static int RestOf(List<Word> words, int start, int end)
    {
        if (start == 0 || words[start - 1].IsBreak)
            return 0;
        var (letters, chinese) = (0, 0);
        for (var i = start; i < end; i++)
            foreach (var letter in words[i].Text)
            {
                if (letter < '\u3000')
                    return 0;
                letters += Japanese.IsNeverFirst(letter) ? 0 : 1;
                chinese += Japanese.IsChinese(letter) ? 1 : 0;
            }
        return letters is 0 or >= Few ? 0 : chinese > 1 ? ShortWord : Rest;
    }

    /// <summary>What it costs to begin a line with each word.</summary>
    static int[] Tears(List<Word> words)
    {
        var tears = new int[words.Count];
        var isName = false;
        for (var i = 1; i < words.Count; i++)
        {
            var isApart = i > 1 && words[i - 1].Text == " ";
            var last = words[isApart ? i - 2 : i - 1].Text;
            isName = last.LastIndexOf('「') > last.LastIndexOf('」') || (isName && !last.Contains('」'));
            var tear = words[i].Look.IsTied || last is [.., '「' or '（'] ? Never : isName ? Name : TearBetween(
                last, words[i].Text, i + 1 < words.Count ? words[i + 1].Text : "", isApart);
            tears[i] = isApart ? Math.Min(tear, Blank) : tear;
        }
        return tears;
    }

    static int TearBetween(string last, string word, string next, bool isApart)
    {
        if (last is not [.., var end] || word is not [var first, ..])
            return isApart ? 0 : Phrase; // an icon
        if (Japanese.IsNeverFirst(first) || (end is '+' or '×' && !isApart))
            return Never;
        var isLatin = end < '\u3000' && first < '\u3000';
        var second = next is [var letter, ..] ? letter : ' ';
        if ((isLatin && !isApart) || Japanese.IsSamePhrase(end, first, second))
            return Japanese.IsOneWord(end, first) ? Name
                : Japanese.IsParticle(end, first, second) ? Particle : Phrase;
        return Japanese.IsLeaning(end, first) ? Leaning
            : isLatin && next is "" or "\n" && word.Length < Lonely ? Leaning // or a short last word stands alone
            : isLatin || end is '。' or '！' or '？' ? 0
            : end is '、' ? Comma : Run;
    }

    static float WidthOf(List<Word> line) =>
        line.Take(line.FindLastIndex(word => !word.IsBlank) + 1).Sum(word => word.Width);
}
