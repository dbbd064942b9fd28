using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>An event that turns the player's adventurers into minutes.</summary>
public sealed record GetEventPrtData : DataBankItem
{
    [JsonProperty("event_id")] public int EventId { get; init; }
    [JsonProperty("event_reduce_prt_minute_group_id")] public int GroupId { get; init; }
}
