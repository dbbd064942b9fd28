using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>What an attack can do to an adventurer: how long it lasts and what a cure costs.</summary>
public sealed record AdventurerStatusesData : DataBankItem
{
    [JsonProperty("name")] public string Name { get; init; } = "";
    [JsonProperty("icon_name")] public string IconName { get; init; } = "";
    [JsonProperty("downtime")] public int Duration { get; init; }
    [JsonProperty("token_cost")] public float TokenCost { get; init; }

    /// <summary>Every status there is keeps an adventurer from fighting.</summary>
    [JsonIgnore] public int StatusTypeIndex => 1;
}
