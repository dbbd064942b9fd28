using System.Text.RegularExpressions;
using Newtonsoft.Json;
using OSTREL.Database;

namespace OSTREL.Api;

/// <summary>Which adventurers the market shows. Kept texts carry the version they were written in.</summary>
public sealed partial class MarketProductAdvFilter : FilterData
{
    public const int FILTER_ADV_VERSION = 0;
    public const string VERSION_PATTERN = @"<Version:(\d+)>";

    [JsonProperty("rarity")] public Rarity[] Rarity { get; set; } = [];
    [JsonProperty("race")] public Race[] Race { get; set; } = [];
    [JsonProperty("job")] public Job[] Job { get; set; } = [];
    [JsonProperty("alignment")] public Alignment[] Alignemt { get; set; } = [];
    [JsonProperty("sex")] public Sex[] Sex { get; set; } = [];
    [JsonProperty("alchemical_power")] public uint AlchemicalPower { get; set; }
    [JsonProperty("introduction_num")] public uint IntroductionNum { get; set; }
    [JsonProperty("proficiency_num")] public uint ProficiencyNum { get; set; }
    [JsonProperty("proficiency_experience")] public int ProficiencyExperience { get; set; }

    /// <summary>All but the common ones, who are never for sale.</summary>
    public static MarketProductAdvFilter GetDefaultData()
    {
        var filter = new MarketProductAdvFilter
        {
            Rarity = [Database.Rarity.genesis, Database.Rarity.legend, Database.Rarity.rare, Database.Rarity.epic],
            ProficiencyNum = 1,
        };
        filter.CheckCategoryFill();
        return filter;
    }

    /// <summary>The filter of a kept text, or the default for one that is missing, old or damaged.</summary>
    public static MarketProductAdvFilter FromKept(string text) =>
        TryGetVersion(text, out var version) && version == FILTER_ADV_VERSION
            ? KeptFilter.Read<MarketProductAdvFilter>(RemoveVersionString(text)) ?? GetDefaultData()
            : GetDefaultData();

    /// <summary>Whether it hides nothing that the default shows. Only the numbers of choices are compared.</summary>
    public bool IsDefaultSettings() =>
        Rarity.Length >= Enum.GetValues<Rarity>().Length - 1
        && Race.Length == Enum.GetValues<Race>().Length
        && Job.Length == Enum.GetValues<Job>().Length
        && Alignemt.Length == Enum.GetValues<Alignment>().Length
        && Sex.Length == Enum.GetValues<Sex>().Length
        && (AlchemicalPower, IntroductionNum, ProficiencyNum) == (0, 0, 1);

    /// <summary>A category without any choice means all of it.</summary>
    public void CheckCategoryFill()
    {
        Rarity = OrAll(Rarity);
        Race = OrAll(Race);
        Job = OrAll(Job);
        Alignemt = OrAll(Alignemt);
        Sex = OrAll(Sex);
    }

    public static bool TryGetVersion(string base64Str, out int version) =>
        KeptFilter.TryGetNumber(VersionTag(), base64Str, out version);

    public static string AddCurrentVersionString(string base64Str) => $"<Version:{FILTER_ADV_VERSION}>{base64Str}";
    public static string RemoveVersionString(string base64Str) => VersionTag().Replace(base64Str, "");

    [GeneratedRegex(VERSION_PATTERN)] private static partial Regex VersionTag();
}
