using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>The lottery that a box uses for a party with at least this much luck.</summary>
public sealed record ItemBoxLotLucksData : DataBankItem
{
    [JsonProperty("lot_group")] public uint LotGroup { get; init; }
    [JsonProperty("headline")] public string HeadLine { get; init; } = "";
    [JsonProperty("luck")] public int Luck { get; init; }
    [JsonProperty("lot_table_type")] public string LotTableType { get; init; } = "";
    [JsonProperty("lot_table_id")] public uint LotTableId { get; init; }
}
