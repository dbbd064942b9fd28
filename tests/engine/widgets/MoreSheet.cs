namespace Tests;

/// <summary>Parts for prizes and purchases.</summary>
static class MoreSheet
{
    [Picture("find")]
    static Node Find() => new FindWindow(
        "Absent-Minded Sceptre", "relic_compass", new Prize("gold", "×2.4", "All gold"), "Take it", rarity: 3);

    [Picture("purchases")]
    static Node Purchases() => new Column
    {
        Padding = 28, Gap = 36,
        Children =
        [
            new CurrencyPill("token_ut", Numbers.Token) { Value = 1284.5, Width = 390 },
            new TabBar(["Shop", "Market", "Allow list", "My page"]),
            new Carousel([Banner("Veterans' Muster"), Banner("Second"), Banner("Third")], 1300, 560),
            new ButtonRow(new Button("Start timer", Skin.Azure, size: ButtonSize.Large).With(
                button => button.ShowPrice("clock", "3 h 00")), new Button("Open 4 now", size: ButtonSize.Large).With(
                button => button.ShowPrice("key_gold", "×4", "×6"))),
            new ButtonRow(new Button("Back", Skin.Cream), new Button("A button with very many words indeed")),
            new ButtonRow(
                new Button("Short", Skin.Azure, size: ButtonSize.Large),
                new Button(
                    "So many words that one line can never hold them", Skin.Violet, "token_ut", ButtonSize.Large)),
        ],
    };

    static Overlay Banner(string text) => new()
    {
        Ground = Skin.Ringed(Skin.Violet.Mid, 48, 8),
        Children = [new Label(text, TextStyle.Hero) { IsOutlined = true, Self = Align.Center }],
    };
}
