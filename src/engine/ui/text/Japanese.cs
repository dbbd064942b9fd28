namespace Engine;

/// <summary>Where lines of Japanese may end, and where they end best.</summary>
static class Japanese
{
    /// <summary>
    /// A line may break at blanks and between Japanese letters, but not inside a katakana word.
    /// </summary>
    public static bool IsOwnWord(char letter) =>
        letter is ' ' or '\n' or '・' or (>= '\u3040' and < '\u30A0') or (> '\u30FF' and <= '\u9FFF')
            or (>= '\uFF00' and <= '\uFFEF');

    /// <summary>No line starts with a full stop.</summary>
    public static bool IsNeverFirst(char letter) =>
        letter is '。' or '、' or '」' or '）' or ')' or '…' or '！' or '？' or 'ー' or 'っ' or 'ッ' or 'ゃ' or 'ゅ' or 'ょ';

    /// <summary>
    /// Most phrases begin with a Chinese or katakana letter and end in hiragana, such as 時間を, データは or 「夜」に.
    /// </summary>
    public static bool IsSamePhrase(char before, char letter, char next) => letter switch
    {
        _ when before is '。' or '、' or '！' or '？' or '・' || char.IsWhiteSpace(before) => false,
        'お' or 'ご' when IsChinese(next) => false, // polite words begin so
        >= '\u3040' and < '\u30A0' or >= '\uFF00' and <= '\uFFEF' => true,
        _ when before is '「' or '（' or '(' or '約' => true,
        '切' or '直' or '付' or '戻' or '替' or '合' or '用' when before is 'い' or 'え' or 'き' or 'し' or 'み' or 'り' =>
            true, // 売り切れ, 読みこみ直す
        _ when IsKatakana(letter) => IsChinese(before),
        _ => IsChinese(letter) && (
            IsChinese(before) || IsKatakana(before) || before is 'お' or 'ご' || char.IsAsciiLetterOrDigit(before)),
    };

    /// <summary>What ends so says something about the next word: この館, 新しい仲間, 立派なギルド, ひと吹き.</summary>
    public static bool IsLeaning(char end) => end is 'の' or 'い' or 'な' or 'と';

    static bool IsKatakana(char letter) => letter is > '\u30A0' and < '\u30FF' and not '・';

    static bool IsChinese(char letter) => letter is >= '\u4E00' and <= '\u9FFF';
}
