/*
 * Describes an event with its period and texts, and tells whether a given moment lies within that
 * period.
 */
using Newtonsoft.Json;

namespace OSTREL.Database.Master;

public sealed record EventData : DataBankItem
{
    [JsonProperty("label")] public string Label { get; init; } = "";
    [JsonProperty("start_at")] public DateTime StartTime { get; init; }
    [JsonProperty("end_at")] public DateTime EndTime { get; init; }
    [JsonProperty("text")] public string DescriptionText { get; init; } = "";
    [JsonProperty("priority")] public int Priority { get; init; }
    [JsonProperty("display")] public bool Display { get; init; }

    /// <summary>
    /// Both ends count, so the event is still active at EndTime itself.
    /// </summary>
    public bool IsActive(DateTime now) => StartTime <= now && now <= EndTime;
}
