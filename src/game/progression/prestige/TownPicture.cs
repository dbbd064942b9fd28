using OSTREL.Films;

namespace OSTREL.InGame;

/// <summary>The town above the dungeon: the hall, the houses around it and the way that leads there.</summary>
public sealed class TownPicture : Node
{
    /// <summary>From the road, and as a banner in a window.</summary>
    static readonly View Road = new(new(0, 6, 10), new(0, 6, 0), 1800, new(720, 971), 1440, 2560),
        Banner = new(new(0, 5, 10), new(0, 5, 0), 1300, new(632, 236), 1264, 430);

    static readonly SKPoint[] Stars =
        [new(0.08f, 0.2f), new(0.2f, 0.46f), new(0.31f, 0.12f), new(0.44f, 0.3f), new(0.62f, 0.16f), new(0.74f, 0.4f),
         new(0.86f, 0.1f), new(0.94f, 0.52f), new(0.13f, 0.7f), new(0.55f, 0.05f)];

    /// <summary>
    /// Each pair of lamps. There are six, as at the gate of the guild. The nearest leave room for those who come home.
    /// </summary>
    static readonly (float Aside, float Away)[] Lamps = [(2.55f, -11.3f), (2.55f, -4.3f), (3.3f, 1.1f)];

    /// <summary>Half the width of the way, and how far it is from its end at the hall to the lower edge.</summary>
    const float HalfWay = 1.9f, Hall = -19.2f, Edge = 3.2f;

    readonly View view;
    readonly Backcloth evening, night;

    public TownPicture(bool isBanner = false)
    {
        IsLayer = true;
        view = isBanner ? Banner : Road;
        (evening, night) = (new("way-home", "B", view), new("way-home", "C", view));
    }

    /// <summary>0 while the sun stands over the roofs, 1 when the lamps are lit.</summary>
    public float Night { get; set => Show(ref field, value); }

    /// <summary>One lamp for everybody who comes home.</summary>
    public int Lit { get; set => Show(ref field, value); } = 6;

    /// <summary>Rounder corners come with a ring of ink, as pictures in windows have them.</summary>
    public float Radius { get; init; }

    protected override bool HasPicture => true;

    /// <summary>Paints the way home before somebody walks it.</summary>
    public static void Prepare(Screen screen)
    {
        foreach (var hour in new[] { "B", "C" })
            _ = new Backcloth("way-home", hour, Road).Prepare(screen);
    }

    /// <summary>
    /// The middle of the way, from 0 at the hall to 1 at the lower edge; and how large one unit is there.
    /// </summary>
    public static (SKPoint At, float Unit) WayAt(float near)
    {
        var (hall, edge) = (Road.Find(0, 0, Hall), Road.Find(0, 0, Edge));
        return (
            new(hall.At.X, hall.At.Y + (edge.At.Y - hall.At.Y) * near), hall.Scale + (edge.Scale - hall.Scale) * near);
    }

    /// <summary>How far aside somebody walks, as a part of the way's half width.</summary>
    public static float Aside(float part, float unit) => part * HalfWay * unit;

    protected override void OnEnter()
    {
        if (Night < 1)
            evening.Hang(this);
        if (Night > 0 || view == Road)
            night.Hang(this);
    }

    protected override void OnLeave()
    {
        evening.TakeDown();
        night.TakeDown();
    }

    protected override void Paint(Painter painter)
    {
        // A lower banner shows less of the sky.
        var scale = Size.Width / view.Width;
        var whole = SKRect.Create(0, Size.Height - view.Height * scale, Size.Width, view.Height * scale);
        painter.Canvas.Save();
        painter.ClipRound(Box, Radius);
        PaintSky(painter, whole);
        evening.Draw(painter, whole);
        night.Draw(painter, whole, Night);
        if (view == Road)
            for (var lamp = 0; lamp < Math.Min(Lit, 2 * Lamps.Length); lamp++)
            {
                var (aside, away) = Lamps[lamp / 2];
                PaintLight(painter, Road.Find(lamp % 2 == 0 ? -aside : aside, 2.46f, away));
            }
        painter.Canvas.Restore();
        if (Radius > 0)
            painter.Ring(Box, Radius, 6, Skin.Ink);
    }

    void PaintSky(Painter painter, SKRect area)
    {
        var (width, ground) = (area.Width, area.Top + view.Centre.Y * area.Height / view.Height);
        painter.Fade(
            area, 0, Towards(0xFF2F6C8C, 0xFF0B1630), Towards(0xFFFFC78A, 0xFF5A5490),
            (ground - area.Top) / area.Height);
        foreach (var star in Stars)
            painter.Oval(
                Around(new(star.X * width, area.Top + star.Y * (ground - area.Top)), width * 0.0035f),
                Skin.White.WithAlpha((byte)(220 * Night)));
        var sun = new SKPoint(width * 0.72f, ground - (ground - area.Top) * (0.55f - 0.55f * Night));
        Glow(painter, sun, width * 0.42f, new SKColor(0xFFFFE9B5).WithAlpha((byte)(170 * (1 - Night))));
        painter.Oval(Around(sun, width * 0.07f), Towards(0xFFFFF3CF, 0xFFF39C6B));
    }

    void PaintLight(Painter painter, (SKPoint At, float Unit) lamp)
    {
        Glow(painter, lamp.At, 1.5f * lamp.Unit, Skin.Brass.WithAlpha((byte)(150 * Night)));
        painter.Oval(Around(lamp.At, 0.19f * lamp.Unit), new SKColor(0xFFFFF1C4).WithAlpha((byte)(255 * Night)));
    }

    static void Glow(Painter painter, SKPoint middle, float radius, SKColor colour)
    {
        using var glow = SKShader.CreateRadialGradient(
            middle, radius, [colour, colour.WithAlpha(0)], SKShaderTileMode.Clamp);
        painter.Shaded(Around(middle, radius), glow);
    }

    SKColor Towards(uint day, uint night)
    {
        var (from, to) = (new SKColor(day), new SKColor(night));
        byte Mix(byte a, byte b) => (byte)(a + (b - a) * Night);
        return new(Mix(from.Red, to.Red), Mix(from.Green, to.Green), Mix(from.Blue, to.Blue));
    }

    static SKRect Around(SKPoint middle, float radius) =>
        new(middle.X - radius, middle.Y - radius, middle.X + radius, middle.Y + radius);
}
