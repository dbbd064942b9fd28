using System.Globalization;

namespace OSTREL.InGame;

/// <summary>
/// For how much, how many and how long. The bill below grows with the answers; nothing can be offered before there is a
/// price.
/// </summary>
public sealed class SellDetailUI : Column
{
    const int Digits = 6, Decimals = 2;

    /// <summary>The duration chosen at first: most want to sell, and not to come back.</summary>
    const int UsualDuration = 2;

    /// <param name="Most">All that the player has.</param>
    /// <param name="Fee">The part of the price that the market keeps.</param>
    /// <param name="Person">The name of an adventurer; empty for a thing.</param>
    public readonly record struct Look(int Most, string Currency, float Fee, string Person);

    readonly Overlay head = new() { Shrink = 1 };
    readonly Label priceOf = new("", TextStyle.Body.Bold) { Width = 330, Least = 34 };
    readonly TokenLink token = new();
    readonly Label others = new("", TextStyle.Small)
    {
        Colour = Skin.Text2, TextAlign = Align.End, Grow = 1, Least = 28,
    };
    readonly TextField price;
    readonly Icon currency = new("", 72);
    readonly TextField quantity = new("1")
    {
        Width = 240, MaxLength = 7, Allows = char.IsAsciiDigit, Name = "Quantity",
    };
    readonly RoundButton fewer = new("minus", Skin.Azure) { RepeatsWhileHeld = true, Name = "Minus" },
        more = new("plus", Skin.Azure) { RepeatsWhileHeld = true, Name = "Plus" },
        all = new("max", Skin.Azure) { Name = "All of them" };
    readonly Row count;
    readonly TabBar duration = new(
        [
            .. MarketRules.Durations.Select(days => Localizer.GetStringFormat(
                days == 1 ? "MARKET_SELL_DAY" : "MARKET_SELL_MANYDAYS", days)),
        ],
        isOnPaper: true)
    {
        Chosen = UsualDuration, Grow = 1,
    };
    readonly Label end = new("", TextStyle.Small) { Colour = Skin.Text2, TextAlign = Align.End };
    readonly BillUI bill = new();
    readonly Button sell = new(Localizer.GetString("MARKET_SELL_OK"), icon: "sell", size: ButtonSize.Large);
    Look look;

    public SellDetailUI()
    {
        (Gap, Shrink) = (28, 1);
        price = new()
        {
            Grow = 1, MaxLength = 12, Hint = "0.00", Name = "UnitPrice", IsEager = true, OnChange = OnPrice,
            Allows = letter => char.IsAsciiDigit(letter) || letter == '.',
        };
        priceOf.Field = price;
        quantity.OnChange = OnQuantity;
        (fewer.OnClick, more.OnClick) = (() => Write(Quantity - 1), () => Write(Quantity + 1));
        all.OnClick = () => Write(look.Most);
        duration.OnChoose = _ => ShowTime();
        count = Line("MARKET_SELL_COUNT", new Row { Gap = 12, Children = [fewer, quantity, more, all] }, quantity);
        Children =
        [
            head,
            new Column
            {
                Gap = 8,
                Children =
                [
                    new Row
                    {
                        Gap = 24, Children = [priceOf, new Row { Gap = 16, Width = 640, Children = [currency, price] }],
                    },
                    new Row { Gap = 20, Children = [token, others] },
                ],
            },
            count,
            new Column { Gap = 8, Children = [Line("MARKET_SELL_DAYS", duration), end] },
            bill, sell,
        ];
    }

    public Listenable<Unit> OnSellButtonClicked => sell.ToListenable();
    public bool IsWaiting { set => sell.IsWaiting = value; }

    /// <summary>What is to be sold.</summary>
    public Node Goods { set => head.Children = [value]; }

    public LargeNumber Price { get; private set; }
    public int Quantity { get; private set; } = 1;
    public uint Duration => MarketRules.Durations[duration.Chosen];

    public void Show(Look wanted)
    {
        look = wanted;
        (currency.Image, count.IsVisible) = (look.Currency, look.Most > 1);
        token.Show(look.Currency);
        priceOf.Text = Localizer.GetString(look.Most > 1 ? "MARKET_SELL_PRICE" : "MARKET_SELL_TOTAL");
        if (look.Person.Length > 0)
            sell.Text = Localizer.GetStringFormat("MARKET_SELL_PERSON", look.Person);
        ShowTime();
        ShowBill();
    }

    /// <param name="prices">What other guilds ask for the like, cheapest first.</param>
    public void ShowOthers(string[] prices) => others.Text = prices.Length == 0
        ? Localizer.GetString("MARKET_NOOTHERS")
        : Localizer.GetStringFormat("MARKET_OTHERS", string.Join(" · ", prices));

    /// <summary>The end moves on while the player thinks.</summary>
    public void ShowTime() => end.Text = Localizer.GetStringFormat(
        "SHOP_Common_ENDAT", ConvertDateTime.LocalTimeStringFormat(
            GameTimer.Now.AddDays(Duration).ToLocalTime(), ConvertDateTime.DisplayMode.All));

    void OnPrice(string text)
    {
        // Too many digits or points go again, typed or pasted.
        var parts = text.Split('.');
        var kept = parts[0][..Math.Min(parts[0].Length, Digits)];
        if (parts.Length > 1)
            kept += "." + parts[1][..Math.Min(parts[1].Length, Decimals)];
        if (kept != text)
        {
            price.Write(kept);
            return;
        }
        Price = double.TryParse(kept, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out var number)
            ? number
            : 0;
        ShowBill();
    }

    void OnQuantity(string text)
    {
        // An empty field is on its way to another number.
        Quantity = int.TryParse(text, CultureInfo.InvariantCulture, out var number)
            ? Math.Clamp(number, 1, look.Most)
            : 1;
        if (text != "" && text != $"{Quantity}")
            Write(Quantity);
        ShowBill();
    }

    void Write(int wanted) => quantity.Write($"{Math.Clamp(wanted, 1, look.Most)}");

    void ShowBill()
    {
        (fewer.IsEnabled, more.IsEnabled, all.IsEnabled) = (Quantity > 1, Quantity < look.Most, Quantity < look.Most);
        sell.IsEnabled = price.Text.Any(char.IsAsciiDigit);
        bill.Show(look.Currency, Price, look.Fee, Quantity);
    }

    static Row Line(string label, Node answer, TextField? field = null) => new()
    {
        Gap = 24,
        Children =
        [
            new Label(Localizer.GetString(label), TextStyle.Body.Bold) { Width = 330, Least = 34, Field = field },
            answer,
        ],
    };
}
