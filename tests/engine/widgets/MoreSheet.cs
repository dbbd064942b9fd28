namespace Tests;

/// <summary>Parts for prizes and purchases.</summary>
static class MoreSheet
{
    [Picture("reward")]
    static Node Reward() => new RewardWindow(
        "Gilded Strongbox ×4", "box_gold", "box_gold_open",
        [
            new Prize("shard_legend", "×1", "Skill shard: Fervour", 3), new Prize("potion_cure", "×4", "Panacea", 1),
            new Prize("tonic_medium", "×2", "Miner's tonic", 1), new Prize("token_ut", "9.50", "UT", 2),
            new Prize("gold", "12.4M", "Gold"),
        ], "Collect");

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
