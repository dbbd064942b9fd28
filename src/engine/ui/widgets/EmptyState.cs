namespace Engine;

/// <summary>Nothing here yet: what is missing, and how to get it.</summary>
public sealed class EmptyState : Column
{
    public EmptyState(string icon, string missing, string advice)
    {
        (Padding, Ground, Align, Gap) = ((40, 40, 40, 48), Skin.Card, Align.Center, 4);
        Children =
        [
            new Icon(icon, 150) { Opacity = 0.45f, Margin = (0, 0, 0, 4) },
            new Label(missing, TextStyle.Strong),
            new Label(advice, TextStyle.Small) { Colour = Skin.Text2, Lines = 2 },
        ];
    }
}
