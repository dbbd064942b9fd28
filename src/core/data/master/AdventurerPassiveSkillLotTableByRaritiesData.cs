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

    public string GetSkillLotTable(uint userAdventurerId)
    {
        var adventurer = PlayerData.UserAdventurer.GetData(userAdventurerId).Adventurer;
        if (!Enum.TryParse<AdventurerType.Rarity>(adventurer?.Rarity, out var rarity) || !Enum.IsDefined(rarity))
            throw new InvalidOperationException("Rarity is not defined");
        return adventurer!.IsNft ? NftRarityTable(rarity) : RarirtyTable(rarity);
    }

    public string RarirtyTable(AdventurerType.Rarity rarity) => rarity switch
    {
        AdventurerType.Rarity.common => CommonSkillLotTable,
        AdventurerType.Rarity.rare => RareSkillLotTable,
        AdventurerType.Rarity.epic => EpicSkillLotTable,
        AdventurerType.Rarity.legend => LegendSkillLotTable,
        _ => "",
    };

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
        GetAll().FirstOrDefault(row => row.AdventurerPassiveSkillIndex == skillIndex) is { } row
            ? row.GetSkillLotTable(userAdventurerId)
            : throw new InvalidOperationException("SkillIndex is not defined");
}
