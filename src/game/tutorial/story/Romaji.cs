using System.Text;

namespace OSTREL.Story;

/// <summary>Names in kana as the rest of the world reads them: さくら is Sakura. What it does not know stays.</summary>
static class Romaji
{
    const string Vowels = "aiueo", SmallVowels = "ぁぃぅぇぉ", SmallY = "ゃゅょ", VowelsOfY = "auo";
    const char Stop = 'っ', Long = 'ー';

    static readonly string[] soft = ["sh", "ch", "j"];
    static readonly Dictionary<char, string> sounds = (
        "あa いi うu えe おo かka きki くku けke こko さsa しshi すsu せse そso たta ちchi つtsu てte とto なna にni ぬnu ねne "
        + "のno はha ひhi ふfu へhe ほho まma みmi むmu めme もmo やya ゆyu よyo らra りri るru れre ろro わwa をo んn がga "
        + "ぎgi ぐgu げge ごgo ざza じji ずzu ぜze ぞzo だda ぢji づzu でde どdo ばba びbi ぶbu べbe ぼbo ぱpa ぴpi ぷpu ぺpe "
        + "ぽpo ゔvu").Split(' ').ToDictionary(pair => pair[0], pair => pair[1..]);

    public static bool Knows(char letter) => ToHiragana(letter) is var kana
        && (sounds.ContainsKey(kana) || SmallVowels.Contains(kana) || SmallY.Contains(kana) || kana is Stop or Long);

    /// <summary>A small letter changes the sound before it, which may have been written a moment ago.</summary>
    public static string Of(string text)
    {
        var latin = new StringBuilder();
        foreach (var letter in text)
            Add(latin, ToHiragana(letter));
        if (text != "" && Knows(text[0]) && latin.Length > 0)
            latin[0] = char.ToUpperInvariant(latin[0]);
        return latin.ToString();
    }

    static void Add(StringBuilder latin, char kana)
    {
        if (SmallY.IndexOf(kana) is >= 0 and var y)
        {
            DropVowel(latin);
            var isSoft = soft.Any(end => latin.ToString().EndsWith(end, StringComparison.OrdinalIgnoreCase));
            latin.Append(isSoft ? "" : "y").Append(VowelsOfY[y]);
        }
        else if (SmallVowels.IndexOf(kana) is >= 0 and var vowel)
        {
            DropVowel(latin);
            latin.Append(Vowels[vowel]);
        }
        else if (sounds.TryGetValue(kana, out var sound))
        {
            if (latin.Length > 0 && latin[^1] == Stop)
                latin[^1] = sound[0] == 'c' ? 't' : sound[0];
            latin.Append(sound);
        }
        else if (kana != Long)
            latin.Append(kana);
    }

    static void DropVowel(StringBuilder latin)
    {
        if (latin.Length > 1 && Vowels.Contains(latin[^1]))
            latin.Length--;
    }

    static char ToHiragana(char letter) => letter is >= 'ァ' and <= 'ヴ' ? (char)(letter - 'ァ' + 'ぁ') : letter;
}
