using Newtonsoft.Json;
using OSTREL.Common;
using OSTREL.Shared;

namespace OSTREL.Database.Master;

/// <summary>What a level of a cell costs, and its whole effect.</summary>
public sealed record SkillBoardLevelsData : DataBankItem
{
    [JsonProperty("skillboard_id")] public uint SkillBoardId { get; init; }
    [JsonProperty("level")] public int SkillLevel { get; init; }
    [JsonProperty("cost_skill_point")] public int CostSkillPoint { get; init; }
    [JsonProperty("effect1")] public string Effect1 { get; init; } = "";
    [JsonProperty("effect_param1")] public string EffectParam1 { get; init; } = "";
    [JsonProperty("effect2")] public string Effect2 { get; init; } = "";
    [JsonProperty("effect_param2")] public string EffectParam2 { get; init; } = "";

    [JsonIgnore] public SkillEffectType EffectType1 => SkillEffect.ConvertTypeFormString(Effect1);
    [JsonIgnore] public SkillEffectType EffectType2 => SkillEffect.ConvertTypeFormString(Effect2);

    public string EffectDisplayName(bool isFirst) =>
        SkillEffect.EffectToDisplayName((isFirst ? EffectType1 : EffectType2).ToString());

    public string EffectFormatValue(bool isFirst) => SkillEffect.GetEffectFormatValue(
        (isFirst ? EffectType1 : EffectType2).ToString(), LargeNumber.Parse(isFirst ? EffectParam1 : EffectParam2),
        isSkillBoard: true, isLegacyItem: false, isActiveSkill: false);
}

public sealed class SkillBoardLevelsDataBank : DataBank<SkillBoardLevelsData>
{
    readonly Derived<SkillBoardLevelsData, Dictionary<(uint, int), SkillBoardLevelsData>> byLevel =
        new(rows => rows.FirstBy(row => (row.SkillBoardId, row.SkillLevel)));

    public SkillBoardLevelsData GetLevelData(uint id, int level) => byLevel.Of(this).GetValueOrDefault((id, level))
        ?? throw new InvalidOperationException("skill board level data null");

    public int GetLevelTotalCost(uint id, int currentMaxlevel) =>
        Enumerable.Range(1, Math.Max(0, currentMaxlevel)).Sum(level => GetLevelData(id, level).CostSkillPoint);
}
