namespace OSTREL.InGame;

/// <summary>
/// An offer from near: who sells it, what it is, and how many shall it be. One's own can be taken back.
/// </summary>
public sealed class MarketDetailUI : Column
{
    /// <param name="Hash">Tells two sellers of one name apart.</param>
    /// <param name="Price">Of one.</param>
    public sealed record Look(string Seller, string Hash, string Currency, LargeNumber Price, int Hearts, bool IsLiked)
    {
        public string Stock { get; init; } = "";
        public string Time { get; init; } = "";

        /// <summary>Within a day.</summary>
        public bool IsEnding { get; init; }
        public int Count { get; init; } = 1;

        /// <summary>With 0 nobody can buy it.</summary>
        public int Most { get; init; } = 1;

        /// <summary>Why not, or how to come by what is missing; empty when nothing is in the way.</summary>
        public string Advice { get; init; } = "";

        /// <summary>Caravan coins are missing, and the player's own stall earns some.</summary>
        public bool CanEarn { get; init; }
        public bool IsOwn { get; init; }

        /// <summary>The name of an adventurer; empty for a thing.</summary>
        public string Person { get; init; } = "";
    }

    readonly Label seller = new("", TextStyle.Body.Black) { Least = 34, Shrink = 1 };
    readonly Label hash = new("", TextStyle.Note) { Colour = Skin.Text2 };
    readonly MerchandiseUI.Fact stock = new(), time = new("clock", Skin.Bad);
    readonly LikeButton like = new();
    readonly Label advice = new("", TextStyle.Body) { Lines = 2, Colour = Skin.Text2, TextAlign = Align.Center };
    readonly Button earn = new(Localizer.GetString("USE_SELL_BUTTON"), Skin.Azure, "sell")
    {
        Self = Align.Center, Name = "Earn",
    };
    readonly Icon currency = new("", 60);
    readonly Label price = new("", TextStyle.Strong);
    readonly Label priceOf = new("", TextStyle.Body) { Grow = 1 };
    readonly TokenLink token = new() { Self = Align.Center };
    readonly Row ownPrice;
    readonly Button withdraw = new(Localizer.GetString("MARKET_WITHDRAW"), Skin.Cream, size: ButtonSize.Large);

    /// <param name="goods">Shows what is on offer.</param>
    public MarketDetailUI(Node goods)
    {
        (Gap, Shrink) = (28, 1);
        ownPrice = new()
        {
            Gap = 16, Padding = (28, 14, 28, 18), Ground = Skin.Well,
            Children = [priceOf, currency, price],
        };
        Children =
        [
            new Row
            {
                Gap = 20, Padding = (24, 14, 14, 18), Ground = Skin.Well,
                Children =
                [
                    new Column
                    {
                        Grow = 1, Shrink = 1,
                        Children =
                        [
                            new Label(Localizer.GetString("MARKET_FROM"), TextStyle.Note) { Colour = Skin.Text2 },
                            new Row { Gap = 12, Children = [seller, hash] },
                        ],
                    },
                    new Column { Gap = 2, Align = Align.End, Children = [time, stock] }, like,
                ],
            },
            goods, advice, earn, token, Order, ownPrice, withdraw,
        ];
    }

    public OrderUI Order { get; } = new();
    public Listenable<Unit> OnSuspendClick => withdraw.ToListenable();
    public Listenable<Unit> OnEarn => earn.ToListenable();
    public Listenable<Unit> OnFavoriteSwitch => like.ToListenable();
    public bool IsWaiting { set => Order.IsWaiting = withdraw.IsWaiting = value; }

    public void Show(Look look)
    {
        (seller.Text, hash.Text, stock.Text, time.Text) = (look.Seller, look.Hash, look.Stock, look.Time);
        like.Show(look.Hearts, look.IsLiked, look.IsOwn);
        (advice.Text, advice.IsVisible, earn.IsVisible) = (look.Advice, look.Advice.Length > 0, look.CanEarn);
        (Order.IsVisible, ownPrice.IsVisible, withdraw.IsVisible) = (!look.IsOwn, look.IsOwn, look.IsOwn);
        (currency.Image, price.Text) = (look.Currency, ShopLooks.TextOf(look.Price));
        token.Show(look.Currency);
        Order.Show(look.Currency, look.Price, look.Price, look.Count, look.Most);
        priceOf.Text = Localizer.GetString(look.Stock.Length > 0 ? "MARKET_SELL_PRICE" : "MARKET_SELL_TOTAL");
        if (look.Person.Length > 0)
            withdraw.Text = Localizer.GetStringFormat("MARKET_CALLBACK", look.Person);
        time.Colour = look.IsEnding ? Skin.Bad : Skin.Text2;
    }
}
