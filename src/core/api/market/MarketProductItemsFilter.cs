using System.Text.RegularExpressions;
using Newtonsoft.Json;
using OSTREL.Database;
using OSTREL.Database.Master;

namespace OSTREL.Api;

/// <summary>
/// Which items and boxes the market shows. Kept texts carry the number of goods there were, so that a new one is not
/// hidden by an old choice.
/// </summary>
public sealed partial class MarketProductItemsFilter : FilterData
{
    public const string COUNT_PATTERN = @"<Count:(\d+)>";

    [JsonProperty("item_ids")] public uint[] ItemIds { get; set; } = [];
    [JsonProperty("item_box_ids")] public uint[] ItemBoxIds { get; set; } = [];

    static uint[] Items => [.. MasterData.Item.GetAll().Where(row => row.IsNft).Select(row => row.Id)];
    static uint[] ItemBoxes => [.. MasterData.ItemBoxData.GetAll().Where(row => row.IsNft).Select(row => row.Id)];

    public static int GoodsCount => Items.Length + ItemBoxes.Length;

    public static MarketProductItemsFilter GetDefaultData() => new() { ItemIds = Items, ItemBoxIds = ItemBoxes };

    /// <summary>The filter of a kept text, or the default for one that is missing, old or damaged.</summary>
    public static MarketProductItemsFilter FromKept(string text) =>
        TryGetCount(text, out var count) && count == GoodsCount
            ? KeptFilter.Read<MarketProductItemsFilter>(RemoveCountString(text)) ?? GetDefaultData()
            : GetDefaultData();

    public bool IsDefaultSettings() => ItemBoxIds.Length >= ItemBoxes.Length && ItemIds.Length >= Items.Length;

    /// <summary>No choice at all means everything.</summary>
    public void CheckCategoryFill()
    {
        if (ItemIds is [] && ItemBoxIds is [])
            (ItemIds, ItemBoxIds) = (Items, ItemBoxes);
    }

    public static bool TryGetCount(string base64Str, out int count) =>
        KeptFilter.TryGetNumber(CountTag(), base64Str, out count);

    public static string AddCurrentCountString(string base64Str, int itemsCount) => $"<Count:{itemsCount}>{base64Str}";
    public static string RemoveCountString(string base64Str) => CountTag().Replace(base64Str, "");

    [GeneratedRegex(COUNT_PATTERN)] private static partial Regex CountTag();
}
