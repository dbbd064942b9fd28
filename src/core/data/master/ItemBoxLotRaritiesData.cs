using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>A rarity with its share; its prizes are a group of another table.</summary>
public sealed record ItemBoxLotRaritiesData : DataBankItem
{
    [JsonProperty("lot_group")] public uint LotGroup { get; init; }
    [JsonProperty("headline")] public string HeadLine { get; init; } = "";
    [JsonProperty("weight")] public int Weight { get; init; }
    [JsonProperty("lot_table_type")] public string LotTableType { get; init; } = "";
    [JsonProperty("lot_table_id")] public uint LotTableId { get; init; }
}
