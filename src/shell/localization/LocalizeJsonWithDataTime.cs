using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json;
using static OSTREL.Localization.ConvertDateTime;

namespace OSTREL.Localization;

/// <summary>A server text in both languages whose placeholders are dates.</summary>
public sealed record LocalizeJsonWithDataTime
{
    [JsonProperty("ja")] public string Ja { get; init; } = "";
    [JsonProperty("en")] public string En { get; init; } = "";
    [JsonProperty("times")] public TimeData[]? TimeDatas { get; init; }

    /// <summary>A key of our own pictures; empty for none.</summary>
    [JsonProperty("picture")] public string Picture { get; init; } = "";

    /// <summary>The event that it tells of, and 0 for none.</summary>
    [JsonProperty("event")] public uint Event { get; init; }

    /// <summary>Where in town one can do what it tells of; empty for nowhere.</summary>
    [JsonProperty("place")] public string Place { get; init; } = "";

    [JsonProperty("is_update")] public bool IsUpdate { get; init; }

    public sealed record TimeData
    {
        [JsonProperty("mode")] public string Mode { get; init; } = "";
        [JsonProperty("at")] public DateTime At { get; init; }

        public DisplayMode GetDisplayMode => SearchDisplayMode(Mode);

        public static DisplayMode SearchDisplayMode(string mode) => mode switch
        {
            "localtime" => DisplayMode.Time,
            "localdatetime" => DisplayMode.All,
            "localdate" => DisplayMode.Data,
            _ => DisplayMode.None,
        };
    }

    public static bool TryConvert(string? text, [NotNullWhen(true)] out LocalizeJsonWithDataTime? record)
    {
        record = null;
        if (string.IsNullOrWhiteSpace(text))
            return false;
        try
        {
            record = Json.ReadWire<LocalizeJsonWithDataTime>(text);
            return record is not null;
        }
        catch (JsonException fault)
        {
            Log.Warning($"localize json convert failed : {text}\n{fault.Message}");
            return false;
        }
    }

    public string ConvertTimeDatas(Locale locale)
    {
        var text = locale == Locale.English ? En : Ja;
        for (var i = 0; i < TimeDatas?.Length; i++)
            text = text.Replace(
                $"{{{i}}}", LocalTimeStringFormat(TimeDatas[i].At.ToLocalTime(), TimeDatas[i].GetDisplayMode),
                StringComparison.Ordinal);
        return text;
    }
}
