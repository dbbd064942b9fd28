namespace Engine;

/// <summary>Explains what was pressed. It goes with the next press, and lets that through.</summary>
public sealed class Tooltip : Column
{
    /// <summary>Title or text may be empty.</summary>
    public Tooltip(string title, string text)
    {
        (MaxWidth, Padding, IsInert) = (900, (38, 32), true);
        Ground = (painter, node) =>
        {
            Skin.Ringed(Skin.Deep, 28, 6)(painter, node);
            painter.Ring(SKRect.Inflate(node.Box, -6, -6), 22, 4, Skin.Brass2);
        };
        Children =
        [
            new Label(title, TextStyle.Small.Bold)
            {
                Colour = Skin.Brass, IsMarkup = true, IsVisible = title.Length > 0,
            },
            new Label(text, TextStyle.Small)
            {
                Colour = Skin.White, IsMarkup = true, Lines = 12, IsVisible = text.Length > 0,
            },
        ];
    }
}
