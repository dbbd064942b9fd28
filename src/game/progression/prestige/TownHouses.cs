namespace OSTREL.InGame;

/// <summary>The town as the party sees it from the way. One house after the other lights its lamps.</summary>
/// <param name="unit">All sizes are written for a picture of 900 units.</param>
/// <param name="night">From 0 to 1.</param>
readonly struct TownHouses(Painter painter, float middle, float ground, float unit, float night)
{
    static readonly SKColor Wine = new(0xFFB9412F), Slate = new(0xFF3F6E7C), Straw = new(0xFFD99A45);

    /// <summary>How far from the way, how high on the hill, how large, and when they light their lamp.</summary>
    static readonly (float Side, float Up, float Size, float Dusk)[] Neighbours =
    [
        (-425, 52, 66, 0.5f), (-362, 78, 78, 0.25f), (-212, 86, 86, 0.7f), (214, 88, 84, 0.4f), (352, 84, 80, 0.8f),
        (424, 56, 70, 0.15f),
    ];

    public void Paint()
    {
        foreach (var (side, up, size, dusk) in Neighbours)
            House(side, up, size * 0.72f, size * 0.5f, size * 0.42f, Slate, dusk, far: 0.45f);

        House(-300, 2, 150, 84, 74, Straw, 0.3f);
        House(300, 2, 160, 78, 66, Slate, 0.45f);
        Awning(300, 160, 78);

        House(-112, 0, 104, 96, 62, Wine, 0.2f);
        House(112, 0, 104, 96, 62, Wine, 0.55f);
        House(0, 0, 168, 134, 104, Wine, dusk: 2);
        Tower();
        Door();
    }

    /// <param name="far">How much of its colour the evening air takes.</param>
    void House(
        float side, float up, float width, float wall, float roof, SKColor tiles, float dusk, float far = 0)
    {
        var eaves = -up - wall;
        Fill(side - width / 2, eaves, width, wall, Air(new(0xFFFBE6BF), far));
        Fill(side + width * 0.26f, eaves, width * 0.24f, wall, Air(new(0xFFE2C08B), far));
        Fill(side - width / 2, eaves, width, 7, Skin.Ink.WithAlpha(70));
        Fill(side + width * 0.2f, eaves - roof * 0.95f, width * 0.13f, roof * 0.6f, Air(new(0xFF8A6A5B), far));
        Roof(side, eaves, width + 26, roof, Air(tiles, far));
        if (dusk > 1)
            return;
        foreach (var place in (float[])[-0.26f, 0.1f])
            Window(side + place * width, eaves + wall * 0.3f, width * 0.17f, wall * 0.36f, night > dusk);
    }

    void Roof(float side, float eaves, float width, float height, SKColor tiles)
    {
        using var whole = Shape((side - width / 2, eaves + 4), (side, eaves - height), (side + width / 2, eaves + 4));
        painter.Path(whole, tiles);
        using var shade = Shape(
            (side, eaves - height), (side + width / 2, eaves + 4), (side + width * 0.16f, eaves + 4));
        painter.Path(shade, Skin.Ink.WithAlpha(45));
    }

    void Window(float x, float y, float width, float height, bool isLit)
    {
        if (isLit)
            Glow(x + width / 2, y + height / 2, width * 2.4f, 130);
        Fill(x - 3, y - 3, width + 6, height + 6, new(0xFF6B4A33), width / 3);
        Fill(x, y, width, height, isLit ? new(0xFFFFD873) : new(0xFF3C6C7C), width / 4);
        Fill(x + width / 2 - 1.5f, y, 3, height, new(0xFF6B4A33));
    }

    void Awning(float side, float width, float wall)
    {
        const int stripes = 6;
        var step = (width + 20) / stripes;
        for (var stripe = 0; stripe < stripes; stripe++)
        {
            var x = side - width / 2 - 10 + stripe * step;
            var colour = Evening(stripe % 2 == 0 ? new(0xFFEE4B32) : Skin.Paper);
            Fill(x, -wall - 2, step, 24, colour);
            Oval(x + step / 2, -wall + 22, step / 2, 9, colour);
        }
    }

    /// <summary>Its bell rings when a party comes home.</summary>
    void Tower()
    {
        Fill(-26, -262, 52, 70, Evening(new(0xFFFBE6BF)));
        Fill(8, -262, 18, 70, Evening(new(0xFFE2C08B)));
        Oval(0, -230, 18, 18, new(0xFF6B4A33));
        Oval(0, -230, 13, 13, night > 0.1f ? new(0xFFFFE9A8) : Skin.White);
        Roof(0, -260, 84, 54, Evening(Wine));
        Fill(-2, -346, 4, 36, Skin.Ink);
        using var flag = Shape((2, -346), (38, -335), (2, -324));
        painter.Path(flag, Skin.Brass);
    }

    /// <summary>It stands open, and the light falls on the way.</summary>
    void Door()
    {
        Glow(0, -40, 130, (byte)(190 * night));
        Fill(-34, -84, 68, 84, new(0xFF6B4A33), 30);
        Fill(-27, -77, 54, 77, new(0xFFFFE3A0), 24);
        Fill(-27, -42, 12, 42, new(0xFF8A5A34));
        Fill(15, -42, 12, 42, new(0xFF8A5A34));
        foreach (var x in (float[])[-66, 46])
            Window(x, -112, 20, 34, night > 0.35f);
        using var light = Shape((-26, 0), (26, 0), (120, 190), (-120, 190));
        painter.FadePath(light, Skin.Brass.WithAlpha((byte)(150 * night)), Skin.Brass.WithAlpha(0));
    }

    void Glow(float x, float y, float radius, byte strength)
    {
        var (centre, reach) = (new SKPoint(middle + x * unit, ground + y * unit), radius * unit);
        using var glow = SKShader.CreateRadialGradient(
            centre, reach, [Skin.Brass.WithAlpha(strength), Skin.Brass.WithAlpha(0)], SKShaderTileMode.Clamp);
        painter.Shaded(new(centre.X - reach, centre.Y - reach, centre.X + reach, centre.Y + reach), glow);
    }

    void Fill(float x, float y, float width, float height, SKColor colour, float radius = 0) => painter.Fill(
        SKRect.Create(middle + x * unit, ground + y * unit, width * unit, height * unit), radius * unit, colour);

    void Oval(float x, float y, float across, float down, SKColor colour) => painter.Oval(
        SKRect.Create(
            middle + (x - across) * unit, ground + (y - down) * unit, 2 * across * unit, 2 * down * unit), colour);

    SKPath Shape(params (float X, float Y)[] points)
    {
        var (left, top, size) = (middle, ground, unit);
        return Skin.Shape(true, [.. points.Select(point => new SKPoint(left + point.X * size, top + point.Y * size))]);
    }

    SKColor Air(SKColor colour, float far) => Mix(Evening(colour), Evening(new(0xFF4F8A84)), far);

    /// <summary>By lamplight everything is darker and bluer.</summary>
    SKColor Evening(SKColor colour) => Mix(colour, new(0xFF1B2A48), 0.32f * night);

    static SKColor Mix(SKColor from, SKColor to, float part)
    {
        byte Between(byte a, byte b) => (byte)(a + (b - a) * part);
        return new(Between(from.Red, to.Red), Between(from.Green, to.Green), Between(from.Blue, to.Blue));
    }
}
