using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>The slot level from which an adventurer's passive skill works.</summary>
public sealed record PartySlotSkillLevelData : DataBankItem
{
    [JsonProperty("adventurer_passive_skill_index")] public uint AdventurerPassiveSkillIndex { get; init; }
    [JsonProperty("condition_level")] public int ConditionLevel { get; init; }
}
