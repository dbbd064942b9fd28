using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>The adventurer who waits in a party slot until it is unlocked.</summary>
public sealed record CommonAdventurerData : DataBankItem
{
    [JsonProperty("name")] public string Name { get; init; } = "";
    [JsonProperty("party_slot_id")] public int PartySlotId { get; init; }
    [JsonProperty("adventurer")] public AdventurerData AdventurerData { get; init; } = new();
}
