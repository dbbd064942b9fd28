using System.Globalization;

namespace OSTREL.Server;

/// <summary>Names that players give. They are shown as they are, so nothing in them may mean more than its letters.</summary>
static class Names
{
    /// <summary>No control characters, no invisible ones and no markup.</summary>
    public static bool IsPlain(string name) => name.All(letter => letter is not ('<' or '>')
        && char.GetUnicodeCategory(letter) is not (UnicodeCategory.Control or UnicodeCategory.Format
            or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator or UnicodeCategory.PrivateUse));
}
