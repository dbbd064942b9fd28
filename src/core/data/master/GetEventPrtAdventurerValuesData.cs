using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>The points of an adventurer in a rest campaign, by rarity.</summary>
public sealed record GetEventPrtAdventurerValuesData : DataBankItem
{
    [JsonProperty("adventurer_rarity")] public string Rarity { get; init; } = "";
    [JsonProperty("adventurer_value")] public int Value { get; init; }
}
