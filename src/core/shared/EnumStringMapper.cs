namespace OSTREL.Common;

/// <summary>The members of an enumeration by the words that server and tables use for them.</summary>
public static class EnumStringMapper
{
    /// <summary>The member of exactly this name.</summary>
    public static TEnum GetEnum<TEnum>(string text) where TEnum : struct, Enum =>
        Names<TEnum>.Exact.TryGetValue(text, out var value)
            ? value
            : throw new ArgumentException($"Invalid value for enum {typeof(TEnum).Name}: {text}");

    /// <summary>The member for a word such as boss_defeat (BossDefeat), or the fallback for an unknown word.</summary>
    public static TEnum FromWord<TEnum>(string text, TEnum fallback = default) where TEnum : struct, Enum =>
        Names<TEnum>.Words.GetValueOrDefault(text, fallback);

    static class Names<TEnum> where TEnum : struct, Enum
    {
        public static readonly Dictionary<string, TEnum> Exact =
            Enum.GetValues<TEnum>().ToDictionary(value => value.ToString());

        public static readonly Dictionary<string, TEnum> Words =
            Exact.ToDictionary(pair => ToWord(pair.Key), pair => pair.Value);

        static string ToWord(string name) => string.Concat(name.Select((letter, place) =>
            (char.IsUpper(letter) && place > 0 ? "_" : "") + char.ToLowerInvariant(letter)));
    }
}
