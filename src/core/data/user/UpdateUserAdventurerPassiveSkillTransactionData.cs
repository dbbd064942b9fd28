using Newtonsoft.Json;

namespace OSTREL.Database;

/// <summary>A drawn passive skill that the player has not taken yet.</summary>
public sealed record UpdateUserAdventurerPassiveSkillTransactionData : DataBankItem
{
    [JsonProperty("user_adventurer_id")] public uint UserAdventurerId { get; init; }
    [JsonProperty("adventurer_skill_id")] public uint SkillId { get; init; }
    [JsonProperty("passive_skill_index")] public uint SkillIndex { get; init; }
    [JsonProperty("base_effect_param")] public double BaseEffectParam { get; init; }
    [JsonProperty("item_id")] public uint ItemId { get; init; }
}
