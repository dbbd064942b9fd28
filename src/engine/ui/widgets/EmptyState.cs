namespace Engine;

/// <summary>Stands where nothing is yet: what is missing, and how to get it.</summary>
public sealed class EmptyState : Column
{
    /// <param name="icons">What will stand on the shelf one day; blanks between them.</param>
    public EmptyState(string icons, string missing, string advice)
    {
        (Padding, Ground, Align, Gap) = ((40, 40, 40, 48), Skin.Card, Align.Center, 4);
        Children =
        [
            new Row
            {
                Gap = 34, Padding = (46, 0, 46, 22), Margin = (0, 0, 0, 18), Ground = Skin.Shelf,
                Children = [.. icons.Split(' ').Select(icon => new Icon(icon, 140) { Opacity = 0.5f })],
            },
            new Label(missing, TextStyle.Strong),
            new Label(advice, TextStyle.Small) { Colour = Skin.Text2, Lines = 2, TextAlign = Align.Center },
        ];
    }

    /// <summary>Cloth over the shelf: whoever has nothing to sell still has a stall.</summary>
    public Enamel Awning
    {
        init => Insert(0, new Overlay
        {
            Height = 132, Self = Align.Stretch, Margin = (-40, -40, -40, 28), Ground = Skin.Awning(value),
        });
    }
}
