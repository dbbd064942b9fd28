namespace OSTREL.InGame;

/// <summary>
/// Why somebody sits on the floor. Its tail points at the head that it belongs to. A press on it leads to the cure, or
/// shakes him.
/// </summary>
sealed class StatusMark : Overlay
{
    const float Diameter = 88, Tail = 18;

    /// <summary>On the small stage, where heads stand close together.</summary>
    const float Smallest = 0.6f;

    static readonly Ground Disc = (painter, node) =>
    {
        var (middle, foot) = (node.Size.Width / 2, node.Size.Height);
        using var builder = new SKPathBuilder();
        builder.MoveTo(middle - 20, foot - Tail - 8);
        builder.LineTo(middle, foot);
        builder.LineTo(middle + 20, foot - Tail - 8);
        using var tail = builder.Detach();
        painter.Path(tail, Skin.Ink, 6);
        painter.Oval(new(0, 0, node.Size.Width, foot - Tail), Skin.Ink);
        painter.Oval(new(6, 6, node.Size.Width - 6, foot - Tail - 6), Skin.Paper);
        painter.Path(tail, Skin.Paper);
    };

    readonly Overlay disc;

    /// <param name="cure">None for what is over sooner than a cure could be chosen.</param>
    public StatusMark(string icon, Action? cure)
    {
        (Name, OnClick) = ("Ailing", cure);
        disc = new()
        {
            Width = Diameter, Height = Diameter + Tail, Ground = Disc,
            Children =
            [
                new Icon(icon, 66) { Left = 11, Top = 11 },
                new Overlay
                {
                    Right = -18, Top = -10, Width = 48, Height = 48,
                    Ground = Skin.Disc(cure is null ? Skin.Azure : Skin.Jade),
                    Children =
                    [
                        new Icon(cure is null ? "finger" : "plus", cure is null ? 40 : 30)
                        {
                            Self = Align.Center, Margin = (0, 0, 0, 4),
                        },
                    ],
                },
            ],
        };
        Children = [disc];
        Fit(1);
    }

    /// <param name="openness">Of the stage, from 0 for the small one to 1 for the large one.</param>
    public void Fit(float openness)
    {
        var size = float.Lerp(Smallest, 1, openness);
        (Width, Height, disc.Scale) = (Diameter * size, (Diameter + Tail) * size, size);
        // It grows and shrinks around its middle.
        (disc.Left, disc.Top) = ((size - 1) * Diameter / 2, (size - 1) * (Diameter + Tail) / 2);
    }
}
