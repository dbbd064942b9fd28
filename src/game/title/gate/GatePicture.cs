namespace OSTREL.Title;

/// <summary>The guild's gate at night. Six lamps hang in it: how many burn tells how far things are.</summary>
public sealed class GatePicture : Overlay
{
    /// <summary>Where the round of the arch has its middle, and how wide the way through is.</summary>
    const float MiddleX = 720, MiddleY = 1340, Radius = 400;

    static readonly SKColor Stone = new(0xFF4C7A88), LightStone = new(0xFF5D8C99), Night = new(0xFF123440);

    readonly GateLamp[] lamps;
    readonly Overlay guests = new();

    public GatePicture()
    {
        Ground = Paint;
        lamps = [.. Enumerable.Range(0, 6).Select(LampAt)];
        var ledge = new Node { Ground = PaintLedge, Top = 2200, Left = 0, Right = 0, Bottom = 0, IsLayer = true };
        Children = [.. lamps, new Motes(), guests, ledge];
    }

    public int LitLamps
    {
        get;
        set
        {
            field = value;
            for (var i = 0; i < lamps.Length; i++)
                lamps[i].IsLit = i < value;
        }
    }

    /// <summary>Those who stand before the gate, the hindmost first.</summary>
    public IReadOnlyList<Node> Guests { set => guests.Children = value; }

    /// <summary>They hang from the arch, the outer ones lower.</summary>
    static GateLamp LampAt(int number)
    {
        var aside = (number - 2.5f) * 118;
        var top = MiddleY - MathF.Sqrt(Radius * Radius - aside * aside);
        return new() { Left = MiddleX + aside - GateLamp.Wide / 2, Top = top };
    }

    static void Paint(Painter painter, Node node)
    {
        PaintNight(painter, node.Box);
        using var way = Parse("M320 2240V1340A400 400 0 0 1 1120 1340V2240Z");
        painter.Canvas.Save();
        painter.Canvas.ClipPath(way, antialias: true);
        Glow(painter, node.Box, new(720, 1700), 1000,
            (0, 0xFFFFF3C9), (0.35f, 0xFFFFCB57), (0.7f, 0xFFEE7A32), (1, 0xFF8E2F2A));
        for (var ray = 0; ray < 8; ray++)
        {
            using var beam = Skin.Shape(true, new(720, 1700), new(200 + ray * 130, 900), new(270 + ray * 130, 900));
            painter.Path(beam, new(0x33FFF6D8));
        }
        painter.Canvas.Restore();
        PaintWalls(painter);
        PaintGround(painter);
        PaintFlags(painter, new(0, 1130), new(330, 1010), 0);
        PaintFlags(painter, new(1110, 1010), new(1440, 1130), 2);
    }

    static void PaintNight(Painter painter, SKRect area)
    {
        painter.Fade(area, 0, Skin.Deep, new(0xFF1E5566), 0.45f);
        painter.Fade(area with { Top = area.Height * 0.45f }, 0, new(0xFF1E5566), new(0xFF2F7F86), 0.55f);
        foreach (var (x, y, size) in new[]
        {
            (110, 180, 8), (300, 90, 5), (1270, 240, 8), (1130, 110, 5), (90, 620, 6), (1350, 640, 6), (210, 900, 5),
            (1240, 880, 5), (1380, 420, 5), (60, 400, 5),
        })
            painter.Oval(SKRect.Create(x - size, y - size, 2 * size, 2 * size), new(0xCCFFF3D6));
        using var hills = Parse(
            "M0 1180L150 960 260 1090 420 880 560 1100H880L1010 900 1160 1080 1300 930 1440 1130V2560H0Z");
        painter.Path(hills, new(0xFF174452));
        using var nearHills = Parse("M0 1420L120 1300 260 1400V2560H0ZM1440 1380L1320 1270 1180 1400V2560H1440Z");
        painter.Path(nearHills, Night);
        Glow(painter, area, new(720, 1500), 980, (0, 0x8CFFC94F), (1, 0x00FFC94F));
    }

    static void PaintWalls(Painter painter)
    {
        for (var row = 0; row < 8; row++)
        {
            PaintBlock(painter, 200, MiddleY + row * 112, row % 2 == 0);
            PaintBlock(painter, 1120, MiddleY + row * 112, row % 2 == 1);
        }
        for (var stone = 0; stone < 11; stone++)
        {
            const float degrees = 180 / 11f;
            using var builder = new SKPathBuilder();
            builder.ArcTo(Around(Radius), 180 + stone * degrees, degrees, forceMoveTo: true);
            builder.ArcTo(Around(Radius + 120), 180 + (stone + 1) * degrees, -degrees, forceMoveTo: false);
            builder.Close();
            using var shape = builder.Detach();
            painter.Path(shape, stone == 5 ? Skin.Brass : stone % 2 == 1 ? LightStone : Stone);
            painter.Path(shape, Skin.Ink, 8);
        }

        static SKRect Around(float radius) =>
            new(MiddleX - radius, MiddleY - radius, MiddleX + radius, MiddleY + radius);
    }

    static void PaintBlock(Painter painter, float x, float y, bool isLight)
    {
        var area = SKRect.Create(x, y, 120, 112);
        painter.Fill(SKRect.Inflate(area, 4, 4), 20, Skin.Ink);
        painter.Fill(SKRect.Inflate(area, -4, -4), 12, isLight ? LightStone : Stone);
        painter.Fill(SKRect.Create(x + 16, y + 13, 42, 8), 4, Skin.White.WithAlpha(64));
    }

    static void PaintGround(Painter painter)
    {
        painter.Fill(new(0, 1900, 1440, 2260), 0, new(0xFF2E6577));
        using var path = Skin.Shape(true, new(320, 1900), new(1120, 1900), new(1300, 2260), new(140, 2260));
        painter.Path(path, new(0xFFF2A94E));
        using var light = Skin.Shape(true, new(430, 1900), new(1010, 1900), new(1090, 2260), new(350, 2260));
        painter.Path(light, new(0xFFFFD27A));
        foreach (var (left, right) in new[] { (0, 320), (1120, 1440) })
            painter.Fill(new(left, 1896, right, 1904), 0, Skin.Ink);
        foreach (var y in new[] { 2030, 2160 })
            painter.Fill(new(0, y - 3, 1440, y + 3), 0, Skin.Ink.WithAlpha(64));
    }

    static void PaintLedge(Painter painter, Node node)
    {
        painter.Fill(new(0, 40, 1440, node.Size.Height), 0, Night);
        var ledge = new SKRect(-20, 24, 1460, 116);
        painter.Fill(SKRect.Inflate(ledge, 5, 5), 25, Skin.Ink);
        painter.Fill(SKRect.Inflate(ledge, -5, -5), 15, Stone);
        painter.Fill(SKRect.Create(40, 42, 420, 12), 6, Skin.White.WithAlpha(89));
    }

    static void PaintFlags(Painter painter, SKPoint from, SKPoint to, int first)
    {
        const int count = 5;
        SKColor[] colours = [Skin.Vermilion.Mid, new(0xFFFFF3D6), Skin.Jade.Mid];
        var lowest = new SKPoint((from.X + to.X) / 2, (from.Y + to.Y) / 2 + 120);
        using var builder = new SKPathBuilder();
        builder.MoveTo(from);
        builder.QuadTo(lowest, to);
        using var cord = builder.Detach();
        painter.Path(cord, Skin.Ink, 7);
        var wide = (to.X - from.X) / count * 0.8f;
        for (var flag = 0; flag < count; flag++)
        {
            var part = (flag + 0.5f) / count;
            var (x, y) = (On(from.X, lowest.X, to.X, part), On(from.Y, lowest.Y, to.Y, part));
            using var cloth = Skin.Shape(true, new(x - wide / 2, y), new(x + wide / 2, y), new(x, y + wide * 1.05f));
            painter.Path(cloth, colours[(first + flag) % colours.Length]);
            painter.Path(cloth, Skin.Ink, 6);
        }

        static float On(float a, float b, float c, float part) =>
            (1 - part) * (1 - part) * a + 2 * part * (1 - part) * b + part * part * c;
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
