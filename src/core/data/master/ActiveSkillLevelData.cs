/*
 * Holds the cost and effects of one level of an active skill, and finds the row for a skill and a
 * level. A row carries two effects as texts; SkillEffect turns them into types, and the name of
 * the type, not the text itself, leads to the display name and the format. The bank keeps an index
 * by skill and level, built at the first search after the rows have changed.
 */
using Newtonsoft.Json;
using OSTREL.Common;

namespace OSTREL.Database.Master;

/// <summary>What a level of an active skill costs and does.</summary>
public sealed record ActiveSkillLevelData : DataBankItem
{
    [JsonProperty("active_skill_id")] public int SkillId { get; init; }
    [JsonProperty("skill_level")] public int SkillLevel { get; init; }
    [JsonProperty("cost_gold")] public string Cost { get; init; } = "";
    [JsonProperty("effect1")] public string Effect1 { get; init; } = "";
    [JsonProperty("effect_param1")] public double EffectParameter1 { get; init; }
    [JsonProperty("effect2")] public string Effect2 { get; init; } = "";
    [JsonProperty("effect_param2")] public double EffectParameter2 { get; init; }
    [JsonProperty("mp")] public int Mp { get; init; }

    [JsonIgnore] public SkillEffectType EffectType1 => SkillEffect.ConvertTypeFormActiveSkill(Effect1);
    [JsonIgnore] public SkillEffectType EffectType2 => SkillEffect.ConvertTypeFormActiveSkill(Effect2);

    public string EffectDisplayName(bool isFirst) => SkillEffect.EffectToDisplayName(EffectName(isFirst));

    public string EffectFormat(bool isFirst) =>
        SkillEffect.GetEffectFormat(EffectName(isFirst), isSkillBoard: false, isActiveSkill: true);

    string EffectName(bool isFirst) => (isFirst ? EffectType1 : EffectType2).ToString();
}

public sealed class ActiveSkillLevelDataBank : DataBank<ActiveSkillLevelData>
{
    readonly Derived<ActiveSkillLevelData, Dictionary<(int, int), ActiveSkillLevelData>> byLevel =
        new(rows => rows.FirstBy(row => (row.SkillId, row.SkillLevel)));

    /// <summary>
    /// Null when no row has this pair. Both numbers are ints, so swapped arguments compile and look
    /// up another pair.
    /// </summary>
    public ActiveSkillLevelData? FindLevel(int skillId, int level) =>
        byLevel.Of(this).GetValueOrDefault((skillId, level));
}
