using System.Text;

namespace Engine;

/// <summary>
/// Cuts a text into words and measures them. Markup knows &lt;good&gt;colours&lt;/&gt;, &lt;b&gt;bold&lt;/&gt;,
/// &lt;icon gold&gt; and &lt;link terms&gt;links&lt;/&gt;.
/// </summary>
sealed class WordReader(Fonts fonts, TextStyle style, TextRules rules)
{
    readonly string myriads = fonts.Myriads();

    public List<Word> Read(string text, bool isMarkup)
    {
        var words = new List<Word>();
        var looks = new Stack<WordLook>([default]);
        Span<char> printed = stackalloc char[64];
        for (var i = 0; i < text.Length;)
        {
            if (isMarkup && text[i] == '<' && Tag(text, i, looks, words) is var length and > 0)
            {
                i += length;
                continue;
            }

            var look = looks.Peek();
            var (font, end) = NextWord(text, i, look.IsBold ? style.Bold : style, isMarkup);
            if (!rules.IsTyped
                && NumberUnits.Print(text.AsSpan(i, end - i), myriads, printed, out var read) is var count && read > 0)
            {
                words.Add(Set(printed[..count.Large].ToString(), look, static own => own));
                if (count.All > count.Large)
                    words.Add(Set(
                        printed[count.Large..count.All].ToString(), look with { IsTied = true }, Exponent.PowerStyle));
                i += read;
                continue;
            }
            var (from, to) = Exponent.In(text.AsSpan(i, end - i));
            var exponent = text[(i + from)..(i + to)];
            // Neither in 1.83K nor in ×1.83 is the 83 small change.
            var hasCents = rules.IsPrice && exponent.Length == 0
                && (char.IsAsciiDigit(text[i]) || text[i] is '+' or '−') && char.IsAsciiDigit(text[end - 1]);
            var cents = i + (hasCents ? Exponent.CentsIn(text.AsSpan(i, from)) : from);
            var part = text[i..cents];
            var width = part == "\n" ? 0 : font.MeasureText(part);
            words.Add(new(part, font, width, null, look));
            if (exponent.Length > 0)
                words.AddRange(Print(exponent, look with { IsTied = true }));
            // A whole price needs no change.
            if (text[cents..(i + from)] is not ("" or Exponent.NoCents) and var change)
                words.Add(Set(change, look with { IsTied = true }, Exponent.CentsStyle));
            i += to;
        }
        return words;
    }

    Word[] Print(string exponent, WordLook look) =>
    [
        Set(Exponent.Power, look, Exponent.PowerStyle),
        Set(Exponent.Digits(exponent).ToString(), look with { IsRaised = true }, Exponent.DigitsStyle),
    ];

    Word Set(string text, WordLook look, Func<TextStyle, TextStyle> smaller)
    {
        var font = fonts.FontFor(smaller(look.IsBold ? style.Bold : style), text[0]);
        return new(text, font, font.MeasureText(text), null, look);
    }

    /// <summary>Where the word that begins here ends, and the font that all its letters have.</summary>
    (SKFont Font, int End) NextWord(string text, int start, TextStyle own, bool isMarkup)
    {
        var end = start;
        var font = FontAt(own, text, ref end);
        if (!Japanese.IsOwnWord(text[start]))
            for (var next = end;
                next < text.Length && !Japanese.IsOwnWord(text[next]) && !(isMarkup && text[next] == '<')
                    && FontAt(own, text, ref next) == font;)
                end = next;
        while (end < text.Length && Japanese.IsNeverFirst(text[end]) && font.ContainsGlyph(text[end]))
            end++;
        return (font, end);
    }

    /// <summary>
    /// Reads one tag and returns its length. What is no tag stays in the text as it is, so that its writer sees it.
    /// </summary>
    int Tag(string text, int start, Stack<WordLook> looks, List<Word> words)
    {
        var end = text.IndexOf('>', start);
        var tag = end < 0 ? [""] : text[(start + 1)..end].Split(' ', 2);
        var look = looks.Peek();
        switch (tag)
        {
            case ["icon", var icon]:
                words.Add(new("", null, style.Size * 1.2f + 8, icon, look));
                break;
            case ["link", var link]:
                looks.Push(look with { Colour = Skin.Azure.Low, Link = link });
                break;
            case ["b"]:
                looks.Push(look with { IsBold = true });
                break;
            case [var name] when name.StartsWith('/') && looks.Count > 1:
                looks.Pop();
                break;
            case [var name] when Skin.Named(name) is { } colour:
                looks.Push(look with { Colour = colour });
                break;
            default:
                fonts.Warn($"The text \"{text}\" holds an unknown tag at letter {start + 1}.");
                return 0;
        }
        return end + 1 - start;
    }

    SKFont FontAt(TextStyle own, string text, ref int index)
    {
        Rune.DecodeFromUtf16(text.AsSpan(index), out var letter, out var length);
        index += length;
        return fonts.FontFor(own, letter.Value);
    }
}
