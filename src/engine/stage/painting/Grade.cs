using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using static Engine.Wide;

namespace Engine;

/// <summary>
/// Bloom, vignette and colour grade, once per picture instead of once per frame. Light spills over the edge of
/// cut-out figures.
/// </summary>
static class Grade
{
    const int Coarse = 4;

    static readonly F lanes = new(Vector256.Create(0f, 1, 2, 3, 4, 5, 6, 7));

    public static Painting Finish(Planes p, View view, int left, int top, bool grade, bool crop, int threads)
    {
        var width = p.Width;
        var height = p.Height;
        var w = width / Coarse + 2;
        var h = height / Coarse + 2;
        var halo = grade ? Halo(p, w, h) : null;
        var result = crop ? p.Sheet() : new uint[width * height];
        void Rows(int from, int to)
        {
            var hr = new float[p.Stride];
            var hg = new float[p.Stride];
            var hb = new float[p.Stride];
            var packed = new uint[8];
            for (var y = from; y < to; y++)
            {
                if (halo != null)
                    Spread(halo, w, h, y, width, hr, hg, hb);
                for (var x = 0; x < width; x += 8)
                {
                    var at = y * p.Stride + x;
                    var cover = p.Get(p.Cover, at);
                    var any = cover;
                    F3 c = new(p.Get(p.Red, at), p.Get(p.Green, at), p.Get(p.Blue, at));
                    F3 b = (F)0;
                    if (halo != null)
                    {
                        b = new(Load(hr, x), Load(hg, x), Load(hb, x));
                        any += b.X + b.Y + b.Z;
                    }
                    if (!(any > .012f).Any)
                        continue;
                    if (grade)
                        c = Tone(
                            c,
                            b,
                            cover,
                            (lanes + (x + left + .5f)) * (1f / view.Width) - .5f,
                            ((y + top + .5f) / view.Height - .52f) * 1.05f
                        );
                    var pixels = (Byte(c.Z) | Byte(c.Y) << 8 | Byte(c.X) << 16 | Byte(cover) << 24).AsUInt32();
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
        if (threads > 1)
            Parallel.For(0, (height + 31) / 32, new() { MaxDegreeOfParallelism = threads }, i =>
                Rows(i * 32, Math.Min(height, i * 32 + 32))
            );
        else
            Rows(0, height);
        var whole = new Painting(left, top, width, height, result);
        return crop ? Trim(whole) : whole;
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

    /// <summary>
    /// What is brighter than 86 percent, blurred, at a quarter of the size; nothing if nothing is.
    /// </summary>
    static Vector4[]? Halo(Planes p, int w, int h)
    {
        if (p.Bright.Length < w * h)
            (p.Bright, p.Blurred) = (new Vector4[w * h], new Vector4[w * h]);
        var (a, b) = (p.Bright, p.Blurred);
        var any = false;
        Array.Clear(a, 0, w * h);
        for (var y = 0; y < p.Height; y++)
            for (var x = 0; x < p.Width; x += 8)
            {
                var at = y * p.Stride + x;
                var r = p.Get(p.Red, at);
                var g = p.Get(p.Green, at);
                var bl = p.Get(p.Blue, at);
                var top = Max(r, Max(g, bl));
                if (!(top > .87f).Any)
                    continue;
                any = true;
                var t = Smooth(.86f, 1.11f, top) * (1f / (Coarse * Coarse));
                var c = new F3(r, g, bl) * t;
                for (var i = 0; i < 8; i++)
                    if (t[i] > 0 && x + i < p.Width)
                        a[y / Coarse * w + (x + i) / Coarse] += new Vector4(c[i], 0);
            }
        if (!any)
            return null;
        for (var pass = 0; pass < 2; pass++)
        {
            var step = pass == 0 ? 1 : w;
            var end = pass == 0 ? w : h;
            for (var y = 0; y < h; y++)
                for (var x = 0; x < w; x++)
                {
                    var place = pass == 0 ? x : y;
                    var sum = Vector4.Zero;
                    for (var k = Math.Max(-5, -place); k <= Math.Min(5, end - 1 - place); k++)
                        sum += a[y * w + x + k * step] * weights[k + 5];
                    b[y * w + x] = sum;
                }
            (a, b) = (b, a);
        }
        return a;
    }

    static readonly float[] weights = Weights();

    static float[] Weights()
    {
        var w = Enumerable.Range(-5, 11).Select(i => MathF.Exp(-i * i / 8f)).ToArray();
        var sum = w.Sum();
        return w.Select(x => x / sum).ToArray();
    }

    /// <summary>One row of the halo at full width.</summary>
    static void Spread(Vector4[] halo, int w, int h, int y, int width, float[] r, float[] g, float[] b)
    {
        var v = Math.Clamp((y + .5f) / Coarse - .5f, 0, h - 1.001f);
        var row = (int)v * w;
        v -= (int)v;
        Vector4 last = default;
        Vector4 next = default;
        for (var x = 0; x < width; x++)
        {
            // In halves of a fine pixel.
            var place = x * 2 + 1 - Coarse;
            var column = Math.Max(place, 0) / (2 * Coarse);
            if (x == 0 || place > 0 && place % (2 * Coarse) == 1)
            {
                last = Vector4.Lerp(halo[row + column], halo[row + w + column], v) * .55f;
                next = Vector4.Lerp(halo[row + column + 1], halo[row + w + column + 1], v) * .55f;
            }
            var c = Vector4.Lerp(last, next, Math.Max(place, 0) / (2f * Coarse) - column);
            (r[x], g[x], b[x]) = (c.X, c.Y, c.Z);
        }
    }

    /// <summary>Cuts off the empty border.</summary>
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
        var cut = new uint[(x1 - x0) * (y1 - y0)];
        for (var y = y0; y < y1; y++)
            p.Pixels.AsSpan(y * p.Width + x0, x1 - x0).CopyTo(cut.AsSpan((y - y0) * (x1 - x0)));
        return new(p.Left + x0, p.Top + y0, x1 - x0, y1 - y0, cut);
    }
}
