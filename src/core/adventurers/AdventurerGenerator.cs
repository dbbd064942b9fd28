/*
 * Turns the weights of a batch into one adventurer. Create draws rarity, race, sex and job in that
 * order, lets the wardrobe choose an array of part numbers to suit them, and hands that array with
 * the rules to GenerateAdventurerData.Create, which looks up the stats and draws the alignment.
 * All draws share one Random, so their order decides what a seed gives.
 */
using OSTREL.Database.Master;
using OSTREL.Shared;
using static OSTREL.Generator.GeneratorData;

namespace OSTREL.Generator;

/// <summary>
/// Makes new adventurers: draws who they are and what they wear; their stats follow from rarity, race and job.
/// </summary>
public sealed class AdventurerGenerator(Wardrobe wardrobe, List<AdventureGenerationRule> rules, Random dice)
{
    /// <summary>
    /// The lowest enum value is left out. The rest must stand in the order in which Create lists
    /// the weights, because Draw pairs values and weights by place.
    /// </summary>
    static readonly AdventurerType.Race[] Races = [.. Enum.GetValues<AdventurerType.Race>().Skip(1)];
    static readonly AdventurerType.Sex[] Sexes = [.. Enum.GetValues<AdventurerType.Sex>().Skip(1)];

    public AdventurerGenerator(Random dice)
        : this(
            Wardrobe.Load(),
            Json.ReadContent<List<AdventureGenerationRule>>("house/adventurer_generation_rules.json"), dice)
    { }

    /// <summary>Everybody equally likely.</summary>
    public static GenerateSettings AnyOne => new()
    {
        RareWeight = 80, EpicWeight = 16, LegendWeight = 4, FigWeight = 1, PriWeight = 1, MagWeight = 1, ThiWeight = 1,
        BisWeight = 1, SamWeight = 1, LorWeight = 1, NinWeight = 1, HumanWeight = 1, ElfWeight = 1, DwarfWeight = 1,
        QuessilWeight = 1, MaleWeight = 1, FemaleWeight = 1, CollectionId = 1, Status = nameof(GrantType.nosale),
    };

    /// <param name="rarity">Drawn by the weights of the batch when nobody promised one.</param>
    public GenerateAdventurerData Create(uint id, int tokenId, GenerateSettings settings, string? rarity = null)
    {
        // A promised rarity skips this throw of the dice, which shifts all later draws of the same
        // seed. AnyOne sets no genesis weight, so it stays 0 and genesis cannot be drawn there.
        rarity ??= Draw(
            ["rare", "epic", "legend", "genesis"],
            [settings.RareWeight, settings.EpicWeight, settings.LegendWeight, settings.GenesisWeight]);
        var race = Draw(
            Races, [settings.HumanWeight, settings.ElfWeight, settings.DwarfWeight, settings.QuessilWeight]);
        var sex = Draw(Sexes, [settings.MaleWeight, settings.FemaleWeight]);
        var jobs = settings.JobWeightList();
        var job = Draw([.. jobs.Keys], [.. jobs.Values]);
        var array = wardrobe.Draw(race, sex, job, dice);
        int[] labels =
        [
            settings.LabelId01, settings.LabelId02, settings.LabelId03, settings.LabelId04, settings.LabelId05,
            settings.LabelId06, settings.LabelId07, settings.LabelId08, settings.LabelId09,
        ];
        // Built only for its key, into which neither the rarity nor the id of 0 enters.
        var log = default(AdventureGenerationLog).CreateLogFromArrayData(array, rarity, 0);
        return GenerateAdventurerData.Create(
            id, array, rarity, rules, tokenId, log.GetKey(), settings.Status, settings.IsNFT, hash: "", [.. labels],
            settings.CollectionId, settings.NameId, dice);
    }

    /// <summary>
    /// GetRandomIndex answers -1 when the weights are all 0, and that becomes an exception here
    /// instead of a bad index.
    /// </summary>
    T Draw<T>(T[] values, int[] weights) => GetRandomIndex(weights, dice) is >= 0 and var index
        ? values[index]
        : throw new ArgumentException($"No {typeof(T).Name} has a weight.");
}
