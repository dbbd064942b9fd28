/*
 * Carries one advertising picture with its link and the period in which it is shown.
 */
using Newtonsoft.Json;

namespace OSTREL.Database;

/// <summary>A picture that advertises something in the shop.</summary>
public sealed record ShopPickupImagesData : DataBankItem
{
    [JsonProperty("enable")] public bool IsEnable { get; init; }
    [JsonProperty("pick_up_img")] public string imgName { get; init; } = "";
    [JsonProperty("pick_up_link")] public string Link { get; init; } = "";
    [JsonProperty("display_start_at")] public DateTime SellStartAt { get; init; }
    /// <summary>
    /// Null when no end is given, unlike the start, which falls back to DateTime.MinValue if
    /// missing.
    /// </summary>
    [JsonProperty("display_end_at")] public DateTime? SellEndAt { get; init; }
}
