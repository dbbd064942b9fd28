using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>The lottery that a shard draws from.</summary>
public sealed record AdventurerSkillLotTablesItemsData : DataBankItem
{
    [JsonProperty("skill_lot_table")] public string SkillLotTable { get; init; } = "";
    [JsonProperty("item_id")] public uint ItemId { get; init; }
}
