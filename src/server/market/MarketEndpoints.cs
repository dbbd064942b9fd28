namespace OSTREL.Server;

/// <summary>What is for sale, by other guilds and by players, and who buys it.</summary>
public sealed class MarketEndpoints(Market market, PlayersOffers players, OpenLists lists) : IEndpoints
{
    /// <summary>So many of a player's favourites are remembered, the latest ones.</summary>
    const int MostFavourites = 500;

    public void Map(Routes routes)
    {
        routes.Map(
            ApiTable.GetMarketProduct, call => new GetMarketProductResponse { MarketProductDatas = Search(call) });
        routes.Map(ApiTable.MarketProductPurchase, Purchase);
        routes.Map(ApiTable.GetFavoriteMarketProduct, call => new GetFavoriteMarketProductResponse
        {
            UserFavoriteMarketProducts =
            [
                .. call.Db.Query<UserFavoriteMarketProductData>(
                    """
                    SELECT id, market_product_id FROM user_favorite_market_product
                    WHERE user_id = @player ORDER BY id
                    """,
                    new { player = call.Player }),
            ],
        });
        routes.Map(ApiTable.CreateFavoriteMarketProduct, AddFavourite);
        routes.Map(ApiTable.DeleteFavoriteMarketProduct, call =>
        {
            call.Db.Execute(
                "DELETE FROM user_favorite_market_product WHERE id = @id AND user_id = @player",
                new { id = call.Id(), player = call.Player });
            return new DeleteFavoriteMarketProductResponse();
        });
    }

    MarketProductData[] Search(Call call)
    {
        var (mode, isUnsold) = (call.Query("filter_mode"), call.Query("exclude_sold_out") == "true");
        var wish = $"{mode} {call.Query("filter")} {call.Query("order")} {isUnsold}";
        var moment = lists.MomentOf(call.Player, wish, call.Page, call.Now);

        var taken = Trades.TakenFromOthers(call);
        var offers = market.Open(moment).Select(offer => WithoutTaken(offer, taken)).Concat(players.Open(call));
        if (isUnsold)
            offers = offers.Where(offer => offer.Quantity > 0);
        var found = mode switch
        {
            nameof(FilterMode.adventurers) => MarketSearch.Adventurers(
                offers, call.Query<MarketProductAdvFilter>("filter") ?? MarketProductAdvFilter.GetDefaultData()),
            nameof(FilterMode.items) => MarketSearch.Items(
                offers, call.Query<MarketProductItemsFilter>("filter") ?? MarketProductItemsFilter.GetDefaultData()),
            _ => offers.IntersectBy(call.Query<MarketProductIdsFilter>("filter")?.Ids ?? [], offer => offer.Id),
        };
        var order = call.Query<MarketProductOrderBy>("order") ?? MarketProductOrderBy.GetDefaultData();
        return Show(call, MarketSearch.Page(found, order, call.Page));
    }

    /// <summary>
    /// Of two who want the last one, the second finds it gone. Whatever refuses here undoes the rest.
    /// </summary>
    MarketProductPurchaseResponse Purchase(Call call)
    {
        var wish = call.Read<MarketProductPurchaseRequest>();
        var count = Quantity.Read(wish.PurchaseQuantity);
        Listing.Settle(call);
        var (trade, rest) = Listing.Find(call, wish.MarketProductId) is { } listing
            ? BuyFromPlayer(call, listing, count)
            : BuyFromGuild(call, wish.MarketProductId, count);
        return new() { ProductHistoryData = trade, MarketProductData = Show(call, [rest]).Single() };
    }

    static (ProductHistoryData, MarketOffer) BuyFromPlayer(Call call, Listing listing, int count)
    {
        Reasons.NotAllowed.Unless(listing.Seller != call.Player);
        Reasons.ListingSoldOut.Unless(listing.Quantity >= count);
        var wares = listing.Wares;
        Belongings.Pay(call, wares.Asset, listing.Price * count);
        wares.Give(call, count);
        var (rest, trade) = listing.Sell(call, Trader.Of(call, call.Player), count, call.Now);
        return (trade, rest.ToOffer());
    }

    (ProductHistoryData, MarketOffer) BuyFromGuild(Call call, uint id, int count)
    {
        if (market.Find(id, call.Now) is not { } offer)
            throw new Refusal(Reasons.ListingNotFound);
        offer = WithoutTaken(offer, Trades.TakenFromOthers(call));
        Reasons.ListingSoldOut.Unless(offer.Quantity >= count);
        var wares = WaresOf(offer, call.Language);
        Belongings.Pay(call, wares.Asset, offer.Price * count);
        wares.Give(call, count);
        var trade = Trades.Note(
            call, id, wares, Trader.Of(SellerOf(offer)), Trader.Of(call, call.Player), count, offer.Price, call.Now);
        return (trade, offer with { Quantity = offer.Quantity - count });
    }

    static CreateFavoriteMarketProductResponse AddFavourite(Call call)
    {
        var favourite = call.Db.QuerySingle<UserFavoriteMarketProductData>(
            """
            INSERT INTO user_favorite_market_product (user_id, market_product_id) VALUES (@player, @ProductId)
            ON CONFLICT DO UPDATE SET user_id = user_id RETURNING id, market_product_id
            """,
            new { player = call.Player, call.Read<CreateFavoriteMarketProductRequest>().ProductId });
        // The oldest favourites have long left the market.
        call.Db.Execute(
            """
            DELETE FROM user_favorite_market_product WHERE user_id = @player AND id NOT IN
                (SELECT id FROM user_favorite_market_product WHERE user_id = @player ORDER BY id DESC LIMIT @most)
            """,
            new { player = call.Player, most = MostFavourites });
        return new() { UserFavoriteMarketProductData = favourite };
    }

    /// <summary>As they are on the wire. Who sells is asked only for these.</summary>
    MarketProductData[] Show(Call call, MarketOffer[] offers)
    {
        var ids = $"[{string.Join(',', offers.Select(offer => offer.Id))}]";
        var listings = call.Db.Query<Listing>(
            "SELECT * FROM market_product WHERE id IN (SELECT value FROM json_each(@ids))", new { ids })
            .ToDictionary(listing => listing.Id);
        var hearts = call.Db.Query<(uint Product, uint Count)>(
            """
            SELECT market_product_id, count(*) FROM user_favorite_market_product
            WHERE market_product_id IN (SELECT value FROM json_each(@ids)) GROUP BY market_product_id
            """,
            new { ids }).ToDictionary(row => row.Product, row => row.Count);
        return
        [
            .. from offer in offers
               let listing = listings.GetValueOrDefault(offer.Id)
               let isPlayers = listing is not null
               select Show(
                   offer, isPlayers ? listing.Wares : WaresOf(offer, call.Language),
                   isPlayers ? Trader.Of(call, listing.Seller) : Trader.Of(SellerOf(offer)),
                   hearts.GetValueOrDefault(offer.Id) + (isPlayers ? 0 : Market.Favourites(offer, call.Now))),
        ];
    }

    internal static MarketProductData Show(MarketOffer offer, Wares wares, Trader seller, uint hearts) => new()
    {
        Id = offer.Id, SellerUserHash = seller.Hash, SellerUserName = seller.Name,
        MarketProductType = offer.Goods.Type, ProductId = wares.Adventurer is null ? wares.ProductId : offer.Id,
        Price = offer.Price.ToString("0.##", Times.Plain), Quantity = offer.Quantity, FavoriteNum = hearts,
        SellEndAt = offer.EndsAt,
        MarketProductDetail = wares.Adventurer is { } person ? Wares.Describe(person, offer.Id) : null,
    };

    Wares WaresOf(MarketOffer offer, string language) => offer.Goods.Type == MarketProductType.adventurers
        ? Wares.Of(market.PersonOf(offer) with { Name = market.NameOf(offer, language) })
        : Wares.Of(offer.Goods.Type, offer.Goods.ProductId);

    static OtherGuild SellerOf(MarketOffer offer) => OtherGuild.Somebody(offer.Fate, offer.OpenedAt);

    static MarketOffer WithoutTaken(MarketOffer offer, Dictionary<uint, long> taken) =>
        taken.TryGetValue(offer.Id, out var sold)
            ? offer with { Quantity = (int)Math.Max(offer.Quantity - sold, 0) }
            : offer;
}
