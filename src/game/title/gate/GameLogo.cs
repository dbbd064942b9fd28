/*
 * Paints the pennant from back to front: ropes, cloth, seams, rod, then the two lines of words.
 * Positions are fixed numbers around the middle at 720. Drop runs a tween that calls Hang, which
 * only shifts and turns the node, so the movement needs no other drawing.
 */
namespace OSTREL.Title;

/// <summary>The name of the game on its great pennant.</summary>
public sealed class GameLogo : Node
{
    /// <summary>How much rope is left above the screen, for the pennant swings lower than it hangs.</summary>
    const float Rope = 100;

    /// <summary>
    /// Height is also the way Hang moves the pennant: part 0 shifts it by -830. Ease.OutBack runs a
    /// little past 1, and at 1.1 the shift is +83, which the 100 of Rope still covers.
    /// </summary>
    public GameLogo() => (Top, Left, Width, Height, Overhang, IsInert, IsLayer) = (0, 0, 1440, 830, Rope, true, true);

    protected override bool HasPicture => true;

    /// <summary>It is let down and swings once.</summary>
    public Motion Drop() => Tween(Screen is { IsCalm: true } ? 0 : 0.55f, Ease.OutBack, part => Hang(part));

    /// <summary>Out of sight at 0, in its place at 1.</summary>
    public void Hang(float part) =>
        (Shift, Turn) = (new(0, -Height * (1 - part)), 1.5f * MathF.Sin(part * MathF.PI) * (1 - part));

    protected override void Paint(Painter painter)
    {
        // The ropes end at 190, behind the rod, which starts at 166 and is painted later.
        foreach (var x in new[] { 250, 1190 })
        {
            painter.Fill(new(x - 11, -Rope, x + 11, 190), 0, Skin.Ink);
            painter.Fill(new(x - 5, -Rope, x + 5, 190), 0, Skin.Brass2);
        }
        using (var cloth = Skin.Shape(
            true, new(220, 200), new(1220, 200), new(1220, 800), new(720, 700), new(220, 800)))
        {
            painter.Path(cloth, Skin.Ink, 16);
            painter.FadePath(cloth, Skin.Vermilion.High, new(0xFFE8432B), 0.6f);
        }
        // Each seam rises 98 over 492, almost the slope of the cloth's lower edge, 100 over 500,
        // so they run along it.
        foreach (var (y, wide) in new[] { (748, 16), (716, 6) })
        {
            using var seam = Skin.Shape(false, new(228, y), new(720, y - 98), new(1212, y));
            painter.Path(seam, Skin.Brass, wide);
        }
        PaintRod(painter);
        Write(painter, "GUILD OF", 136, 372, 6, 34, Skin.White, Skin.White);
        Write(painter, "SIX", 290, 622, 16, 46, new(0xFFFFF3C0), new(0xFFF08A12));
    }

    static void PaintRod(Painter painter)
    {
        // Ink grown by 6.5 goes first, then brass shrunk by 6.5, which leaves a rim 13 wide. The
        // radius grows along with it, so the ends stay fully round.
        foreach (var (grow, colour) in new[] { (6.5f, Skin.Ink), (-6.5f, Skin.Brass) })
        {
            painter.Fill(SKRect.Inflate(SKRect.Create(160, 166, 1120, 52), grow, grow), 26 + grow, colour);
            foreach (var x in new[] { 118, 1238 })
                painter.Fill(SKRect.Inflate(SKRect.Create(x, 150, 84, 84), grow, grow), 42 + grow, colour);
        }
        painter.Fill(SKRect.Create(210, 178, 360, 10), 5, Skin.White.WithAlpha(204));
    }

    static void Write(
        Painter painter, string words, float size, float baseline, float spacing, float outline, SKColor top,
        SKColor foot)
    {
        var font = painter.Assets.Fonts.FontFor(new(size, size, Weight.Black), 'A');
        var places = new SKPoint[words.Length];
        var x = 0f;
        for (var i = 0; i < words.Length; i++)
        {
            places[i] = new(x, 0);
            x += font.MeasureText(words[i].ToString()) + spacing;
        }
        using var set = SKTextBlob.CreatePositioned(words, font, places)!;
        // The loop also adds spacing after the last letter; it is taken off before halving, or the
        // words would sit too far left. With x = 548 and spacing 16, the width is 532 and left is
        // 454.
        var left = 720 - (x - spacing) / 2;
        painter.Words(set, left, baseline, Skin.Ink, outline);
        // The colours run from 0.72 of the size above the baseline down to it; Clamp keeps the end
        // colours beyond. For size 290 and baseline 622 that is from about 413 to 622.
        using var tone = SKShader.CreateLinearGradient(
            new(0, baseline - size * 0.72f), new(0, baseline), [top, foot], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, Shader = tone };
        painter.Canvas.DrawText(set, left, baseline, paint);
    }
}
