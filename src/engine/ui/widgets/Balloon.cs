namespace Engine;

/// <summary>What somebody says.</summary>
public sealed class Balloon : Row
{
    /// <summary>So far from its left edge, and so far below it, the tail usually ends.</summary>
    public const float Tail = 70, Drop = 32;

    /// <summary>Where the tail begins it is so wide, and there is no room for it at the round corners.</summary>
    const float Root = 40, Corner = 34;

    const float Longest = 200;

    public Balloon(string text, SKColor? colour = null)
    {
        (Padding, Ground, Overhang) = ((34, 22, 34, 22), Paper, Longest);
        Children = [new Label(text, TextStyle.Small.Bold) { Colour = colour, MaxWidth = 600, Lines = 4 }];
    }

    /// <summary>Where the tail ends, from the lower left corner.</summary>
    public SKPoint Tip { get; set => Show(ref field, value with { Y = Math.Min(value.Y, Longest) }); } =
        new(Tail, Drop);

    static readonly SKColor White = new(0xFFFFFDF6);

    static readonly Ground Paper = (painter, node) =>
    {
        using var builder = new SKPathBuilder();
        var (foot, tip) = (node.Size.Height - 6, ((Balloon)node).Tip);
        var (root, length) = (Math.Max(Corner, Math.Min(tip.X + 2, node.Size.Width - Corner - Root)), tip.Y + 6);
        builder.MoveTo(root, foot);
        builder.QuadTo(root + 4, foot + 0.6f * length, tip.X, foot + length);
        builder.QuadTo(root + 28, foot + 0.7f * length, root + Root, foot);
        using var tail = builder.Detach();
        painter.Path(tail, Skin.Ink, 6);
        Skin.Ringed(White, 34, 6)(painter, node);
        painter.Path(tail, White);
    };
}
