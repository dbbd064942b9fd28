using OSTREL.Localization;

namespace OSTREL.DEBUG;

/// <summary>A kind of thing, and how many of it the player has.</summary>
public sealed class ItemsDebugCellUI : Row
{
    readonly Func<int> quantity;
    readonly int maximum;
    readonly Label quantityText = new("", TextStyle.Body) { Colour = Skin.Text2 };
    readonly Button getMaxButton = new("Fill up", size: ButtonSize.Small) { Width = 240 };

    /// <param name="name">A label.</param>
    public ItemsDebugCellUI(string icon, string name, int rarity, int maximum, Func<int> quantity)
    {
        (this.quantity, this.maximum) = (quantity, maximum);
        (Gap, Padding, Ground) = (24, (24, 16, 24, 28), Skin.Card);
        Children =
        [
            new ItemPicture(icon, rarity, size: 132),
            new Column
            {
                Grow = 1, Gap = 4,
                Children = [new Label(Localizer.GetString(name), TextStyle.Strong) { Least = 30 }, quantityText],
            },
            getMaxButton,
        ];
        Refresh();
    }

    public Action? OnGetMaxButtonClicked { set => getMaxButton.OnClick = value; }

    public void Refresh()
    {
        quantityText.Text = $"{quantity()}/{maximum}";
        getMaxButton.IsEnabled = quantity() < maximum;
    }
}
