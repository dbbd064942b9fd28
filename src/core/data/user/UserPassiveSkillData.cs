using Newtonsoft.Json;

namespace OSTREL.Database;

/// <summary>A passive skill of an adventurer, with the strength it was drawn with.</summary>
public sealed record UserPassiveSkillData : DataBankItem
{
    [JsonProperty("adventurer_skill_id")] public uint SkillId { get; init; }
    [JsonProperty("passive_skill_index")] public uint SkillIndex { get; init; }
    [JsonProperty("base_effect_param")] public double BaseEffectParam { get; init; }
}
