/*
 * Gives a passive skill another value within a group of overrides. The bank finds the row by group
 * and skill through an index that is rebuilt when the rows have changed; of rows with the same
 * pair the first counts.
 */
using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>A passive skill that is worth something else in certain dungeons.</summary>
public sealed record AdventurerOverridePassiveEffectData : DataBankItem
{
    [JsonProperty("group_id")] public uint GroupId { get; init; }
    [JsonProperty("passive_skill_id")] public uint PassiveSkillId { get; init; }
    [JsonProperty("override_passive_skill_effect")] public double OverridePassiveSkillEffect { get; init; }
}

public sealed class AdventurerOverridePassiveEffectDataBank : DataBank<AdventurerOverridePassiveEffectData>
{
    readonly Derived<AdventurerOverridePassiveEffectData, Dictionary<(uint, uint), AdventurerOverridePassiveEffectData>>
        bySkill = new(rows => rows.FirstBy(row => (row.GroupId, row.PassiveSkillId)));

    /// <summary>
    /// Null means that nothing is overridden; AdventurerData.GetPassiveEffect then falls back to
    /// the default value it was given.
    /// </summary>
    public AdventurerOverridePassiveEffectData? GetData(uint groupId, uint passiveSkillId) =>
        bySkill.Of(this).GetValueOrDefault((groupId, passiveSkillId));
}
