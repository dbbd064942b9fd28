/*
 * Describes item boxes: how they open, what they draw from and how they are shown. OpenTime
 * decides first: from 1 upwards the box is timed and needs no key. CalculateTokenCost prices
 * skipping the wait, and GetRandomTrapType draws from the traps with a positive value. The words
 * for lottery and display are parsed at each call or read.
 */
using Newtonsoft.Json;
using OSTREL.Common;

namespace OSTREL.Database.Master;

public sealed record ItemBoxData : DataBankItem
{
    [JsonProperty("name")] public string Name { get; init; } = "";
    [JsonProperty("is_nft")] public bool IsNft { get; init; }
    [JsonProperty("nft_collection_id")] public uint NftCollectionId { get; init; }
    [JsonProperty("market_ft_type")] public string MarketFtType { get; init; } = "";
    /// <summary>How precious it looks: 0 to 4, common first.</summary>
    [JsonProperty("rarity")] public int Rarity { get; init; }

    [JsonProperty("icon_name")] public string IconName { get; init; } = "";
    [JsonProperty("max")] public int Max { get; init; }
    [JsonProperty("lot_type")] public string LotteryType { get; init; } = "";
    [JsonProperty("lot_group")] public uint LotteryGroupId { get; init; }
    [JsonProperty("trap")] public TrapData[] Traps { get; init; } = [];
    [JsonProperty("open_time")] public int? OpenTime { get; init; }
    [JsonProperty("open_time_cost_token")] public float OpenTimeCost { get; init; }
    [JsonProperty("key_item_id")] public uint? KeyItemId { get; init; }
    [JsonProperty("open_limit")] public int OpenLimit { get; init; }
    [JsonProperty("repeat")] public int Repeat { get; init; }
    [JsonProperty("lot_view")] public int LotteryView { get; init; }
    [JsonProperty("show_lottery_items_button")] public bool ShowLotteryItemsButton { get; init; }
    [JsonProperty("text")] public string Text { get; init; } = "";
    [JsonProperty("shop_allow_list_element_id")] public uint? ShopAllowListElementId { get; init; }
    [JsonProperty("display_dialog_type")] public string DisplayType { get; init; } = "";
    [JsonProperty("dungeon_id")] public uint? DungeonId { get; init; }

    [JsonIgnore]
    public DisplayItemBoxType GetDisplayType => EnumStringMapper.FromWord<DisplayItemBoxType>(DisplayType);

    /// <summary>Whether the box opens by waiting. Traps and keys do not count then.</summary>
    [JsonIgnore] public bool IsTimed => OpenTime >= 1;

    /// <summary>
    /// A KeyItemId of null or 0 means no key, since comparing null with 0 gives false.
    /// </summary>
    [JsonIgnore] public bool NeedsKey => !IsTimed && KeyItemId > 0;

    /// <summary>How many of these boxes can be opened at once.</summary>
    [JsonIgnore] public int MostAtOnce => OpenLimit > 0 ? OpenLimit : int.MaxValue;

    /// <summary>The UT that skip the waiting. Each minute that has begun costs, for each box.</summary>
    public double CalculateTokenCost(int sec, int itemCount)
    {
        // Without this exit the minimum below would charge a minute when nothing is left to wait.
        if (sec == 0)
            return 0;
        // A float such as 0.1 turns into about 0.1000000015 as a double; rounding removes that
        // before it is multiplied.
        var perMinute = Math.Round((double)OpenTimeCost, 2);
        // At 0.5 a minute, 90 seconds and 3 boxes give 90 / 60 + 1 = 2 minutes, so 0.5 * 2 * 3 =
        // 3. Exactly 60 seconds also count as 2 minutes. The price of one minute is the least,
        // even for a count of 0.
        return Math.Max(perMinute, Math.Round(perMinute * (sec / 60 + 1) * itemCount, 2));
    }

    /// <summary>
    /// Does not look at IsTimed, so a timed box with such a trap also gives true.
    /// </summary>
    public bool HaveTrap() => Traps.Any(trap => trap.Value > 0);

    /// <summary>One of the traps on the box, each as likely as the others.</summary>
    public TrapData.TrapType GetRandomTrapType()
    {
        // Traps without a positive value are dropped first, so they take no share of the draw.
        var present = Traps.Where(trap => trap.Value > 0).ToArray();
        // The empty case needs its own answer because GetItems throws when it has nothing to
        // choose from.
        return present.Length == 0 ? TrapData.TrapType.Nothing : Random.Shared.GetItems(present, 1)[0].GetTrapType();
    }

    public LotType GetLotTypeFromString() => GetLotTypeFromString(LotteryType);

    public static LotType GetLotTypeFromString(string type) => EnumStringMapper.FromWord<LotType>(type);

    public enum LotType { Probability, Weight, Luck, Multiple, Rarity }

    public enum DisplayItemBoxType { none, normal, adventurers_ashe, candidate_list, adventurer_monument }
}

public sealed class ItemBoxDataBank : DataBank<ItemBoxData>
{
    /// <summary>
    /// The first match in table order, or null if no box belongs to the collection.
    /// </summary>
    public ItemBoxData? GetDataByNftCollectionId(uint nftCollectionId) =>
        GetAll().FirstOrDefault(row => row.NftCollectionId == nftCollectionId);

    /// <summary>
    /// Parses the display word of every row at each call and returns a new list, empty if nothing
    /// matches.
    /// </summary>
    public List<ItemBoxData> GetDatasFromDisplayType(ItemBoxData.DisplayItemBoxType displayItemBoxType) =>
        [.. GetAll().Where(row => row.GetDisplayType == displayItemBoxType)];
}
