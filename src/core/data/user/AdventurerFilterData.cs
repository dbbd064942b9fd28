using System.Text.RegularExpressions;
using Newtonsoft.Json;
using OSTREL.Database.Master;

namespace OSTREL.Database;

// The filter has numbers of its own for what AdventurerType names too.
public enum Rarity { genesis, legend, epic, rare, common }
public enum Race { human, elf, dwarf, quessil }
public enum Job { fig, pri, mag, thi, bis, sam, lor, nin }
public enum Alignment { good, neutral, evil }
public enum Sex { male, female }

/// <summary>Which adventurers a list shows.</summary>
public sealed partial class AdventurerFilterData : FilterData
{
    public const int FILTER_ADV_VERSION = 0;
    public const string VERSION_PATTERN = @"<Version:(\d+)>";

    [JsonProperty("adventurer_skill")] public uint[] SkillIds { get; set; } = [];
    [JsonProperty("rarity")] public Rarity[] Rarity { get; set; } = [];
    [JsonProperty("race")] public Race[] Race { get; set; } = [];
    [JsonProperty("job")] public Job[] Job { get; set; } = [];
    [JsonProperty("alignment")] public Alignment[] Alignment { get; set; } = [];
    [JsonProperty("sex")] public Sex[] Sex { get; set; } = [];

    public static AdventurerFilterData GetDefaultData()
    {
        var everything = new AdventurerFilterData();
        everything.CheckCategoryFill();
        return everything;
    }

    /// <summary>Whether every category has all its entries chosen.</summary>
    public bool IsDefaultSettings()
    {
        var everything = GetDefaultData();
        return SkillIds.Length == everything.SkillIds.Length
            && Rarity.Length == everything.Rarity.Length
            && Race.Length == everything.Race.Length
            && Job.Length == everything.Job.Length
            && Alignment.Length == everything.Alignment.Length
            && Sex.Length == everything.Sex.Length;
    }

    /// <summary>In how many categories somebody is left out. All and nothing chosen mean the same.</summary>
    public int CountRestrictions()
    {
        return Count(SkillIds, MasterData.AdventurerSkills.GetCount)
            + CountIn(Rarity) + CountIn(Race) + CountIn(Job) + CountIn(Alignment) + CountIn(Sex);

        static int CountIn<T>(T[] chosen) where T : struct, Enum => Count(chosen, Enum.GetValues<T>().Length);

        static int Count<T>(T[] chosen, int all)
        {
            var count = chosen.Distinct().Count();
            return count > 0 && count < all ? 1 : 0;
        }
    }

    /// <summary>A category without any choice means all of it.</summary>
    public void CheckCategoryFill()
    {
        SkillIds = SkillIds is [] ? [.. MasterData.AdventurerSkills.GetAll().Select(skill => skill.Id)] : SkillIds;
        Rarity = OrAll(Rarity);
        Race = OrAll(Race);
        Job = OrAll(Job);
        Alignment = OrAll(Alignment);
        Sex = OrAll(Sex);
    }

    public static bool TryGetVersion(string text, out int version) =>
        KeptFilter.TryGetNumber(VersionTag(), text, out version);

    public static string AddCurrentVersionString(string text) => $"<Version:{FILTER_ADV_VERSION}>{text}";
    public static string RemoveVersionString(string text) => VersionTag().Replace(text, "");

    [GeneratedRegex(VERSION_PATTERN)] private static partial Regex VersionTag();
}
