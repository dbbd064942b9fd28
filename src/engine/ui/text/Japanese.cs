namespace Engine;

/// <summary>Where lines may end, and where they end best.</summary>
static class Japanese
{
    /// <summary>
    /// A line may break at blanks and between Japanese letters, but not inside a katakana word.
    /// </summary>
    public static bool IsOwnWord(char letter) =>
        letter is ' ' or '\n' or '・' or '、' or '。' or '「' or '」' or (>= '\u3040' and < '\u30A0')
            or (> '\u30FF' and <= '\u9FFF') or (>= '\uFF00' and <= '\uFFEF');

    /// <summary>No line starts with a full stop, or with a dot between two facts.</summary>
    public static bool IsNeverFirst(char letter) =>
        letter is '·' or '・' or '。' or '、' or '」' or '）' or ')' or '…' or '！' or '？'
            or 'ー' or 'っ' or 'ッ' or 'ゃ' or 'ゅ' or 'ょ';

    /// <summary>
    /// Most phrases begin with a Chinese or katakana letter and end in hiragana, such as 時間を, データは or 「夜」に.
    /// </summary>
    public static bool IsSamePhrase(char before, char letter, char next) => letter switch
    {
        _ when before is '。' or '、' or '！' or '？' or '・' || letter is '（' => false,
        'お' or 'ご' when IsChinese(next) => false, // polite words begin so
        'お' when before is 'い' => false, // 古いおかえりのカギ
        _ when before is 'は' or 'が' or 'を' or 'に' or 'で' or 'も' && (letter, next) is
            ('こ' or 'そ' or 'ど', 'の' or 'こ') or ('も', 'う') or ('ま', 'だ' or 'た') or ('す', 'ぐ')
                or ('あ', 'り') => false, // この, そこ, もう, まだ, すぐ, あります
        >= '\u3040' and < '\u30A0' when before is 'を' => false, // を always ends a phrase
        >= '\u3040' and < '\u30A0' or >= '\uFF00' and <= '\uFFEF' => true,
        _ when before is '「' or '（' or '(' or '〜' or '約' => true,
        '〜' or '以' => true, // 「レア」以上, それ以外
        '入' when before is 'に' => true, // 手に入る
        '目' when before is 'つ' => true, // 三つ目
        _ when "切直付戻替合用出取帰主物図".Contains(letter) && "いえきけしちびべみめり".Contains(before) =>
            true, // 売り切れ, 読みこみ直す, 受け取る, 持ち主
        _ when IsKatakana(letter) => IsChinese(before) || char.IsAsciiLetter(before), // 攻撃スキル, MPスキル
        >= '0' and <= '9' when before is ')' => true, // 12/25(金) 0:00
        < '\u3000' => IsChinese(before) || IsKatakana(before), // 地下3階 14号室, 館ポイント10個
        _ => IsChinese(letter) && (
            IsChinese(before) || IsKatakana(before) || before is 'お' or 'ご' || char.IsAsciiLetterOrDigit(before)),
    };

    /// <summary>
    /// の, は and their like belong to the word before them. Behind hiragana they may as well begin one: もっと, とても.
    /// </summary>
    public static bool IsParticle(char before, char letter, char next) => letter switch
    {
        'を' => true,
        'で' when next is 'す' or 'し' => false, // です
        'の' or 'は' or 'が' or 'に' or 'で' or 'と' or 'も' or 'へ' => before is not (>= '\u3040' and < '\u30A0'),
        _ => false,
    };

    /// <summary>この, それ, あと, どこ and their like read badly when they are torn, and so does 仲間.</summary>
    public static bool IsOneWord(char before, char letter) =>
        (before is 'こ' or 'そ' or 'あ' or 'ど' && letter is 'の' or 'れ' or 'こ' or 'と' or 'う')
        || ((IsChinese(before) || before is 'お' or 'ご') && IsChinese(letter));

    /// <summary>
    /// What ends so leans on the next word: この館, 新しい仲間, 立派なギルド, ひと吹き, 練習をする, 宝箱があります, Floor 3,
    /// 15 UT.
    /// </summary>
    public static bool IsLeaning(char end, char next) =>
        end is 'の' or 'い' or 'な' or 'と' || (end is 'を' && next is >= '\u3040' and < '\u30A0')
        || (end is 'は' or 'が' or 'も' or 'で' && next is 'あ')
        || (char.IsAsciiLetterOrDigit(end) && next is (>= '0' and <= '9') or '(')
        || (char.IsAsciiDigit(end) && char.IsAsciiLetterUpper(next));

    public static bool IsChinese(char letter) => letter is >= '\u4E00' and <= '\u9FFF';

    static bool IsKatakana(char letter) => letter is > '\u30A0' and < '\u30FF' and not '・';
}
