using OSTREL.Common;

namespace OSTREL.Server;

/// <summary>The player's own stall: what he offers, takes back, and reads in his logs.</summary>
public sealed class StallEndpoints(Market market) : IEndpoints
{
    public void Map(Routes routes)
    {
        routes.Map(ApiTable.CreateMarketProduct, Offer);
        routes.Map(ApiTable.SuspendMarketProduct, Withdraw);
        routes.Map(ApiTable.GetMarketSellAdventurers, call => Mine(call, isAdventurers: true));
        routes.Map(ApiTable.GetMarketSellItems, call => Mine(call, isAdventurers: false));
        routes.Map(ApiTable.GetUserBoughtMarketProducts, call => new GetUserBoughtLogResponse
        {
            UserBoughtMarketProducts = Trades.Bought(call),
        });
        routes.Map(ApiTable.GetUserSoldMarketProducts, call =>
        {
            Listing.Settle(call);
            return new GetUserSoldLogResponse { UserSoldMarketProducts = Trades.Sold(call) };
        });
    }

    CreateMarketProductResponse Offer(Call call)
    {
        var wish = call.Read<CreateMarketProductRequest>();
        Reasons.NotAllowed.Unless(
            Enum.TryParse<ProductType>(wish.ProductType, out var type)
                && MarketRules.Durations.Contains(wish.Duration));
        var (count, price) = (Quantity.Read(wish.Quantity), PriceOf(wish.Price));
        Listing.Settle(call);
        var wares = Wares.Take(call, type, wish.SellProductId, count);
        var own = Listing.Mine(call).Count(mine => mine.ToOffer().Goods.IsLike(wares.Goods));
        var pull = market.PullOf(wares.Goods, wares.UsualPrice, price, own, call.Now);
        return new()
        {
            UserMarketProductData = Show(call, Listing.Open(call, wares, count, price, wish.Duration, pull)),
        };
    }

    static SuspensionMarketProductResponse Withdraw(Call call)
    {
        Listing.Settle(call);
        if (Listing.Find(call, call.Id()) is not { } listing || listing.Seller != call.Player)
            throw new Refusal(Reasons.ListingNotFound);
        Reasons.ListingSoldOut.Unless(listing.Quantity > 0);
        listing.End(call, call.Now);
        return new() { CancelMarketProduct = Show(call, listing) };
    }

    static GetMarketProductResponse Mine(Call call, bool isAdventurers)
    {
        Listing.Settle(call);
        return new()
        {
            MarketProductDatas =
            [
                .. Listing.Mine(call).Where(mine => mine.Type == MarketProductType.adventurers == isAdventurers)
                    .Select(mine => Show(call, mine)),
            ],
        };
    }

    static MarketProductData Show(Call call, Listing listing) => MarketEndpoints.Show(
        listing.ToOffer(), listing.Wares, Trader.Of(call, listing.Seller), call.Db.ExecuteScalar<uint>(
            "SELECT count(*) FROM user_favorite_market_product WHERE market_product_id = @Id", listing));

    /// <summary>Two decimals, as in the field where it was written.</summary>
    static decimal PriceOf(string text)
    {
        Reasons.NotAllowed.Unless(
            LargeNumber.TryParse(text, out var number)
            && number >= (double)MarketRules.LowestPrice && number <= (double)MarketRules.HighestPrice);
        var price = Math.Round((decimal)(double)number, 2);
        Reasons.NotAllowed.Unless(Math.Abs((double)price - (double)number) < 1e-6);
        return price;
    }
}
