namespace OSTREL.InGame;

/// <summary>How many shall it be? And the button that orders them.</summary>
public sealed class OrderUI : Row
{
    /// <summary>Up to so many are soon counted by hand, and need no button for all.</summary>
    const int Few = 3;

    readonly RoundButton fewer = new("minus", Skin.Azure) { RepeatsWhileHeld = true, Name = "Minus" },
        more = new("plus", Skin.Azure) { RepeatsWhileHeld = true, Name = "Plus" },
        all = new("max", Skin.Azure) { Name = "All of them" };
    readonly Label count = new("", TextStyle.Big) { TextAlign = Align.Center };
    readonly Label each = new("", TextStyle.Note)
    {
        TextAlign = Align.Center, Colour = Skin.Text2, Least = 32, IsPrice = true,
    };
    readonly Row counter;
    readonly Button buy = new("", Skin.Violet, size: ButtonSize.Large) { Grow = 1, Name = "Buy" };

    public OrderUI()
    {
        var amount = new Column { Width = 150, Self = Align.Center, Children = [count, each] };
        counter = new() { Gap = 12, Children = [fewer, amount, more, all] };
        (Gap, Children) = (28, [counter, buy]);
    }

    public Listenable<Unit> OnMinusClick => fewer.ToListenable();
    public Listenable<Unit> OnPlusClick => more.ToListenable();
    public Listenable<Unit> OnAllClick => all.ToListenable();
    public Listenable<Unit> OnPurchaseClick => buy.ToListenable();
    public bool IsWaiting { set => buy.IsWaiting = value; }

    /// <param name="one">What one of them costs.</param>
    /// <param name="was">What it cost before; the same when there is no discount.</param>
    /// <param name="most">With 0 he cannot have any.</param>
    public void Show(string currency, LargeNumber one, LargeNumber was, int chosen, int most)
    {
        // The button tells the price of a single one.
        (each.Text, each.IsVisible) = (Localizer.GetStringFormat("SHOP_EACH", ShopLooks.TextOf(one)), chosen > 1);
        (count.Text, fewer.IsEnabled, more.IsEnabled) = ($"{chosen}", chosen > 1, chosen < most);
        (counter.IsVisible, all.IsVisible, all.IsEnabled) = (most > 1, most > Few, chosen < most);
        buy.ShowPrice(
            currency, ShopLooks.NamedPrice(currency, ShopLooks.TextOf(one * chosen)),
            was > one ? ShopLooks.TextOf(was * chosen) : "");
        // The colour of the purse, as on the cards.
        buy.Ground = Skin.Slab(currency == "token_ut" ? Skin.Violet : Skin.Petrol, 40);
        (buy.Text, buy.IsEnabled) = (
            Localizer.GetString("SHOP_Common_BUY") + (chosen > 1 ? $" ×{chosen}" : ""), chosen <= most);
    }
}
