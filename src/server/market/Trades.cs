namespace OSTREL.Server;

/// <summary>What has changed hands, and what nobody wanted.</summary>
static class Trades
{
    /// <summary>A log shows at most so many trades: nobody scrolls further back.</summary>
    const int LongestLog = 200;

    /// <summary>In days: longer than anything is on offer.</summary>
    const int LongestOffer = 8;

    /// <param name="product">The offer that it was taken from.</param>
    /// <param name="buyer">The seller himself when nobody has bought it.</param>
    public static ProductHistoryData Note(
        Call call, uint product, Wares wares, Trader seller, Trader buyer, int quantity, decimal price, DateTime at)
    {
        var id = call.Db.ExecuteScalar<uint>(
            """
            INSERT INTO market_trade
                (market_product_id, seller_id, seller_user_hash, seller_name, buyer_id, buyer_user_hash, buyer_name,
                 product_type, product_id, purchase_quantity, price, created_at, name, adventurer)
            VALUES (@product, @sellerId, @sellerHash, @sellerName, @buyerId, @buyerHash, @buyerName,
                    @type, @thing, @quantity, @price, @at, @name, @adventurer) RETURNING id
            """,
            new
            {
                product, sellerId = seller.Id, sellerHash = seller.Hash, sellerName = seller.Name,
                buyerId = buyer == seller ? null : buyer.Id, buyerHash = buyer.Hash, buyerName = buyer.Name,
                type = $"{wares.Type}", thing = wares.ProductId, quantity, price, at, name = wares.Name,
                adventurer = wares.Adventurer is { } person ? Json.Write(person) : null,
            });
        return Read(call, "id = @id", new { id }).Single();
    }

    public static ProductHistoryData[] Bought(Call call) =>
        Read(call, "buyer_id = @player", new { player = call.Player });

    public static ProductHistoryData[] Sold(Call call) =>
        Read(call, "seller_id = @player", new { player = call.Player });

    /// <summary>How much real players have taken from the offers of other guilds.</summary>
    public static Dictionary<uint, long> TakenFromOthers(Call call) => call.Db.Query<(uint Product, long Quantity)>(
        """
        SELECT market_product_id, sum(purchase_quantity) FROM market_trade
        WHERE seller_id IS NULL AND created_at > @since GROUP BY market_product_id
        """,
        new { since = call.Now.AddDays(-LongestOffer) }).ToDictionary(sale => sale.Product, sale => sale.Quantity);

    static ProductHistoryData[] Read(Call call, string where, object values) =>
    [
        .. call.Db.Query<ProductHistoryData, string?, ProductHistoryData>(
            $"SELECT * FROM market_trade WHERE {where} ORDER BY created_at DESC, id DESC LIMIT {LongestLog}",
            (trade, adventurer) => adventurer is null ? trade : trade with
            {
                MarketProductDetail = Wares.Describe(Json.ReadWire<UserAdventurerData>(adventurer)),
            },
            values, splitOn: "adventurer"),
    ];
}
