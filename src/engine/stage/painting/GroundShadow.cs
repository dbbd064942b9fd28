using System.Numerics;

namespace Engine;

/// <summary>What items throw on the floor, and the dark spot under their feet.</summary>
static class GroundShadow
{
    const int Soft = 3;

    /// <summary>Soft, and 1/`scale` as large as the view. `samples` and `places` are memory to work in.</summary>
    public static Painting Paint(
        Samples samples, Slate<Vector3> places, View view, Mood mood, IReadOnlyList<Subject> items, int scale,
        Vector3 foot, float girth)
    {
        var flat = Flatten(places, view, mood, items, scale);
        var middle = view.Project(foot);
        var wide = girth * view.Focal * middle.Z / scale;
        var deep = wide * -view.Ahead.Y;
        middle /= scale;
        Vector3 min = new(middle.X - wide, middle.Y - deep, 0);
        Vector3 max = new(middle.X + wide, middle.Y + deep, 0);
        foreach (var p in flat)
        {
            min = Vector3.Min(min, p);
            max = Vector3.Max(max, p);
        }
        var left = (int)min.X - Soft;
        var top = (int)min.Y - Soft;
        var width = (int)max.X + Soft + 1 - left;
        var height = (int)max.Y + Soft + 1 - top;
        samples.Clear(width, height);
        Fill(samples, items, flat, new(left, top, 0));
        var shadow = Soften(samples);

        var strength = .62f * (1 - Animation.Ease((foot.Length() - mood.Spot.X) / (mood.Spot.Y - mood.Spot.X)));
        var tone = Vector3.SquareRoot(mood.Fog) * 255;
        var result = new uint[width * height];
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
            {
                var dx = (x + left + .5f - middle.X) / wide;
                var dy = (y + top + .5f - middle.Y) / deep;
                var spot = .6f * Animation.Ease((1 - MathF.Sqrt(dx * dx + dy * dy)) / .75f);
                var dark = 1 - (1 - strength * shadow[y * samples.Stride + x]) * (1 - spot);
                result[y * width + x] =
                    (uint)(tone.Z * dark)
                    | (uint)(tone.Y * dark) << 8
                    | (uint)(tone.X * dark) << 16
                    | (uint)(dark * 255) << 24;
            }
        return new(left, top, width, height, result);
    }

    /// <summary>Every corner where the key light throws it on the floor, as the view sees it.</summary>
    static Span<Vector3> Flatten(
        Slate<Vector3> places, View view, Mood mood, IReadOnlyList<Subject> items, int scale)
    {
        var count = items.Sum(item => item.Meshes.Sum(part => part.Item1.Vertices.Length));
        places.Reserve(count);
        var flat = places.AsSpan(0, count);
        var at = 0;
        var down = mood.KeyDir / mood.KeyDir.Y;
        foreach (var item in items)
            foreach (var (mesh, matrix) in item.Meshes)
                foreach (var v in mesh.Vertices)
                {
                    var p = Vector3.Transform(v.At, matrix);
                    p = view.Project(p - down * MathF.Max(p.Y, 0)) / scale;
                    flat[at++] = p with { Z = 1 };
                }
        return flat;
    }

    static void Fill(Samples samples, IReadOnlyList<Subject> items, ReadOnlySpan<Vector3> flat, Vector3 origin)
    {
        var start = 0;
        foreach (var item in items)
            foreach (var (mesh, _) in item.Meshes)
            {
                for (var t = 0; t < mesh.Corners.Length; t += 3)
                {
                    var a = flat[start + mesh.Corners[t]] - origin;
                    var b = flat[start + mesh.Corners[t + 1]] - origin;
                    var c = flat[start + mesh.Corners[t + 2]] - origin;
                    if ((b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X) < -1e-4f)
                        samples.Triangle(a, b, c, 1);
                }
                start += mesh.Vertices.Length;
            }
    }

    /// <summary>Two passes of a small blur, along and across.</summary>
    static float[] Soften(Samples samples)
    {
        var size = samples.Stride * samples.Height;
        var along = new float[size];
        Blur(samples.Depth.AsSpan(0, size), along, step: 1);
        var both = (float[])along.Clone();
        Blur(along, both, samples.Stride);
        return both;
    }

    static void Blur(ReadOnlySpan<float> from, float[] to, int step)
    {
        for (var i = step * 2; i < to.Length - step * 2; i++)
            to[i] =
                (from[i - step * 2] + from[i + step * 2] + 2 * (from[i - step] + from[i + step]) + 3 * from[i]) / 9;
    }
}
