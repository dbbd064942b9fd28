using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json;
using OSTREL.Shared;

namespace OSTREL.Database;

/// <summary>A text that the server writes in both languages.</summary>
public sealed record LocalizeJson
{
    [JsonProperty("ja")] public string Ja { get; init; } = "";
    [JsonProperty("en")] public string En { get; init; } = "";

    /// <summary>False for a plain text, which is then shown as it is.</summary>
    public static bool TryConvert(string? text, [NotNullWhen(true)] out LocalizeJson? localized)
    {
        localized = null;
        if (string.IsNullOrWhiteSpace(text) || !text.TrimStart().StartsWith('{'))
            return false;
        try
        {
            localized = Json.ReadWire<LocalizeJson>(text);
            return true;
        }
        catch (JsonException)
        {
            return false;
        }
    }
}
