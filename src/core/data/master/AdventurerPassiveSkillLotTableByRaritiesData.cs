/*
 * Tells for each passive-skill slot which lottery draws the skill and how strong it may turn out.
 * The way leads from the slot to its row with OfPlace, and from there by rarity and token to one
 * of the columns: GetSkillLotTable picks the name of the lottery, GetQuality the range of
 * strength. The two choose their columns separately, so a new rarity needs a case in both.
 */
using System.Globalization;
using Newtonsoft.Json;

namespace OSTREL.Database.Master;

/// <summary>Which lottery fills a passive-skill slot, by rarity, for adventurers with and without a token.</summary>
public sealed record AdventurerPassiveSkillLotTableByRaritiesData : DataBankItem
{
    [JsonProperty("adventurer_passive_skill_index")] public uint AdventurerPassiveSkillIndex { get; init; }
    [JsonProperty("common_skill_lot_table")] public string CommonSkillLotTable { get; init; } = "";
    [JsonProperty("common_effect_lot")] public string CommonSkillLot { get; init; } = "";
    [JsonProperty("rare_skill_lot_table")] public string RareSkillLotTable { get; init; } = "";
    [JsonProperty("rare_effect_lot")] public string RareSkillLot { get; init; } = "";
    [JsonProperty("epic_skill_lot_table")] public string EpicSkillLotTable { get; init; } = "";
    [JsonProperty("epic_effect_lot")] public string EpicSkillLot { get; init; } = "";
    [JsonProperty("legend_skill_lot_table")] public string LegendSkillLotTable { get; init; } = "";
    [JsonProperty("legend_effect_lot")] public string LegendSkillLot { get; init; } = "";
    [JsonProperty("nft_genesis_skill_lot_table")] public string NftGenesisSkillLotTable { get; init; } = "";
    [JsonProperty("nft_genesis_effect_lot")] public string NftGenesisSkillLot { get; init; } = "";
    [JsonProperty("nft_rare_skill_lot_table")] public string NftRareSkillLotTable { get; init; } = "";
    [JsonProperty("nft_rare_effect_lot")] public string NftRareSkillLot { get; init; } = "";
    [JsonProperty("nft_epic_skill_lot_table")] public string NftEpicSkillLotTable { get; init; } = "";
    [JsonProperty("nft_epic_effect_lot")] public string NftEpicSkillLot { get; init; } = "";
    [JsonProperty("nft_legend_skill_lot_table")] public string NftLegendSkillLotTable { get; init; } = "";
    [JsonProperty("nft_legend_effect_lot")] public string NftLegendSkillLot { get; init; } = "";

    public string GetSkillLotTable(uint userAdventurerId) =>
        GetSkillLotTable(PlayerData.UserAdventurer.GetData(userAdventurerId).Adventurer);

    /// <summary>
    /// Null is allowed in but ends in the same exception as an unknown rarity, because parsing null
    /// fails.
    /// </summary>
    public string GetSkillLotTable(AdventurerData? adventurer)
    {
        // TryParse also accepts numbers as text, so "99" would pass as a rarity that does not
        // exist; IsDefined stops it. Names must match in case.
        if (!Enum.TryParse<AdventurerType.Rarity>(adventurer?.Rarity, out var rarity) || !Enum.IsDefined(rarity))
            throw new InvalidOperationException("Rarity is not defined");
        // The adventurer cannot be null here, since the check above has already thrown for it.
        return adventurer!.IsNft ? NftRarityTable(rarity) : RarirtyTable(rarity);
    }

    /// <summary>Between which shares of its possible strength a skill is drawn.</summary>
    public (double Least, double Most) GetQuality(AdventurerData adventurer)
    {
        // The cases are tried from the top, so the token rows must stay above the general ones.
        // Genesis takes its column with or without a token, while a common adventurer falls
        // through to CommonSkillLot either way.
        var range = (adventurer.IsNft, adventurer.GetRarity()) switch
        {
            (true, AdventurerType.Rarity.rare) => NftRareSkillLot,
            (true, AdventurerType.Rarity.epic) => NftEpicSkillLot,
            (true, AdventurerType.Rarity.legend) => NftLegendSkillLot,
            (_, AdventurerType.Rarity.genesis) => NftGenesisSkillLot,
            (_, AdventurerType.Rarity.rare) => RareSkillLot,
            (_, AdventurerType.Rarity.epic) => EpicSkillLot,
            (_, AdventurerType.Rarity.legend) => LegendSkillLot,
            _ => CommonSkillLot,
        };
        // A column such as "0.2-0.8" becomes (0.2, 0.8), with a point as decimal mark in any
        // locale. The dash is the separator, so neither end can be negative; an empty column fails
        // in parsing, and a single number fails at the second end.
        var ends = Array.ConvertAll(range.Split('-'), end => double.Parse(end, CultureInfo.InvariantCulture));
        return (ends[0], ends[1]);
    }

    /// <summary>
    /// Genesis has no column here and gives an empty text, not an exception.
    /// </summary>
    public string RarirtyTable(AdventurerType.Rarity rarity) => rarity switch
    {
        AdventurerType.Rarity.common => CommonSkillLotTable,
        AdventurerType.Rarity.rare => RareSkillLotTable,
        AdventurerType.Rarity.epic => EpicSkillLotTable,
        AdventurerType.Rarity.legend => LegendSkillLotTable,
        _ => "",
    };

    /// <summary>
    /// Common has no column here and gives an empty text.
    /// </summary>
    public string NftRarityTable(AdventurerType.Rarity rarity) => rarity switch
    {
        AdventurerType.Rarity.rare => NftRareSkillLotTable,
        AdventurerType.Rarity.epic => NftEpicSkillLotTable,
        AdventurerType.Rarity.legend => NftLegendSkillLotTable,
        AdventurerType.Rarity.genesis => NftGenesisSkillLotTable,
        _ => "",
    };
}

public sealed class AdventurerPassiveSkillLotTableByRaritiesDataBank
    : DataBank<AdventurerPassiveSkillLotTableByRaritiesData>
{
    public string SkillIndexToSkillLotTable(uint userAdventurerId, uint skillIndex) =>
        OfPlace(skillIndex).GetSkillLotTable(userAdventurerId);

    /// <summary>
    /// Searches by the slot, not by the row id, and takes the first row for it. A slot without a
    /// row throws, so the result is never null.
    /// </summary>
    public AdventurerPassiveSkillLotTableByRaritiesData OfPlace(uint skillIndex) =>
        GetAll().FirstOrDefault(row => row.AdventurerPassiveSkillIndex == skillIndex)
        ?? throw new InvalidOperationException("SkillIndex is not defined");
}
