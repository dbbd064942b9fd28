namespace OSTREL.Server;

/// <summary>What the shop offers now, and how much of it is left.</summary>
public sealed class Shelves
{
    readonly Lazy<Seasonal<ShopProductData[]>> products = House.ReadSeasons<ShopProductData>("shop_products");

    /// <summary>The products on sale, each with what is left of it instead of what there was at first.</summary>
    public IEnumerable<ShopProductData> OnSale(Call call)
    {
        var sales = call.Db.Query<(uint Product, string Start, long Sold)>(
            "SELECT shop_product_id, sell_start_at, sold FROM shop_product_sale").ToLookup(sale => sale.Product);
        return products.Value.At(call.Now)
            .Where(product => product.IsOnSale(call.Now)).OrderBy(product => product.Order)
            .Select(product => product.Quantity == ShopRules.Unlimited ? product : product with
            {
                Quantity = product.Quantity - sales[product.Id]
                    .Where(sale => sale.Start == Times.Write(product.SellStartAt)).Sum(sale => sale.Sold),
            });
    }

    /// <summary>Refuses what is no longer there.</summary>
    public ShopProductData Take(Call call, uint id, int count)
    {
        var product = OnSale(call).FirstOrDefault(product => product.Id == id)
            ?? throw new Refusal(Reasons.ProductNotFound);
        if (product.Quantity == ShopRules.Unlimited)
            return product;
        Reasons.ProductSoldOut.Unless(product.Quantity >= count);
        call.Db.Execute(
            """
            INSERT INTO shop_product_sale VALUES (@id, @start, @count) ON CONFLICT DO UPDATE SET sold = sold + @count
            """,
            new { id, start = product.SellStartAt, count });
        return product;
    }
}
