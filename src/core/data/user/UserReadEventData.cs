using Newtonsoft.Json;

namespace OSTREL.Database;

/// <summary>An event that the player has opened.</summary>
public sealed record UserReadEventData : DataBankItem
{
    [JsonProperty("user_id")] public uint UserId { get; init; }
    [JsonProperty("event_id")] public uint EventId { get; init; }
}
