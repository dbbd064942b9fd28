using Newtonsoft.Json;

namespace OSTREL.Server;

/// <summary>
/// What a player offers. Other guilds buy of it whether somebody looks or not; what they have bought is booked by
/// <see cref="Settle"/>, in the order in which it happened.
/// </summary>
sealed record Listing
{
    [JsonProperty("id")] public uint Id { get; init; }
    [JsonProperty("user_id")] public uint Seller { get; init; }
    [JsonProperty("product_type")] public MarketProductType Type { get; init; }
    [JsonProperty("product_id")] public uint ProductId { get; init; }
    [JsonProperty("rarity")] public AdventurerType.Rarity Rarity { get; init; }
    [JsonProperty("traits")] public uint Traits { get; init; }
    [JsonProperty("mastery")] public int Mastery { get; init; }
    [JsonProperty("power")] public float Power { get; init; }
    [JsonProperty("introductions")] public int Introductions { get; init; }
    [JsonProperty("price")] public decimal Price { get; init; }
    [JsonProperty("first_quantity")] public int FirstQuantity { get; init; }
    [JsonProperty("quantity")] public int Quantity { get; init; }
    [JsonProperty("opened_at")] public DateTime OpenedAt { get; init; }
    [JsonProperty("ends_at")] public DateTime EndsAt { get; init; }
    [JsonProperty("pull")] public double Pull { get; init; }
    [JsonProperty("visits")] public int Visits { get; init; }
    [JsonProperty("due_at")] public DateTime? DueAt { get; init; }
    [JsonProperty("change")] public long Change { get; init; }
    [JsonProperty("adventurer")] public string? Adventurer { get; init; }

    [JsonIgnore] Fate Fate => Fate.World[Id][OpenedAt.Ticks];

    [JsonIgnore]
    public Wares Wares => Adventurer is { } text
        ? Wares.Of(Json.ReadWire<UserAdventurerData>(text))
        : Wares.Of(Type, ProductId);

    public static Listing Open(
        Call call, Wares wares, int quantity, decimal price, uint days, double pull)
    {
        var goods = wares.Goods;
        return call.Db.QuerySingle<Listing>(
            """
            INSERT INTO market_product
                (user_id, product_type, product_id, rarity, traits, mastery, power, introductions, price,
                 first_quantity,
                 quantity, opened_at, ends_at, pull, change, adventurer)
            VALUES (@player, @type, @ProductId, @rarity, @Traits, @Mastery, @AlchemicalPower, @Introductions, @price,
                    @quantity, @quantity, @now, @end, @pull, @change, @adventurer) RETURNING *
            """,
            new
            {
                player = call.Player, type = $"{goods.Type}", goods.ProductId, rarity = $"{goods.Rarity}",
                Traits = (long)goods.Traits, goods.Mastery, goods.AlchemicalPower, goods.Introductions, price, quantity,
                now = call.Now, end = call.Now.AddDays(days), pull, change = NextChange(call),
                adventurer = wares.Adventurer is { } person ? Json.Write(person) : null,
            }).Save(call);
    }

    /// <summary>Null when it is over or never was.</summary>
    public static Listing? Find(Call call, uint id) => call.Db.QuerySingleOrDefault<Listing>(
        "SELECT * FROM market_product WHERE id = @id AND due_at IS NOT NULL", new { id });

    /// <summary>What the player who asks has for sale. What is sold out has left his stall.</summary>
    public static Listing[] Mine(Call call) =>
    [
        .. call.Db.Query<Listing>(
            """
            SELECT * FROM market_product WHERE user_id = @player AND due_at IS NOT NULL AND quantity > 0 ORDER BY id
            """,
            new { player = call.Player }),
    ];

    /// <summary>Everything that has happened until now, to the offers of all players.</summary>
    public static void Settle(Call call)
    {
        while (call.Db.QueryFirstOrDefault<Listing>(
            "SELECT * FROM market_product WHERE due_at <= @now ORDER BY due_at, id LIMIT 1",
            new { now = call.Now }) is { } listing)
        {
            if (listing.DueAt >= listing.EndsAt)
                listing.RunOut(call);
            else
                listing.Receive(call);
        }
    }

    /// <summary>Pays the seller, and the market its fee.</summary>
    /// <returns>What is left of the offer, and what the buyer reads in his log.</returns>
    public (Listing Left, ProductHistoryData Trade) Sell(Call call, Trader buyer, int count, DateTime at)
    {
        var (wares, total) = (Wares, Price * count);
        var fee = total * (decimal)MarketRules.FeeOf(MarketRules.TokenOf(Type, ProductId));
        Belongings.AddPoints(call, wares.Asset, total - fee, Seller);
        Ledger.Add(call, Ledger.Safe, wares.Asset, fee);
        var trade = Trades.Note(call, Id, wares, Trader.Of(call, Seller), buyer, count, Price, at);
        return ((this with { Quantity = Quantity - count }).Save(call), trade);
    }

    /// <summary>Ends an offer whose time is over. The seller reads in his log what nobody has bought.</summary>
    void RunOut(Call call)
    {
        if (Quantity > 0)
        {
            var seller = Trader.Of(call, Seller);
            Trades.Note(call, Id, Wares, seller, seller, Quantity, Price, EndsAt);
        }
        End(call, EndsAt);
    }

    /// <summary>Closes the offer. The seller gets back what nobody has bought.</summary>
    public void End(Call call, DateTime at)
    {
        if (Quantity > 0)
            Wares.GiveBack(call, Seller, Quantity);
        call.Db.Execute(
            """
            UPDATE market_product SET quantity = 0, ends_at = @at, due_at = NULL, change = @change, adventurer = NULL
            WHERE id = @Id
            """,
            new { at, change = NextChange(call), Id });
    }

    /// <summary>A visitor of another guild buys, if somebody was not quicker.</summary>
    void Receive(Call call)
    {
        // Where the tables let each buyer take more than before, fewer come than were expected.
        var (_, units, visitor) = Visitors().ElementAtOrDefault(Visits);
        var after = this with { Visits = Visits + 1 };
        if (Math.Min(units, Quantity) is > 0 and var count)
            after.Sell(call, Trader.Of(OtherGuild.Somebody(visitor, DueAt!.Value)), count, DueAt.Value);
        else
            after.Save(call);
    }

    Listing Save(Call call)
    {
        var next = Quantity > 0 ? Visitors().ElementAtOrDefault(Visits) : default;
        var visit = next.Units > 0 && next.After < 2 * (EndsAt - OpenedAt).TotalDays
            ? Buyers.After(OpenedAt, next.After)
            : EndsAt;
        return call.Db.QuerySingle<Listing>(
            """
            UPDATE market_product SET quantity = @Quantity, visits = @Visits, due_at = @due, change = @change
            WHERE id = @Id RETURNING *
            """,
            new { Quantity, Visits, due = visit < EndsAt ? visit : EndsAt, change = NextChange(call), Id });
    }

    IEnumerable<(double After, int Units, Fate Visitor)> Visitors() => Buyers.Visits(
        Fate, Pull, FirstQuantity, MarketGoods.Find(new(Type, ProductId, Rarity))?.MostAtOnce ?? 1);

    static long NextChange(Call call) => call.Db.ExecuteScalar<long>(
        "UPDATE installation SET market_change = market_change + 1 RETURNING market_change");

    public MarketOffer ToOffer() => new(
        Id, Fate, new(Type, ProductId, Rarity)
        {
            Traits = Traits, Mastery = Mastery, AlchemicalPower = Power, Introductions = Introductions,
        },
        Price, Quantity, OpenedAt, EndsAt);
}
