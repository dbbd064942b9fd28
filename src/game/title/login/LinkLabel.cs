namespace OSTREL.Title;

/// <summary>Words that lead somewhere else.</summary>
sealed class LinkLabel : Overlay
{
    public LinkLabel(string text)
    {
        Padding = (8, 8, 8, 12);
        Ground = (painter, node) =>
            painter.Fill(new(8, node.Size.Height - 10, node.Size.Width - 8, node.Size.Height - 6), 2, Skin.Azure.Low);
        Children = [new Label(text, TextStyle.Body.Bold) { Colour = Skin.Azure.Low }];
    }
}
