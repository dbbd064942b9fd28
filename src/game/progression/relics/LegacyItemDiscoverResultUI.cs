namespace OSTREL.InGame;

/// <summary>What a relic that was just found does, below its picture.</summary>
public sealed class LegacyItemDiscoverResultUI : Column
{
    /// <param name="worth">All that it does together, as the shelf compares relics.</param>
    /// <param name="effect">What only this one does, with markup. Empty where that is the same.</param>
    /// <param name="damage">What every relic brings, added to that of the others.</param>
    public LegacyItemDiscoverResultUI(string story, Worth worth, string effect, string damage)
    {
        (Width, Gap, Align) = (1120, 24, Align.Center);
        Children =
        [
            new Column
            {
                Align = Align.Center, Padding = (40, 16), Ground = Skin.Well,
                Children =
                [
                    new WorthUI(worth) { Style = TextStyle.Head },
                    new Label(effect, TextStyle.Small) { IsMarkup = true, IsVisible = effect.Length > 0 },
                    new Label(damage, TextStyle.Small),
                ],
            },
            new Label(story, TextStyle.Body) { TextAlign = Align.Center, Lines = 4 },
        ];
    }
}
