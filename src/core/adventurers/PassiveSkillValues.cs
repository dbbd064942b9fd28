using Newtonsoft.Json;
using OSTREL.Shared;

namespace OSTREL.Generator;

/// <summary>How strong each passive skill can be, from the weakest of its kind to the strongest.</summary>
public static class PassiveSkillValues
{
    sealed record Range
    {
        [JsonProperty("adventurer_skill_id")] public uint SkillId { get; init; }
        [JsonProperty("least")] public double Least { get; init; }
        [JsonProperty("most")] public double Most { get; init; }
    }

    static readonly Lazy<Dictionary<uint, Range>> Ranges = new(() =>
        Json.ReadContent<Range[]>("house/passive_skill_values.json").ToDictionary(row => row.SkillId));

    /// <param name="quality">From 0 to 1.</param>
    public static double Of(uint skill, double quality)
    {
        var range = Ranges.Value[skill];
        return Math.Round(range.Least + (range.Most - range.Least) * quality, 4);
    }

    /// <summary>From 0 to 1.</summary>
    public static double QualityOf(uint skill, double value)
    {
        var range = Ranges.Value[skill];
        return Math.Clamp((value - range.Least) / (range.Most - range.Least), 0, 1);
    }
}
