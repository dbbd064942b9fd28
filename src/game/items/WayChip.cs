namespace OSTREL.InGame;

/// <summary>Tells something about a thing, and leads there.</summary>
static class WayChip
{
    /// <param name="sell">Null for what is not the player's own.</param>
    public static Chip ToMarket(Action? sell) => Make("Sell", Localizer.GetString("BAG_TOKEN"), "nft_badge", sell);

    /// <summary>Leads to the shop, where there are more keys.</summary>
    public static Chip ToShop(string key, Action buy) =>
        Make("Buy keys", Localizer.GetString("BOX_BUY_KEYS"), key, buy);

    static Chip Make(string name, string text, string icon, Action? go)
    {
        var chip = new Chip(text, icon: icon, height: 64) { Name = name, SinksIn = go is not null, OnClick = go };
        if (go is not null)
            chip.Add(new Icon("arrow_next", 40));
        return chip;
    }
}
