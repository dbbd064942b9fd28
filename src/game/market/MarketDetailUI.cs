namespace OSTREL.InGame;

/// <summary>An offer from near: who sells it, what it is, and how many shall it be. One's own can be taken back.</summary>
public sealed class MarketDetailUI : Column
{
    /// <param name="Hash">Tells two sellers of one name apart.</param>
    /// <param name="Price">Of all that are chosen.</param>
    public sealed record Look(string Seller, string Hash, string Currency, string Price, int Hearts, bool IsLiked)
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
        public bool IsOwn { get; init; }
    }

    readonly Label seller = new("", TextStyle.Body.Black) { Least = 34, Shrink = 1 };
    readonly Label hash = new("", TextStyle.Note) { Colour = Skin.Text2 };
    readonly MerchandiseUI.Fact stock = new("box_wood"), time = new("clock", Skin.Bad);
    readonly LikeButton like = new();
    readonly Label advice = new("", TextStyle.Body) { Lines = 2, Colour = Skin.Text2, TextAlign = Align.Center };
    readonly RoundButton fewer = new("minus", Skin.Azure) { RepeatsWhileHeld = true, Name = "Minus" },
        more = new("plus", Skin.Azure) { RepeatsWhileHeld = true, Name = "Plus" };
    readonly Label count = new("", TextStyle.Big) { TextAlign = Align.Center, Width = 150 };
    readonly Row counter;
    readonly Button buy = new("", Skin.Violet, size: ButtonSize.Large) { Grow = 1, Name = "Buy" };
    readonly Button withdraw = new(
        Localizer.GetString("MARKET_WITHDRAW"), Skin.Cream, size: ButtonSize.Large)
    { Grow = 1 };

    /// <param name="goods">Shows what is on offer.</param>
    public MarketDetailUI(Node goods)
    {
        (Gap, Shrink) = (28, 1);
        counter = new() { Gap = 4, Children = [fewer, count, more] };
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
                    new Column { Gap = 2, Children = [time, stock] }, like,
                ],
            },
            goods, advice,
            new Row { Gap = 28, Children = [counter, buy, withdraw] },
        ];
    }

    public Listenable<Unit> OnMinusClick => fewer.ToListenable();
    public Listenable<Unit> OnPlusClick => more.ToListenable();
    public Listenable<Unit> OnPurchaseClick => buy.ToListenable();
    public Listenable<Unit> OnSuspendClick => withdraw.ToListenable();
    public Listenable<Unit> OnFavoriteSwitch => like.ToListenable();
    public bool IsWaiting { set => buy.IsWaiting = withdraw.IsWaiting = value; }

    public void Show(Look look)
    {
        (seller.Text, hash.Text, stock.Text, time.Text) = (look.Seller, look.Hash, look.Stock, look.Time);
        like.Show(look.Hearts, look.IsLiked, look.IsOwn);
        (advice.Text, advice.IsVisible) = (look.Advice, look.Advice.Length > 0);
        (count.Text, fewer.IsEnabled, more.IsEnabled) = ($"{look.Count}", look.Count > 1, look.Count < look.Most);
        counter.IsVisible = !look.IsOwn && look.Most > 1;
        (buy.IsVisible, withdraw.IsVisible) = (!look.IsOwn, look.IsOwn);
        buy.ShowPrice(look.Currency, look.Price);
        // The colour of the purse, as on the cards.
        buy.Ground = Skin.Slab(look.Currency == "token_ut" ? Skin.Violet : Skin.Petrol, 40);
        time.Colour = look.IsEnding ? Skin.Bad : Skin.Text2;
        (buy.Text, buy.IsEnabled) = (
            Localizer.GetString("SHOP_Common_BUY") + (look.Count > 1 ? $" x{look.Count}" : ""), look.Count <= look.Most);
    }
}
