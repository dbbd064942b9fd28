using System.Globalization;
using System.Security.Cryptography;

namespace OSTREL.Title;

/// <summary>A password of plain words, so that nobody has to think one up: easy to read, and hard to guess.</summary>
static class PlainPassword
{
    /// <param name="words">
    /// None is longer than four letters, so three of them stay within <see cref="GameStatus.PASSWORD_LIMIT_MAX"/>.
    /// </param>
    public static string Make(int words)
    {
        var known = LocalLocalizer.Localize("TITLE_Password_WORDS").Split(' ');
        RandomNumberGenerator.Shuffle<string>(known);
        var number = RandomNumberGenerator.GetInt32(10_000).ToString("D4", CultureInfo.InvariantCulture);
        return string.Join('-', [.. known[..words], number]);
    }
}
