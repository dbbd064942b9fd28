using Newtonsoft.Json;
using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Generator;

/// <summary>
/// What adventurers can wear. Their part and colour numbers count the entries of these lists from 1; the tens of a head
/// are its headgear, the tens of a face its marks, and the tens of a face colour the skin.
/// </summary>
public sealed record Wardrobe
{
    const int Tens = 10;

    [JsonProperty("races")] public RaceWardrobe[] Races { get; init; } = [];
    [JsonProperty("jobs")] public JobWardrobe[] Jobs { get; init; } = [];
    [JsonProperty("marks")] public string[] Marks { get; init; } = [];
    [JsonProperty("hair_colours")] public string[] HairColours { get; init; } = [];

    /// <summary>Hair colours for those with a beard, as many as for others: a pink one would look like a bib.</summary>
    [JsonProperty("beard_colours")] public string[] BeardColours { get; init; } = [];

    [JsonProperty("eye_colours")] public string[] EyeColours { get; init; } = [];
    [JsonProperty("weapon_colours")] public string[] WeaponColours { get; init; } = [];

    /// <summary>The headgear in the number of a head; 0 for none.</summary>
    public static int GearOf(int head) => head / Tens;

    /// <summary>The haircut in the same number. Each people and sex has its own.</summary>
    public static int HairOf(int head) => head % Tens;

    public static Wardrobe Load() => Json.ReadContent<Wardrobe>("art/wardrobe.json");

    /// <summary>Dresses somebody by chance. Numbers in the order of <see cref="GeneratorData.TypeIndex"/>.</summary>
    public int[] Draw(AdventurerType.Race race, AdventurerType.Sex sex, AdventurerType.Job job, Random dice)
    {
        var body = Races.First(row => row.Race == $"{race}");
        var clothes = Jobs.First(row => row.Job == $"{job}");
        var isWoman = sex == AdventurerType.Sex.female;
        int One<T>(T[] list) => dice.Next(list.Length) + 1;
        // Everybody may go without headgear, and most have no marks.
        var gear = dice.Next(clothes.Gear.Length + 1);
        var mark = dice.Next(3) > 0 ? 0 : One(Marks);
        return
        [
            (int)race, (int)sex, (int)job, gear * Tens + One(body.Hair(isWoman)), One(clothes.Bodies),
            mark * Tens + One(body.Faces(isWoman)), One(clothes.Weapons), One(HairColours), One(clothes.Colours),
            (One(body.Skins) - 1) * Tens + One(EyeColours), One(WeaponColours), 0,
        ];
    }
}

/// <param name="Skins">The first one is what people take for usual.</param>
public sealed record RaceWardrobe(
    [property: JsonProperty("race")] string Race, [property: JsonProperty("head")] string Head,
    [property: JsonProperty("male_hair")] string[] MaleHair,
    [property: JsonProperty("female_hair")] string[] FemaleHair,
    [property: JsonProperty("male_faces")] string[] MaleFaces,
    [property: JsonProperty("female_faces")] string[] FemaleFaces, [property: JsonProperty("skins")] string[] Skins)
{
    public string[] Hair(bool isWoman) => isWoman ? FemaleHair : MaleHair;
    public string[] Faces(bool isWoman) => isWoman ? FemaleFaces : MaleFaces;
}

/// <param name="Weapons">What is in the right hand, then what is in the left.</param>
public sealed record JobWardrobe(
    [property: JsonProperty("job")] string Job, [property: JsonProperty("bodies")] string[] Bodies,
    [property: JsonProperty("gear")] string[] Gear, [property: JsonProperty("weapons")] string[] Weapons,
    [property: JsonProperty("colours")] string[] Colours);
