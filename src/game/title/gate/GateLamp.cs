/*
 * Paints one hanging lamp from three values. IsLit starts a tween that moves Flame, and Flame
 * decides whether the glass burns or is cold; Promise fills the cold glass only. Paint works from
 * back to front, so the frame covers the edges of glass and fire.
 */
namespace OSTREL.Title;

/// <summary>One of the six. It burns for an adventurer until that one is home.</summary>
sealed class GateLamp : Node
{
    public const float Wide = 104;

    const float Middle = Wide / 2, Chain = 70, Body = 96;

    static readonly SKRect Glass = SKRect.Create(Middle - 34, Chain + 12, 68, Body - 20);
    static readonly SKColor MetalDark = new(0xFF8A5216);

    /// <summary>
    /// The glow reaches 110 from the middle at 52, thus 58 beyond either side, which the Overhang
    /// of 60 has room for.
    /// </summary>
    public GateLamp() => (Width, Height, Overhang, IsInert) = (Wide, Chain + Body + 20, 60, true);

    public bool IsLit
    {
        get;
        set
        {
            // GatePicture sets all its lamps whenever LitLamps is set. Without this check, those
            // already burning would flare up again.
            if (field == value)
                return;
            field = value;
            Tween(value ? 0.5f : 0.2f, value ? Ease.OutBack : Ease.Linear, part => Flame = value ? part : 1 - part);
        }
    }

    /// <summary>How near somebody is for whom it will burn. It fills from below.</summary>
    public float Promise
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Repaint();
        }
    }

    /// <summary>How high it burns, 0 to 1 and a little more.</summary>
    public float Flame { get; set => Show(ref field, value); }

    protected override bool HasPicture => true;

    protected override void Paint(Painter painter)
    {
        painter.Fill(SKRect.Create(Middle - 3, 0, 6, Chain), 3, MetalDark);
        if (Flame > 0)
            PaintGlow(painter);
        PaintGlass(painter);
        if (Flame > 0)
            PaintFire(painter);
        PaintFrame(painter);
    }

    void PaintGlow(Painter painter)
    {
        // Ease.OutBack can take Flame past 1, so the alpha is clamped before the cast to byte; a
        // Flame of 1.4 would otherwise give 266.
        using var glow = SKShader.CreateRadialGradient(
            new(Middle, Chain + Body / 2), 110,
            [new SKColor(0xFFFFF0B8).WithAlpha((byte)Math.Clamp(190 * Flame, 0, 255)), new SKColor(0x00FFC94F)],
            SKShaderTileMode.Clamp);
        painter.Shaded(SKRect.Create(Middle - 110, Chain + Body / 2 - 110, 220, 220), glow);
    }

    void PaintGlass(Painter painter)
    {
        if (Flame > 0)
        {
            painter.Fade(Glass, 16, new(0xFFFFF6D2), new(0xFFFFB83C));
            return;
        }
        painter.Fade(Glass, 16, new(0xFF5E7F8A), new(0xFF2C4C58));
        if (Promise <= 0)
            return;
        painter.Canvas.Save();
        // The clip starts higher as Promise grows: at 0.25 it begins 19 above the bottom of the
        // glass, which is 76 high. The 999 merely reaches past the bottom, as the fill keeps to
        // Glass.
        painter.Canvas.ClipRect(SKRect.Create(Glass.Left, Glass.Bottom - Glass.Height * Promise, Glass.Width, 999));
        painter.Fade(Glass, 16, new(0xFFE9C46F), new(0xFFC98A2E));
        painter.Canvas.Restore();
    }

    void PaintFire(Painter painter)
    {
        using var fire = SKPath.ParseSvgPathData("M0 -26C14 -8 18 2 12 14C7 23 -7 23 -12 14C-18 2 -6 -4 0 -26Z");
        painter.Canvas.Save();
        painter.Canvas.Translate(Middle, Glass.MidY + 4);
        painter.Canvas.Scale(Flame);
        painter.Path(fire, Skin.Vermilion.High);
        // Scales multiply, so the inner flame is 0.55 of the outer at any Flame. The 12 that
        // follows is shrunk as well and moves it down by 6.6 of the outer flame's units.
        painter.Canvas.Scale(0.55f);
        painter.Canvas.Translate(0, 12);
        painter.Path(fire, new(0xFFFFF3C0));
        painter.Canvas.Restore();
    }

    static void PaintFrame(Painter painter)
    {
        foreach (var x in new[] { Glass.Left, Glass.Right - 6 })
            painter.Fill(SKRect.Create(x, Glass.Top, 6, Glass.Height), 3, MetalDark);
        // The bands start at 62, 72 and 150. The glass spans 82 to 158, so the lower two cover its
        // top and bottom edges.
        foreach (var (y, wide) in new[] { (Chain - 8, 40f), (Chain + 2, 84f), (Chain + Body - 16, 92f) })
        {
            var band = SKRect.Create(Middle - wide / 2, y, wide, 20);
            painter.Fade(band, 9, new(0xFFF7C04A), MetalDark);
            painter.Fill(SKRect.Create(band.Left + 10, y + 3, wide * 0.4f, 4), 2, Skin.White.WithAlpha(120));
        }
    }
}
