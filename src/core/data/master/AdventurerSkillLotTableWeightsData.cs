/*
 * Puts a skill into the lottery named by SkillLotTable, with a whole-number weight; rows with the
 * same name belong together.
 */
using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>A skill in a lottery.</summary>
public sealed record AdventurerSkillLotTableWeightsData : DataBankItem
{
    [JsonProperty("skill_lot_table")] public string SkillLotTable { get; init; } = "";
    [JsonProperty("weight")] public int Weight { get; init; }
    [JsonProperty("adventurer_skill_id")] public uint AdventurerSkillId { get; init; }
}
