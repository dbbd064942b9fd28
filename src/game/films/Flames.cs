namespace OSTREL.Films;

/// <summary>A fire in three colours, each lower and brighter than the one behind it.</summary>
static class Flames
{
    const int Tongues = 5;

    static readonly SKColor[] Colours = [new(0xFFD8431F), new(0xFFFF8A26), new(0xFFFFD45E)];

    /// <param name="hearth">What it fills when it is highest.</param>
    /// <param name="height">0 to 1.</param>
    /// <param name="tone">Something in it gives it another colour.</param>
    public static void Paint(Painter painter, SKRect hearth, float time, float height, SKColor tone, float strength)
    {
        for (var layer = 0; layer < Colours.Length; layer++)
        {
            using var fire = Shape(hearth, time + layer, height * (1 - 0.25f * layer));
            painter.Path(fire, Beat.Blend(Colours[layer], tone, strength * (0.8f - 0.2f * layer)));
        }
    }

    /// <summary>Highest in the middle, and every tongue has a rhythm of its own.</summary>
    static SKPath Shape(SKRect hearth, float time, float height)
    {
        using var builder = new SKPathBuilder();
        builder.MoveTo(hearth.Left, hearth.Bottom);
        var step = hearth.Width / Tongues;
        for (var i = 0; i < Tongues; i++)
        {
            var (left, wave) = (hearth.Left + i * step, time * (5 + i % 3) + i * 2.1f);
            var high = hearth.Height * height * (0.74f + 0.26f * MathF.Sin(wave))
                * (1 - 0.55f * MathF.Abs(2 * (i + 0.5f) / Tongues - 1));
            var (tip, belly) = (left + step * (0.5f + 0.25f * MathF.Sin(wave * 0.7f)), hearth.Bottom - 0.55f * high);
            builder.CubicTo(left - 0.2f * step, belly, tip - 0.1f * step, belly, tip, hearth.Bottom - high);
            builder.CubicTo(
                tip + 0.1f * step, belly, left + 1.2f * step, belly, left + step,
                i < Tongues - 1 ? hearth.Bottom - 0.3f * high : hearth.Bottom);
        }
        builder.Close();
        return builder.Detach();
    }
}
