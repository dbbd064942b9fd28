using Newtonsoft.Json;
using OSTREL.Common;

namespace OSTREL.Database.Master;

public sealed record ItemData : DataBankItem
{
    [JsonProperty("name")] public string Name { get; init; } = "";
    [JsonProperty("item_type")] public string Type { get; init; } = "";
    [JsonProperty("is_nft")] public bool IsNft { get; init; }
    [JsonProperty("nft_collection_id")] public uint NftCollectionId { get; init; }
    [JsonProperty("market_ft_type")] public string MarketFtType { get; init; } = "";
    /// <summary>How precious it looks: 0 to 4, common first.</summary>
    [JsonProperty("rarity")] public int Rarity { get; init; }

    [JsonProperty("icon_name")] public string IconName { get; init; } = "";
    [JsonProperty("max")] public int Max { get; init; }
    [JsonProperty("item_effect")] public string Effect { get; init; } = "";
    [JsonProperty("item_effect_param1")] public float EffectParam1 { get; init; }
    [JsonProperty("text")] public string Text { get; init; } = "";
    [JsonProperty("shop_allow_list_element_id")] public uint? ShopAllowListElementId { get; init; }

    [JsonIgnore] public ItemTypeEnum ItemType => EnumStringMapper.FromWord<ItemTypeEnum>(Type);

    public enum ItemTypeEnum { none, key, panacea, introduction_letter, charge_pack, adventurer_skill_shard }
}

public sealed class ItemDataBank : DataBank<ItemData>
{
    public ItemData? GetDataByNftCollectionId(uint nftCollectionId) =>
        GetAll().FirstOrDefault(row => row.NftCollectionId == nftCollectionId);
}
