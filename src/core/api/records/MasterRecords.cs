/*
 * Wraps adventurer, item box and shop bundle master data for the wire, each as one named array
 * that stays empty when the JSON leaves the key out.
 */
using Newtonsoft.Json;
using OSTREL.Database.Master;

namespace OSTREL.Api;

/// <summary>An answer that says no more than yes.</summary>
public sealed record EmptyResponse;

public sealed record AdventurerDataResponse
{
    [JsonProperty("adventurers")] public AdventurerData[] AdventurerDatas { get; init; } = [];
}

public sealed record ItemBoxDataResponse
{
    [JsonProperty("item_boxes")] public ItemBoxData[] ItemBoxData { get; init; } = [];
}

public sealed record ShopBundlesDataResponse
{
    [JsonProperty("shop_bundles")] public ShopBundlesData[] ShopBundlesData { get; init; } = [];
}
