using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>An item that may pay for a draw from a lottery.</summary>
public sealed record AdventurerSkillLotTableItemConditionsData : DataBankItem
{
    [JsonProperty("skill_lot_table")] public string SkillLotTable { get; init; } = "";
    [JsonProperty("item_id")] public uint ItemId { get; init; }
}
