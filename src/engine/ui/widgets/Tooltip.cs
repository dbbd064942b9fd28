namespace Engine;

/// <summary>Explains what was pressed. It goes with the next press, and lets that through.</summary>
public sealed class Tooltip : Column
{
    readonly Label title;

    /// <summary>Title or text may be empty.</summary>
    public Tooltip(string title, string text)
    {
        (MaxWidth, Padding, IsInert) = (900, (38, 32), true);
        Ground = (painter, node) =>
        {
            Skin.Ringed(Skin.Deep, 28, 6)(painter, node);
            painter.Ring(SKRect.Inflate(node.Box, -6, -6), 22, 4, Skin.Brass2);
        };
        this.title = new(title, TextStyle.Small.Bold)
        {
            Colour = Skin.Brass, IsMarkup = true, IsVisible = title.Length > 0,
        };
        Children =
        [
            this.title,
            new Label(text, TextStyle.Small)
            {
                Colour = Skin.White, IsMarkup = true, Lines = 12, IsVisible = text.Length > 0,
            },
        ];
    }

    /// <summary>For a title that changes while it is read.</summary>
    public string Title { set => title.Text = value; }
}
