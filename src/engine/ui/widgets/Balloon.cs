namespace Engine;

/// <summary>What somebody says.</summary>
public sealed class Balloon : Row
{
    /// <summary>So far from its left edge the tail ends.</summary>
    public const float Tail = 70;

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
        builder.QuadTo(Tail + 6, foot + 24, Tail, foot + 38);
        builder.QuadTo(100, foot + 26, 112, foot);
        using var tail = builder.Detach();
        painter.Path(tail, Skin.Ink, 6);
        Skin.Ringed(White, 34, 6)(painter, node);
        painter.Path(tail, White);
    };
}
