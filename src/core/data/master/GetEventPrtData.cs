using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>A campaign in which adventurers wake up as if they had slept some minutes longer.</summary>
public sealed record GetEventPrtData : DataBankItem
{
    [JsonProperty("event_id")] public int EventId { get; init; }
    [JsonProperty("event_reduce_prt_minute_group_id")] public int GroupId { get; init; }
}
