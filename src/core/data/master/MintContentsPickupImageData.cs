using Newtonsoft.Json;

namespace OSTREL.Database;

/// <summary>A picture that advertises a box.</summary>
public sealed record MintContentsPickupImageData : DataBankItem
{
    [JsonProperty("item_box_id")] public uint ItemBoxId { get; init; }
    [JsonProperty("pick_up_img")] public string imgName { get; init; } = "";
}
