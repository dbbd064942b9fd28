namespace OSTREL.InGame;

/// <summary>The ways to sort the market, in the order in which the player reads them.</summary>
public enum MarketOrder { Oldest, Newest, Cheapest, Dearest }

static class MarketOrders
{
    public static MarketProductOrderBy ToOrder(this MarketOrder choice) => choice switch
    {
        MarketOrder.Newest => new() { Date = OrderBy.desc },
        MarketOrder.Cheapest => new() { Price = OrderBy.asc },
        MarketOrder.Dearest => new() { Price = OrderBy.desc },
        _ => MarketProductOrderBy.GetDefaultData(),
    };

    public static MarketOrder ToChoice(this MarketProductOrderBy order) => order switch
    {
        { Price: OrderBy.asc } => MarketOrder.Cheapest,
        { Price: OrderBy.desc } => MarketOrder.Dearest,
        { Date: OrderBy.desc } => MarketOrder.Newest,
        _ => MarketOrder.Oldest,
    };
}
