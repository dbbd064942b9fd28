namespace OSTREL.InGame;

/// <summary>
/// Why somebody sits on the floor. Its tail points at the head that it belongs to. A press on it leads to the cure, or
/// shakes him.
/// </summary>
sealed class StatusMark : Overlay
{
    public const string SignName = "Ailing";

    const float Diameter = 104, Tail = 18;

    /// <summary>Its scale on the small stage and on the large one. It fits between two heads.</summary>
    const float Smallest = 0.66f, Largest = 0.86f;

    static Ground Disc(SKColor colour) => (painter, node) =>
    {
        var (middle, foot) = (node.Size.Width / 2, node.Size.Height);
        using var builder = new SKPathBuilder();
        builder.MoveTo(middle - 20, foot - Tail - 8);
        builder.LineTo(middle, foot);
        builder.LineTo(middle + 20, foot - Tail - 8);
        using var tail = builder.Detach();
        painter.Path(tail, Skin.Ink, 6);
        painter.Oval(new(0, 0, node.Size.Width, foot - Tail), Skin.Ink);
        painter.Oval(new(6, 6, node.Size.Width - 6, foot - Tail - 6), colour);
        painter.Path(tail, colour);
    };

    readonly Overlay disc;
    readonly Overlay? badge;
    readonly Ring ring = new() { Width = Diameter, Height = Diameter };

    /// <param name="cure">None for what is over sooner than a cure could be chosen.</param>
    public StatusMark(string icon, Action? cure)
    {
        // Without a cure the press goes through to the fight, which looks for the sleeper next to it.
        (Name, OnClick, IsInert) = (SignName, cure, cure is null);
        disc = new() { Width = Diameter, Height = Diameter + Tail };
        if (cure is null)
        {
            disc.Ground = Disc(Skin.Azure.Low);
            disc.Children = [ring, new Icon("finger", 64) { Left = 20, Top = 18 }];
        }
        else
        {
            disc.Ground = Disc(Skin.Paper);
            badge = new()
            {
                Right = -14, Top = -10, Width = 48, Height = 48, Ground = Skin.Disc(Skin.Jade),
                Children = [new Icon("plus", 30) { Self = Align.Center, Margin = (0, 0, 0, 4) }],
            };
            disc.Children = [new Icon(icon, 78) { Left = 13, Top = 13 }, badge];
        }
        Children = [disc];
        Resize(1);
    }

    /// <summary>
    /// Shows how long he is still out, counted in taps: a ring that ran down steadily would hide what a tap does.
    /// </summary>
    public void ShowRest(float seconds)
    {
        var taps = (int)MathF.Ceiling(seconds / (float)InGameBattleRunner.Shake.TotalSeconds);
        ring.Pieces = Math.Max(ring.Pieces, taps);
        ring.Full = ring.Pieces - taps;
    }

    /// <summary>Its middle on the canvas, where a finger aims.</summary>
    public SKPoint Middle => new(Left + Width / 2, Top + Width / 2);

    /// <summary>A tap has been felt.</summary>
    public void Swell() => Tween(0.3f, Ease.Linear, part => Scale = 1 + 0.5f * Ease.Arch(part));

    /// <param name="openness">Of the stage, from 0 for the small one to 1 for the large one.</param>
    public void Fit(float openness)
    {
        Resize(float.Lerp(Smallest, Largest, openness));
        badge?.IsVisible = openness > 0; // on the small stage it would lie on a neighbour, too small to be read
    }

    void Resize(float size)
    {
        (Width, Height, disc.Scale) = (Diameter * size, disc.Height * size, size);
        // It grows and shrinks around its middle.
        (disc.Left, disc.Top) = ((size - 1) * Diameter / 2, (size - 1) * disc.Height / 2);
    }

    /// <summary>
    /// Each tap fills one piece of it, and when it is full, he wakes. It begins where the finger does not hide it.
    /// </summary>
    sealed class Ring : Node
    {
        /// <summary>The round ends of the pieces take most of the gap.</summary>
        const float Thickness = 16, Gap = 36;

        public int Pieces { get; set => Show(ref field, value); }
        public int Full { get; set => Show(ref field, value); }

        protected override bool HasPicture => true;

        protected override void Paint(Painter painter)
        {
            var area = new SKRect(0, 0, Size.Width, Size.Height);
            area.Inflate(-Thickness / 2 - 4, -Thickness / 2 - 4);
            var piece = 360f / Math.Max(Pieces, 1);
            if (Pieces > 0)
                painter.Curve(area, 0, 360, Skin.Ink, Thickness + 4);
            for (var number = 0; number < Pieces; number++)
                painter.Curve(
                    area, number * piece + Gap / 2, piece - Gap, number < Full ? Skin.Brass : Skin.Line, Thickness);
        }
    }
}
