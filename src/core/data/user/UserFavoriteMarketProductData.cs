/*
 * Remembers which market products the player has marked as favourites.
 */
using Newtonsoft.Json;

namespace OSTREL.Database;

public sealed record UserFavoriteMarketProductData : DataBankItem
{
    /// <summary>
    /// The product's id; the inherited Id is that of the favourite itself.
    /// </summary>
    [JsonProperty("market_product_id")] public uint MarketProductId { get; init; }
}

public sealed class UserFavoriteMarketProductDataBank : DataBank<UserFavoriteMarketProductData>
{
    public void UpdateData(UserFavoriteMarketProductData row) => AddOrUpdateData(row);
}
