namespace OSTREL.InGame;

/// <summary>The town above the dungeon: a hall, a house, a shop and the way that leads to them.</summary>
public sealed class TownPicture : Node
{
    static readonly SKPoint[] Stars =
        [new(0.08f, 0.2f), new(0.2f, 0.46f), new(0.31f, 0.12f), new(0.44f, 0.3f), new(0.62f, 0.16f), new(0.74f, 0.4f),
         new(0.86f, 0.1f), new(0.94f, 0.52f), new(0.13f, 0.7f), new(0.55f, 0.05f)];

    /// <summary>Which side of the way, how near, and how large. Only a tall picture has room for them.</summary>
    static readonly (float Side, float Near, float Size)[] Trees =
    [
        (2.9f, 0.04f, 1), (-3.3f, 0.07f, 1.2f), (3.9f, 0.09f, 0.9f), (-2.1f, 0.13f, 0.8f), (2, 0.2f, 1),
        (-2.3f, 0.3f, 1.15f),
        (1.95f, 0.46f, 1.2f), (-1.75f, 0.62f, 0.9f),
    ];

    /// <summary>How near each pair of lamps hangs. There are six, as at the gate of the guild.</summary>
    static readonly float[] Lamps = [0.12f, 0.32f, 0.7f];

    public TownPicture() => IsLayer = true;

    /// <summary>0 while the sun stands over the roofs, 1 when the lamps are lit.</summary>
    public float Night { get; set => Show(ref field, value); }

    /// <summary>One lamp for everybody who comes home.</summary>
    public int Lit { get; set => Show(ref field, value); } = 6;

    /// <summary>Rounder corners come with a ring of ink, as pictures in windows have them.</summary>
    public float Radius { get; init; }

    /// <summary>Where the way ends, at the door of the hall.</summary>
    public SKPoint Door => new(Size.Width / 2, Horizon);

    protected override bool HasPicture => true;

    float Horizon => Size.Height * (IsBanner ? 0.78f : 0.52f);

    bool IsBanner => Size.Height < Size.Width;

    float Unit => IsBanner ? Size.Height / 430 : Size.Width / 900;

    protected override void Paint(Painter painter)
    {
        var (width, unit, ground) = (Size.Width, Unit, Horizon);
        painter.Canvas.Save();
        painter.ClipRound(Box, Radius);
        painter.Fade(Box, 0, Towards(0xFF2A6A7D, 0xFF0B1B2E), Towards(0xFFFFC978, 0xFF8A5A86), ground / Size.Height);
        foreach (var star in Stars)
            painter.Oval(Around(star.X * width, star.Y * ground, 4 * unit), Skin.White.WithAlpha((byte)(200 * Night)));
        painter.Oval(
            Around(width / 2, ground - (60 - 260 * Night) * unit, 200 * unit), Towards(0xFFFFE9B5, 0xFFF39C6B));

        Hill(painter, ground - 70 * unit, 60 * unit, 0, Towards(0xFF2F7A6B, 0xFF1B4450));
        Hill(painter, ground - 20 * unit, 40 * unit, 2.2f, Towards(0xFF1F5B55, 0xFF122F3A));
        using (var way = Skin.Shape(
            true, new(width / 2 - 16 * unit, ground - 6 * unit), new(width / 2 + 16 * unit, ground - 6 * unit),
            new(width / 2 + WayAt(1), Size.Height), new(width / 2 - WayAt(1), Size.Height)))
            painter.FadePath(way, Towards(0xFFF4D9A2, 0xFFB78C6E), Towards(0xFFDDBB80, 0xFF57505A));

        foreach (var (side, near, size) in Trees)
            Tree(painter, side, near, size);
        new TownHouses(painter, width / 2, ground, IsBanner ? 0.84f * unit : unit, Night).Paint();
        foreach (var (pair, near) in Lamps.Index())
        {
            Lamp(painter, -1, near, isLit: 2 * pair < Lit);
            Lamp(painter, 1, near, isLit: 2 * pair + 1 < Lit);
        }
        painter.Canvas.Restore();
        if (Radius > 0)
            painter.Ring(Box, Radius, 6, Skin.Ink);
    }

    /// <summary>Half the width of the way, from 0 at the door to 1 at the lower edge.</summary>
    public float WayAt(float part) => (16 + (IsBanner ? 90 : 330) * part) * Unit;

    void Hill(Painter painter, float top, float height, float phase, SKColor colour)
    {
        var points = new SKPoint[34];
        for (var i = 0; i < 32; i++)
            points[i] = new(
                Size.Width * i / 31,
                top - height * MathF.Sin(phase + i * 0.21f) - height * 0.4f * MathF.Sin(i * 0.47f));
        (points[32], points[33]) = (new(Size.Width, Size.Height), new(0, Size.Height));
        using var hill = Skin.Shape(true, points);
        painter.Path(hill, colour);
    }

    (SKPoint Foot, float Scale) At(float side, float near) => (
        new(Size.Width / 2 + side * WayAt(near), Horizon + (Size.Height - Horizon) * near),
        (0.35f + 2.2f * near) * Unit);

    void Tree(Painter painter, float side, float near, float size)
    {
        if (IsBanner)
            return;
        var (foot, scale) = At(side, near);
        scale *= size;
        painter.Oval(
            SKRect.Create(foot.X - 60 * scale, foot.Y - 10 * scale, 120 * scale, 22 * scale), Skin.Ink.WithAlpha(70));
        painter.Fill(SKRect.Create(foot.X - 9 * scale, foot.Y - 60 * scale, 18 * scale, 62 * scale), 6 * scale,
            Towards(0xFF6B4A33, 0xFF33302F));
        painter.Oval(Around(foot.X, foot.Y - 110 * scale, 66 * scale), Towards(0xFF17493F, 0xFF0D262E));
        painter.Oval(Around(foot.X - 6 * scale, foot.Y - 116 * scale, 58 * scale), Towards(0xFF3B8C6E, 0xFF1C4A4A));
        painter.Oval(Around(foot.X - 20 * scale, foot.Y - 132 * scale, 26 * scale), Towards(0xFF5DAE85, 0xFF2A6258));
    }

    void Lamp(Painter painter, float side, float near, bool isLit)
    {
        if (IsBanner)
            return;
        var (foot, scale) = At(side * 1.18f, near);
        var light = new SKPoint(foot.X, foot.Y - 128 * scale);
        painter.Fill(SKRect.Create(foot.X - 5 * scale, light.Y, 10 * scale, 130 * scale), 4 * scale, Skin.Ink);
        if (isLit && Night > 0)
        {
            using var glow = SKShader.CreateRadialGradient(
                light, 120 * scale, [Skin.Brass.WithAlpha((byte)(170 * Night)), Skin.Brass.WithAlpha(0)],
                SKShaderTileMode.Clamp);
            painter.Shaded(Around(light.X, light.Y, 120 * scale), glow);
        }
        painter.Oval(Around(light.X, light.Y, 21 * scale), Skin.Ink);
        painter.Oval(Around(light.X, light.Y, 15 * scale), isLit ? Towards(0xFFFFF3D6, 0xFFFFD873) : Skin.Slate);
    }

    SKColor Towards(uint day, uint night)
    {
        var (from, to) = (new SKColor(day), new SKColor(night));
        byte Mix(byte a, byte b) => (byte)(a + (b - a) * Night);
        return new(Mix(from.Red, to.Red), Mix(from.Green, to.Green), Mix(from.Blue, to.Blue));
    }

    static SKRect Around(float x, float y, float radius) => new(x - radius, y - radius, x + radius, y + radius);
}
