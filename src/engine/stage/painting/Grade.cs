using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using static Engine.Wide;

namespace Engine;

/// <summary>
/// Bloom, vignette and colour grade, once per picture instead of once per frame. Light spills over the edge of
/// cut-out figures.
/// </summary>
sealed class Grade(Planes planes, View view, int left, int top, bool isGraded)
{
    /// <summary>Less than this cannot be seen.</summary>
    const float Nothing = .012f;

    static readonly F Lanes = new(Vector256.Create(0f, 1, 2, 3, 4, 5, 6, 7));

    readonly Halo? halo = isGraded ? Halo.Of(planes) : null;

    /// <param name="left">Where in the view the planes lie.</param>
    /// <param name="crop">Cuts the empty border off.</param>
    public static Painting Finish(Planes planes, View view, int left, int top, bool grade, bool crop, int threads)
    {
        var (width, height) = (planes.Width, planes.Height);
        var result = crop ? planes.Sheet() : new uint[width * height];
        var work = new Grade(planes, view, left, top, grade);
        if (threads > 1)
            Parallel.For(0, (height + 31) / 32, new() { MaxDegreeOfParallelism = threads }, i =>
                work.Rows(i * 32, Math.Min(height, i * 32 + 32), result));
        else
            work.Rows(0, height, result);
        var whole = new Painting(left, top, width, height, result);
        return crop ? Trim(whole) : whole;
    }

    void Rows(int from, int to, uint[] result)
    {
        var width = planes.Width;
        var spill = (Red: new float[planes.Stride], Green: new float[planes.Stride], Blue: new float[planes.Stride]);
        var packed = new uint[8];
        for (var y = from; y < to; y++)
        {
            halo?.Spread(y, width, spill.Red, spill.Green, spill.Blue);
            for (var x = 0; x < width; x += 8)
            {
                var at = y * planes.Stride + x;
                var cover = planes.Get(planes.Cover, at);
                var light = halo is null
                    ? (F)0
                    : new F3(Load(spill.Red, x), Load(spill.Green, x), Load(spill.Blue, x));
                if (!(cover + light.X + light.Y + light.Z > Nothing).Any)
                    continue;
                F3 colour = new(planes.Get(planes.Red, at), planes.Get(planes.Green, at), planes.Get(planes.Blue, at));
                if (isGraded)
                    colour = Tone(
                        colour, light, cover, (Lanes + (x + left + .5f)) * (1f / view.Width) - .5f,
                        ((y + top + .5f) / view.Height - .52f) * 1.05f);
                var pixels =
                    (Byte(colour.Z) | Byte(colour.Y) << 8 | Byte(colour.X) << 16 | Byte(cover) << 24).AsUInt32();
                if (x + 8 <= width)
                    pixels.CopyTo(result, y * width + x);
                else
                {
                    pixels.CopyTo(packed);
                    packed.AsSpan(0, width - x).CopyTo(result.AsSpan(y * width + x));
                }
            }
        }
    }

    static F Load(float[] row, int x) => new(Vector256.LoadUnsafe(ref row[x]));

    static Vector256<int> Byte(F v) => Vector256.ConvertToInt32((Min(Max(v, 0), 1) * 255 + .5f).V);

    /// <summary>
    /// Adds the halo `b`, darkens the corners (x and y from the middle), and gives more colour and contrast.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    static F3 Tone(F3 c, F3 b, F cover, F x, float y)
    {
        c = c * (1 / Max(cover, 1e-4f));
        // Screen.
        c = (F3)(F)1 - ((F3)(F)1 - c * 1.05f) * ((F3)(F)1 - b);
        c = c * (1 - .55f * Smooth(.28f, .85f, Sqrt(x * x + y * y)));
        c = Mix((F3)(c.X * .3f + c.Y * .59f + c.Z * .11f), c, 1.12f);
        c = new(Clamp(c.X), Clamp(c.Y), Clamp(c.Z));
        return Mix(c, c * c * ((F3)(F)3 - c * 2), .25f) * cover + b * (1 - cover);
    }

    /// <summary>Cuts off the empty border, and moves what is left to the beginning.</summary>
    static Painting Trim(Painting p)
    {
        var x0 = p.Width;
        var x1 = 0;
        var y0 = p.Height;
        var y1 = 0;
        for (var y = 0; y < p.Height; y++)
        {
            var row = p.Pixels.AsSpan(y * p.Width, p.Width);
            var first = row.IndexOfAnyExcept(0u);
            if (first < 0)
                continue;
            x0 = Math.Min(x0, first);
            x1 = Math.Max(x1, row.LastIndexOfAnyExcept(0u) + 1);
            y0 = Math.Min(y0, y);
            y1 = y + 1;
        }
        if (x1 <= x0)
            return new(p.Left, p.Top, 1, 1, [0]);
        for (var y = y0; y < y1; y++)
            p.Pixels.AsSpan(y * p.Width + x0, x1 - x0).CopyTo(p.Pixels.AsSpan((y - y0) * (x1 - x0)));
        return new(p.Left + x0, p.Top + y0, x1 - x0, y1 - y0, p.Pixels);
    }
}
