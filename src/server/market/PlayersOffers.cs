namespace OSTREL.Server;

/// <summary>
/// What players offer, kept in memory to search it: there may be a hundred thousand. Each look reads only what has
/// changed since the last one.
/// </summary>
public sealed class PlayersOffers
{
    const string Columns =
        """
        id, user_id, product_type, product_id, rarity, traits, mastery, power, introductions, price, quantity,
        opened_at,
        ends_at, due_at, change
        """;

    readonly Lock changing = new();
    readonly Dictionary<uint, MarketOffer> open = [];
    MarketOffer[] list = [];
    long change;

    /// <summary>May only be asked by a call that changes nothing: what it reads here is kept.</summary>
    internal IEnumerable<MarketOffer> Open(Call call)
    {
        lock (changing)
        {
            var changed = call.Db.Query<Listing>(
                $"SELECT {Columns} FROM market_product WHERE change > @change ORDER BY change", new { change },
                buffered: false);
            var isNew = false;
            foreach (var listing in changed)
            {
                (change, isNew) = (listing.Change, true);
                if (listing.DueAt is null)
                    open.Remove(listing.Id);
                else
                    open[listing.Id] = listing.ToOffer();
            }
            if (isNew)
                list = [.. open.Values];
            return list.Where(offer => offer.EndsAt > call.Now);
        }
    }

    /// <summary>Removes offers whose rows are gone, so that nothing else tells of their end.</summary>
    internal void Forget(IEnumerable<uint> products)
    {
        lock (changing)
        {
            foreach (var product in products)
                open.Remove(product);
            list = [.. open.Values];
        }
    }
}
