/*
 * Says how many of one item the player has, as text.
 */
using Newtonsoft.Json;

namespace OSTREL.Database;

public sealed record UserItemData : DataBankItem
{
    [JsonProperty("item_id")] public uint ItemId { get; init; }
    [JsonProperty("num")] public string Count { get; init; } = "";
}
