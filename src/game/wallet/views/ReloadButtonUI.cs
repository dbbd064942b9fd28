namespace OSTREL.SpendingWallet;

/// <summary>Reads everything anew, but not all the time: a shade runs off while it rests.</summary>
public sealed class ReloadButtonUI : Overlay
{
    readonly Shade shade = new();

    public ReloadButtonUI()
    {
        (Width, Height, SinksIn, Name) = (148, 148, true, "Reload");
        Ground = Skin.Slab(Skin.Petrol, 40, hasGlint: false);
        Children = [new Icon("refresh", 84) { Self = Align.Center, Margin = (0, 0, 0, 10) }, shade];
    }

    public Listenable<Unit> OnButton => this.ToListenable();

    /// <param name="part">What is left of the rest, from 1 to 0.</param>
    public void Show(float part) => shade.Part = MathF.Ceiling(part * 60) / 60;

    sealed class Shade : Node
    {
        public Shade() => IsInert = true;

        public float Part { get; set => Show(ref field, value); }

        protected override bool HasPicture => Part > 0;

        protected override void Paint(Painter painter)
        {
            painter.Canvas.Save();
            painter.ClipRound(SKRect.Inflate(Box with { Bottom = Box.Bottom - 10 }, -8, -8), 32);
            painter.Wedge(SKRect.Inflate(Box, 60, 60), -90, 360 * Part, Skin.Ink.WithAlpha(150));
            painter.Canvas.Restore();
        }
    }
}
