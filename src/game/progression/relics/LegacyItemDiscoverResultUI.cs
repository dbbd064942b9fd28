namespace OSTREL.InGame;

/// <summary>What a relic that was just found does, below its picture.</summary>
public sealed class LegacyItemDiscoverResultUI : Column
{
    /// <param name="effect">What only this one does, with markup.</param>
    /// <param name="damage">What every relic brings.</param>
    public LegacyItemDiscoverResultUI(string story, string effect, string damage)
    {
        (Width, Gap, Align) = (1120, 24, Align.Center);
        Children =
        [
            new Column
            {
                Align = Align.Center, Padding = (40, 16), Ground = Skin.Well,
                Children =
                [
                    new Label(damage, TextStyle.Head) { Colour = Skin.Good },
                    new Label(effect, TextStyle.Body) { IsMarkup = true },
                ],
            },
            new Label(story, TextStyle.Body) { TextAlign = Align.Center, Lines = 4 },
        ];
    }
}
