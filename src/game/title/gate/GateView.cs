using OSTREL.Films;

namespace OSTREL.Title;

/// <summary>
/// The gate without anybody: the night, the light that comes out, and the stones as soon as they are painted.
/// </summary>
sealed class GateView : Overlay
{
    /// <summary>Where the round of the arch has its middle, and how wide the way through is.</summary>
    public const float MiddleX = 720, MiddleY = 1340, Radius = 400;

    /// <summary>Sees the arch where the lamps hang.</summary>
    static readonly View View = new(new(0, 3.6f, 13.13f), new(0, 3.6f, 0), 2888, new(720, 1105), 1440, 2560);

    readonly Backcloth stones = new("gate", "", View);

    public GateView() => (IsInert, IsLayer) = (true, true);

    public bool IsPainted => stones.IsReady;

    protected override bool HasPicture => true;

    protected override void OnEnter() => stones.Hang(this);

    protected override void OnLeave() => stones.TakeDown();

    protected override void Paint(Painter painter)
    {
        PaintNight(painter, Box);
        using var way = Parse("M320 2240V1340A400 400 0 0 1 1120 1340V2240Z");
        painter.Canvas.SaveLayer();
        painter.Canvas.ClipPath(way, antialias: true);
        Glow(painter, Box, new(720, 1700), 1000,
            (0, 0xFFFFF3C9), (0.35f, 0xFFFFCB57), (0.7f, 0xFFEE7A32), (1, 0xFF8E2F2A));
        for (var ray = 0; ray < 8; ray++)
        {
            using var beam = Skin.Shape(true, new(720, 1700), new(200 + ray * 130, 900), new(270 + ray * 130, 900));
            painter.Path(beam, new(0x33FFF6D8));
        }
        // The ground hides the foot of the way, but comes later than the light.
        painter.Vanish(1700, 2100);
        painter.Canvas.Restore();
        stones.Draw(painter, Box);
        // Where the way ends, there is only light.
        Glow(painter, Box, new(720, 1640), 430, (0, 0xFFFFF0BE), (0.35f, 0xB0FFE08C), (1, 0x00FFCB57));
    }

    static void PaintNight(Painter painter, SKRect area)
    {
        painter.Fade(area with { Bottom = 1300 }, 0, new(0xFF0B1F33), new(0xFF2C6F86));
        painter.Fade(area with { Top = 1300 }, 0, new(0xFF2C6F86), Skin.Deep, 0.5f);
        foreach (var (x, y, size) in new[]
        {
            (110, 180, 7), (300, 90, 4), (1270, 240, 7), (1130, 110, 4), (90, 620, 5), (1350, 640, 5), (210, 900, 4),
            (1240, 880, 4), (1380, 420, 4), (60, 400, 4), (170, 480, 3), (1300, 530, 3), (40, 820, 3), (1400, 820, 3),
        })
        {
            painter.Oval(SKRect.Create(x - 3 * size, y - 3 * size, 6 * size, 6 * size), new(0x20FFF3D6));
            painter.Oval(SKRect.Create(x - size, y - size, 2 * size, 2 * size), new(0xE6FFF3D6));
        }
        using var hills = Parse(
            "M0 1010C130 900 250 930 380 1040S600 1100 720 1060 1000 890 1160 960 1360 1010 1440 940V1500H0Z");
        painter.Path(hills, new(0xFF225A70));
        using var nearHills = Parse("M0 1120C120 1060 240 1080 400 1180H1040C1180 1070 1330 1050 1440 1100V1500H0Z");
        painter.Path(nearHills, new(0xFF1A4658));
        Glow(painter, area, new(720, 1500), 980, (0, 0x8CFFC94F), (1, 0x00FFC94F));
    }

    static void Glow(Painter painter, SKRect area, SKPoint middle, float radius, params (float At, uint Colour)[] tones)
    {
        using var shader = SKShader.CreateRadialGradient(
            middle, radius, [.. tones.Select(tone => new SKColor(tone.Colour))], [.. tones.Select(tone => tone.At)],
            SKShaderTileMode.Clamp);
        painter.Shaded(area, shader);
    }

    static SKPath Parse(string outline) => SKPath.ParseSvgPathData(outline);
}
