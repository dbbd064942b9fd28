using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>An attack and the statuses it can leave behind.</summary>
public sealed record MonsterAttackData : DataBankItem
{
    [JsonProperty("name")] public string Name { get; init; } = "";
    [JsonProperty("target")] public int Target { get; init; }
    [JsonProperty("rate1")] public int Rate1 { get; init; }
    [JsonProperty("rate2")] public int Rate2 { get; init; }
    [JsonProperty("status1_id")] public uint Status1Id { get; init; }
    [JsonProperty("status2_id")] public uint Status2Id { get; init; }
}
