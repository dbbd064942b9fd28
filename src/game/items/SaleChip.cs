namespace OSTREL.InGame;

/// <summary>Tells that something can be sold, and leads there.</summary>
static class SaleChip
{
    /// <param name="sell">Null for what is not the player's own.</param>
    public static Chip Make(Action? sell)
    {
        var chip = new Chip(Localizer.GetString("BAG_TOKEN"), icon: "nft_badge", height: 64)
        {
            Name = "Sell", SinksIn = sell is not null, OnClick = sell,
        };
        if (sell is not null)
            chip.Add(new Icon("arrow_next", 40));
        return chip;
    }
}
