namespace Engine;

/// <summary>Six lamps on a ring; the light moves on every 0.1 s.</summary>
public sealed class LoadingMark : Node
{
    static readonly SKColor[] Lights =
        [new(0xFF4D7482), new(0xFF4D7482), new(0xFF7B6A5A), new(0xFFC97A3A), new(0xFFF0A23A), new(0xFFFFC94F)];
    static readonly float[] Radii = [11, 11, 11, 13, 15, 17];

    public LoadingMark(float size = 140, int lit = 1) => (Width, Height, Lit) = (size, size, lit);

    public int Lit { get; set => Show(ref field, value); }

    protected override bool IsAlwaysLive => true;
    protected internal override bool HasPicture => true;

    protected override void OnEnter()
    {
        var (screen, first) = (Screen!, Lit);
        Tween(float.PositiveInfinity, Ease.Linear, _ => Lit = (first + (int)(screen.Time * 10)) % 6);
    }

    protected override void Paint(Painter painter)
    {
        painter.Canvas.Save();
        painter.Canvas.Translate(Size.Width / 2, Size.Height / 2);
        painter.Canvas.Scale(Size.Width / 140);
        for (var lamp = 0; lamp < 6; lamp++)
        {
            var behind = (lamp - Lit + 6) % 6;
            var (y, x) = MathF.SinCos(lamp * MathF.PI / 3 - MathF.PI / 2);
            painter.Fill(
                SKRect.Inflate(SKRect.Create(46 * x, 46 * y, 0, 0), Radii[behind] + 3, Radii[behind] + 3),
                Radii[behind] + 3, Skin.Ink);
            painter.Fill(
                SKRect.Inflate(SKRect.Create(46 * x, 46 * y, 0, 0), Radii[behind] - 3, Radii[behind] - 3),
                Radii[behind] - 3, Lights[behind]);
        }
        painter.Canvas.Restore();
    }
}
