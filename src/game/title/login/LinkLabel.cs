/*
 * Underlines its text: the padding keeps 12 free below the words, and the line fills the stretch
 * from 10 to 6 above the bottom edge.
 */
namespace OSTREL.Title;

/// <summary>Words that lead somewhere else.</summary>
sealed class LinkLabel : Overlay
{
    public LinkLabel(string text) : this(text, TextStyle.Body.Bold, Skin.Azure.Low) { }

    public LinkLabel(string text, TextStyle style, SKColor colour)
    {
        Padding = (8, 8, 8, 12);
        Ground = (painter, node) =>
            painter.Fill(new(8, node.Size.Height - 10, node.Size.Width - 8, node.Size.Height - 6), 2, colour);
        Children = [new Label(text, style) { Colour = colour, Lines = 2 }];
    }
}
