using System.Globalization;
using System.Text;

namespace OSTREL.Shared;

/// <summary>
/// Names that players give. They are shown as they are, so nothing in them may mean more than its letters.
/// </summary>
public static class Names
{
    public const int LongestOfAdventurer = 16;

    /// <summary>What may be kept: nothing at the ends, and all that <see cref="Fit"/> leaves.</summary>
    public static string Clean(string name, int longest) => Fit(name.Trim(), longest).Trim();

    /// <summary>What is left without control characters, invisible ones and markup, as long as it may be.</summary>
    public static string Fit(string name, int longest)
    {
        var plain = string.Concat(name.EnumerateRunes().Where(letter => letter.Value is not ('<' or '>')
            && Rune.GetUnicodeCategory(letter) is not (UnicodeCategory.Control or UnicodeCategory.Format
                or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator or UnicodeCategory.PrivateUse)));
        return new StringInfo(plain) is { LengthInTextElements: var length } letters && length > longest
            ? letters.SubstringByTextElements(0, longest)
            : plain;
    }
}
