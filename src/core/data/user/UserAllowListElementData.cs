using Newtonsoft.Json;

namespace OSTREL.Database;

/// <summary>A right to buy that the player holds, and how much of it is left.</summary>
public sealed record UserAllowListElementData : DataBankItem
{
    [JsonProperty("shop_allow_list_element_id")] public uint ShopAllowListElementId { get; init; }
    [JsonProperty("purchasable_num")] public int PurchasableNum { get; init; }
    [JsonProperty("max_purchasable_num")] public int MaxPurchasableNum { get; init; }
    [JsonProperty("end_at")] public DateTime EndAt { get; init; }
    [JsonProperty("created_at")] public DateTime CreatedAt { get; init; }
}

public sealed class UserAllowListElementDataBank : DataBank<UserAllowListElementData>
{
    public void UpdateData(UserAllowListElementData row) => AddOrUpdateData(row);
}
