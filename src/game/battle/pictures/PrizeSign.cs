namespace OSTREL.InGame;

/// <summary>
/// What has leapt out of a mimic, and how much of it. It fits beside every enemy and over an open lid, also on
/// the small stage.
/// </summary>
sealed class PrizeSign : Column
{
    const float Wide = 244, IconSize = 56;

    public PrizeSign(string icon, MimicFind find)
    {
        (Width, Padding, Align, IsInert) = (Wide, (12, 4, 12, 10), Align.Center, true);
        Ground = Skin.Ringed(Skin.Petrol.Low, 32);
        Children =
        [
            new Row
            {
                Gap = 8, Justify = Justify.Center,
                Children =
                [
                    Prize = new(icon, IconSize),
                    new Label(find.Amount, TextStyle.Head)
                    {
                        Colour = Skin.Brass, Least = 36, Shrink = 1, IsVisible = find.Amount.Length > 0,
                    },
                ],
            },
            new Label(find.Thing, find.Amount.Length > 0 ? TextStyle.Caption : TextStyle.Small.Bold)
            {
                Colour = Skin.White, Lines = 2, Least = 32, TextAlign = Align.Center,
                // Everybody knows a coin.
                IsVisible = !find.IsGold || find.Amount.Length == 0,
            },
        ];
    }

    public Icon Prize { get; }
}
