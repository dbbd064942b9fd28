namespace OSTREL.Common;

/// <summary>Server texts as enumeration values; the members are spelt as the server sends them.</summary>
public static class EnumStringMapper
{
    public static TEnum GetEnum<TEnum>(string stringValue) where TEnum : struct, Enum =>
        Names<TEnum>.Values.TryGetValue(stringValue, out var value)
            ? value
            : throw new ArgumentException($"Invalid value for enum {typeof(TEnum).Name}: {stringValue}");

    static class Names<TEnum> where TEnum : struct, Enum
    {
        public static readonly Dictionary<string, TEnum> Values =
            Enum.GetValues<TEnum>().DistinctBy(value => value.ToString()).ToDictionary(value => value.ToString());
    }
}
