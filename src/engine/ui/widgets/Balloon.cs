namespace Engine;

/// <summary>What somebody says.</summary>
public sealed class Balloon : Row
{
    public Balloon(string text, SKColor? colour = null)
    {
        (Padding, Ground) = ((34, 22, 34, 22), Paper);
        Children = [new Label(text, TextStyle.Small.Bold) { Colour = colour, MaxWidth = 600, Lines = 4 }];
    }

    static readonly SKColor White = new(0xFFFFFDF6);

    static readonly Ground Paper = (painter, node) =>
    {
        using var builder = new SKPathBuilder();
        var foot = node.Size.Height - 6;
        builder.MoveTo(72, foot);
        builder.QuadTo(76, foot + 24, 70, foot + 38);
        builder.QuadTo(100, foot + 26, 112, foot);
        using var tail = builder.Detach();
        painter.Path(tail, Skin.Ink, 6);
        Skin.Ringed(White, 34, 6)(painter, node);
        painter.Path(tail, White);
    };
}
