using System.Numerics;
using static Engine.Wide;

namespace Engine;

/// <summary>The light that bright things spill around them, at a quarter of the picture's size.</summary>
sealed class Halo
{
    const int Coarse = 4;

    /// <summary>How far it reaches, in coarse pixels.</summary>
    const int Reach = 5;

    static readonly float[] Weights = MakeWeights();

    readonly Vector4[] light;
    readonly int width, height;

    Halo(Vector4[] light, int width, int height) => (this.light, this.width, this.height) = (light, width, height);

    /// <summary>The halo of a picture. Null where nothing is brighter than 86 percent.</summary>
    public static Halo? Of(Planes planes)
    {
        var (width, height) = (planes.Width / Coarse + 2, planes.Height / Coarse + 2);
        if (planes.Bright.Length < width * height)
            (planes.Bright, planes.Blurred) = (new Vector4[width * height], new Vector4[width * height]);
        if (!FindBright(planes, width, height))
            return null;
        Blur(planes.Bright, planes.Blurred, width, height, step: 1);
        Blur(planes.Blurred, planes.Bright, width, height, step: width);
        return new(planes.Bright, width, height);
    }

    /// <summary>Writes one row of the halo at full width.</summary>
    public void Spread(int y, int length, float[] red, float[] green, float[] blue)
    {
        var below = Math.Clamp((y + .5f) / Coarse - .5f, 0, height - 1.001f);
        var row = (int)below * width;
        below -= (int)below;
        Vector4 last = default, next = default;
        for (var x = 0; x < length; x++)
        {
            // In halves of a fine pixel.
            var place = x * 2 + 1 - Coarse;
            var column = Math.Max(place, 0) / (2 * Coarse);
            if (x == 0 || place > 0 && place % (2 * Coarse) == 1)
            {
                last = Vector4.Lerp(light[row + column], light[row + width + column], below) * .55f;
                next = Vector4.Lerp(light[row + column + 1], light[row + width + column + 1], below) * .55f;
            }
            var colour = Vector4.Lerp(last, next, Math.Max(place, 0) / (2f * Coarse) - column);
            (red[x], green[x], blue[x]) = (colour.X, colour.Y, colour.Z);
        }
    }

    static bool FindBright(Planes planes, int width, int height)
    {
        var (bright, any) = (planes.Bright, false);
        Array.Clear(bright, 0, width * height);
        for (var y = 0; y < planes.Height; y++)
            for (var x = 0; x < planes.Width; x += 8)
            {
                var at = y * planes.Stride + x;
                F3 colour = new(planes.Get(planes.Red, at), planes.Get(planes.Green, at), planes.Get(planes.Blue, at));
                var top = Max(colour.X, Max(colour.Y, colour.Z));
                if (!(top > .87f).Any)
                    continue;
                any = true;
                var share = Smooth(.86f, 1.11f, top) * (1f / (Coarse * Coarse));
                colour = colour * share;
                for (var i = 0; i < 8; i++)
                    if (share[i] > 0 && x + i < planes.Width)
                        bright[y / Coarse * width + (x + i) / Coarse] += new Vector4(colour[i], 0);
            }
        return any;
    }

    /// <param name="step">1 blurs along the rows, a width along the columns.</param>
    static void Blur(Vector4[] from, Vector4[] to, int width, int height, int step)
    {
        var end = step == 1 ? width : height;
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
            {
                var place = step == 1 ? x : y;
                var sum = Vector4.Zero;
                for (var k = Math.Max(-Reach, -place); k <= Math.Min(Reach, end - 1 - place); k++)
                    sum += from[y * width + x + k * step] * Weights[k + Reach];
                to[y * width + x] = sum;
            }
    }

    static float[] MakeWeights()
    {
        var bell = Enumerable.Range(-Reach, 2 * Reach + 1).Select(i => MathF.Exp(-i * i / 8f)).ToArray();
        return [.. bell.Select(weight => weight / bell.Sum())];
    }
}
