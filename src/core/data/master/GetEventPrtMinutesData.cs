using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>The minutes that a rest campaign gives to a guild with at least so many points.</summary>
public sealed record GetEventPrtMinutesData : DataBankItem
{
    [JsonProperty("event_reduce_prt_minute_group_id")] public int GroupId { get; init; }
    [JsonProperty("need_adventurer_value")] public int NeedAdventuerValue { get; init; }
    [JsonProperty("recover_minutes")] public int RecoverMinutes { get; init; }
}
