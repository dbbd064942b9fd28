namespace OSTREL.InGame;

/// <summary>One thing that a return brings: how it is worked out, and what it is good for.</summary>
public sealed class PopupPrestigeDetailUI : Column
{
    /// <param name="Calculation">Empty where there is nothing to work out.</param>
    /// <param name="Owned">Empty where it does not matter.</param>
    public readonly record struct Look(
        string Icon, string Name, string Amount, string Calculation, string Owned, string Description);

    public PopupPrestigeDetailUI() => (Gap, Align) = (28, Align.Center);

    public void Show(Look look) => Children =
    [
        new Icon(look.Icon, 220),
        new Label(look.Name, TextStyle.Head),
        new Label(look.Amount, TextStyle.Big) { Colour = Skin.Good },
        Line("PRESTIGE_SUM", look.Calculation), Line("PRESTIGE_NOW", look.Owned),
        new Label(look.Description, TextStyle.Body) { TextAlign = Align.Center, Lines = 6 },
    ];

    static Row Line(string label, string value) => new()
    {
        IsVisible = value.Length > 0, Gap = 24, Padding = (32, 16), Ground = Skin.Well,
        Children =
        [
            new Label(Localizer.GetString(label), TextStyle.Small.Bold) { Colour = Skin.Text2 },
            new Label(value, TextStyle.Strong) { Shrink = 1, Lines = 2 },
        ],
    };
}
