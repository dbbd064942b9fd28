using Newtonsoft.Json;
using OSTREL.Shared;

namespace OSTREL.Database.Master;

/// <summary>One step of an adventurer's training, for one rarity.</summary>
public sealed record AdventurerProficiencyData : DataBankItem
{
    [JsonProperty("adventurers_rarity")] public string AdventurerRarity { get; init; } = "";
    [JsonProperty("proficiency_num")] public int ProficiencyNum { get; init; }
    [JsonProperty("experience_required")] public int? ExperienceRequired { get; init; }
    [JsonProperty("growth_dps")] public LargeNumber GrowthDPS { get; init; }
    [JsonProperty("prestige_ut_rate")] public float PrestigeUtRate { get; init; }
    [JsonProperty("growth_skills")] public GrowthSkillObject[] GrowthSkills { get; init; } = [];
    [JsonProperty("growth_legacy")] public GrowthLegacyObject GrowthLegacy { get; init; } = new();

    public bool IsMaxProficiencyNum() => ExperienceRequired is null;

    /// <summary>What this step adds to the skill in a slot; nothing when the step does not name it.</summary>
    public GrowthSkillObject GetGrowthSkill(uint id) =>
        GrowthSkills.FirstOrDefault(skill => skill.Id == id) ?? new() { Id = id };

    public sealed record GrowthSkillObject
    {
        [JsonProperty("id")] public uint Id { get; init; }
        [JsonProperty("growth_skill")] public double GrowthSkill { get; init; }
    }

    /// <summary>Factors on what the adventurer was born with.</summary>
    public sealed record GrowthLegacyObject
    {
        [JsonProperty("ap")] public float AP { get; init; }
        [JsonProperty("dmg")] public float Damage { get; init; }
        [JsonProperty("gold")] public float Gold { get; init; }
        [JsonProperty("skill")] public float Skill { get; init; }
        [JsonProperty("porter")] public float Porter { get; init; }
        [JsonProperty("splash")] public float Splash { get; init; }
    }
}

/// <param name="Has">Experience since this step began.</param>
/// <param name="Needs">What the whole step takes; nothing for the last one, which is done.</param>
public readonly record struct MasteryProgress(int Step, int Has, int? Needs)
{
    public float Part => Needs is { } all ? (float)Has / all : 1;
}

public sealed class AdventurerProficiencyDataBank : DataBank<AdventurerProficiencyData>
{
    readonly Derived<AdventurerProficiencyData, ILookup<string, AdventurerProficiencyData>> byRarity =
        new(rows => rows.ToLookup(row => row.AdventurerRarity));

    readonly Derived<AdventurerProficiencyData, Dictionary<(string, int), AdventurerProficiencyData>> byStep =
        new(rows => rows.FirstBy(row => (row.AdventurerRarity, row.ProficiencyNum)));

    public IEnumerable<AdventurerProficiencyData> SelectByRarity(string rarity) => byRarity.Of(this)[rarity];

    public AdventurerProficiencyData? FindByRarityAndProficiency(string rarity, int proficiencyNum) =>
        byStep.Of(this).GetValueOrDefault((rarity, proficiencyNum));

    /// <summary>How far somebody with this experience has come on his step.</summary>
    public MasteryProgress FindProgress(string rarity, int experience)
    {
        var step = FindByRarityAndExperience(rarity, experience);
        var start = FindByRarityAndProficiency(rarity, step.ProficiencyNum - 1)?.ExperienceRequired ?? 0;
        return new(step.ProficiencyNum, experience - start, step.ExperienceRequired - start);
    }

    /// <summary>The lowest step, from 1 on, that this experience has not left yet.</summary>
    public AdventurerProficiencyData FindByRarityAndExperience(string rarity, int experience) => SelectByRarity(rarity)
        .Where(row => row.ProficiencyNum >= 1 && (row.ExperienceRequired is not { } end || end > experience))
        .OrderBy(row => row.ProficiencyNum)
        .First();
}
