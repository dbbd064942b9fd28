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
    readonly Ring ring = new() { Width = Diameter, Height = Diameter };

    /// <param name="cure">None for what is over sooner than a cure could be chosen.</param>
    public StatusMark(string icon, Action? cure)
    {
        (Name, OnClick) = ("Ailing", cure);
        disc = new()
        {
            Width = Diameter, Height = Diameter + Tail, Ground = Disc,
            Children =
            [
                new Icon(icon, 66) { Left = 11, Top = 11 }, ring,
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

    /// <summary>So much of his time on the floor is left, from 0 to 1.</summary>
    public float Rest { set => ring.Part = MathF.Round(Math.Clamp(value, 0, 1) * Ring.Steps) / Ring.Steps; }

    /// <param name="openness">Of the stage, from 0 for the small one to 1 for the large one.</param>
    public void Fit(float openness)
    {
        var size = float.Lerp(Smallest, 1, openness);
        (Width, Height, disc.Scale) = (Diameter * size, (Diameter + Tail) * size, size);
        // It grows and shrinks around its middle.
        (disc.Left, disc.Top) = ((size - 1) * Diameter / 2, (size - 1) * (Diameter + Tail) / 2);
    }

    /// <summary>It runs out, and each tap takes a good piece of it.</summary>
    sealed class Ring : Node
    {
        public const int Steps = 40;

        const float Thickness = 9;

        public float Part { get; set => Show(ref field, value); }

        protected override bool HasPicture => true;

        protected override void Paint(Painter painter)
        {
            var area = new SKRect(0, 0, Size.Width, Size.Height);
            area.Inflate(-Thickness / 2 - 2, -Thickness / 2 - 2);
            if (Part > 0)
                painter.Curve(area, -90, 360 * Part, Skin.Azure.Mid, Thickness);
        }
    }
}
