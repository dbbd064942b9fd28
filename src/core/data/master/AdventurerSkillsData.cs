/*
 * Holds the texts of a passive skill and its effect code, which SkillEffect turns into a display
 * name and a format at each call.
 */
using Newtonsoft.Json;
using OSTREL.Common;

namespace OSTREL.Database.Master;

/// <summary>A passive skill.</summary>
public sealed record AdventurerSkillsData : DataBankItem
{
    [JsonProperty("name")] public string Name { get; init; } = "";
    [JsonProperty("icon_name")] public string IconName { get; init; } = "";
    [JsonProperty("effect")] public string Effect { get; init; } = "";
    [JsonProperty("text")] public string Text { get; init; } = "";

    public string EffectDisplayName() => SkillEffect.EffectToDisplayName(Effect);
    /// <summary>
    /// Both flags are false because this skill is neither active nor from the skill board.
    /// </summary>
    public string EffectFormat() => SkillEffect.GetEffectFormat(Effect, isSkillBoard: false, isActiveSkill: false);
}
