using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>One of several groups that a box draws from.</summary>
public sealed record ItemBoxLotMultiplesData : DataBankItem
{
    [JsonProperty("lot_group")] public uint LotGroup { get; init; }
    [JsonProperty("headline")] public string HeadLine { get; init; } = "";
    [JsonProperty("lot_table_type")] public string LotTableType { get; init; } = "";
    [JsonProperty("lot_table_id")] public uint LotTableId { get; init; }
}
