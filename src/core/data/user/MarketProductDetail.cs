/*
 * Describes an adventurer offered on the market by pairing its master data with the state its
 * seller has left it in. The number of introductions still open comes from both halves: master
 * data says whether the adventurer can mate at all, and the market row says how many introductions
 * are used up.
 */
using Newtonsoft.Json;
using OSTREL.Database.Master;

namespace OSTREL.Database;

/// <summary>The adventurer on offer.</summary>
public sealed record MarketProductDetail
{
    [JsonProperty("market_adventurer")] public MarketAdventurerData? MarketAdventurer { get; init; }
    [JsonProperty("adventurer")] public AdventurerData? Adventurer { get; init; }

    /// <summary>How many introductions it has left.</summary>
    public int GetIntroductionNum() =>
        Adventurer!.GetIsMatingType() ? AdventurerData.MatingCount - MarketAdventurer!.IntroductionNum : 0;
}

/// <summary>What the seller has made of it.</summary>
public sealed record MarketAdventurerData : DataBankItem
{
    [JsonProperty("adventurer_id")] public uint AdventurerId { get; init; }
    [JsonProperty("market_product_id")] public uint MarketProductId { get; init; }
    [JsonProperty("name")] public string Name { get; init; } = "";
    /// <summary>
    /// Counts introductions already used, not those left: GetIntroductionNum subtracts it from
    /// MatingCount, so 0 here means that all of them remain.
    /// </summary>
    [JsonProperty("introduction_num")] public int IntroductionNum { get; init; }
    [JsonProperty("proficiency_num")] public int ProficiencyNum { get; init; }
    [JsonProperty("proficiency_experience")] public int ProficiencyExperience { get; init; }
    [JsonProperty("alchemical_power")] public float AlchemicalPower { get; init; }
    [JsonProperty("mining_power")] public float MiningPower { get; init; }
}
