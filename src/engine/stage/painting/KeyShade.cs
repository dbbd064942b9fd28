using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using static Engine.Wide;

namespace Engine;

/// <summary>The items as the key light sees them, so that they throw shadows on themselves.</summary>
sealed class KeyShade : IDisposable
{
    readonly Samples samples = new(knowsOwners: false);
    Vector3 key;
    Vector3 right;
    Vector3 up;
    Vector3 from;
    float scale;

    /// <summary>`world` holds the corners of all items, one mesh after the other.</summary>
    public void Cast(ReadOnlySpan<Vertex> world, IReadOnlyList<Subject> items, View view, Mood mood)
    {
        key = mood.KeyDir;
        right = Vector3.Normalize(Vector3.Cross(key, Vector3.UnitY));
        up = Vector3.Cross(right, key);
        Vector3 min = new(9e9f);
        Vector3 max = new(-9e9f);
        foreach (ref readonly var corner in world)
        {
            var p = corner.At;
            if (p.LengthSquared() > 220)
                continue;
            p = new(Vector3.Dot(p, right), Vector3.Dot(p, up), Vector3.Dot(p, key));
            min = Vector3.Min(min, p);
            max = Vector3.Max(max, p);
        }
        var extent = MathF.Max(max.X - min.X, max.Y - min.Y);
        // About as fine as the picture.
        scale = MathF.Min(MathF.Max(80, view.Focal / view.Eye.Length() * .6f), 1400 / extent);
        from = min - new Vector3(.1f, .1f, 1);
        var size = (int)((extent + .2f) * scale) + 2;
        samples.Clear(size, size);
        var at = 0;
        foreach (var item in items)
            foreach (var (mesh, _) in item.Meshes)
            {
                for (var t = 0; t < mesh.Corners.Length; t += 3)
                {
                    var a = InLight(world[at + mesh.Corners[t]].At);
                    var b = InLight(world[at + mesh.Corners[t + 1]].At);
                    var c = InLight(world[at + mesh.Corners[t + 2]].At);
                    if ((b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X) > 0)
                        samples.Triangle(a, b, c, 1);
                }
                at += mesh.Vertices.Length;
            }
    }

    public void Dispose() => samples.Dispose();

    Vector3 InLight(Vector3 p) =>
        new(
            (Vector3.Dot(p, right) - from.X) * scale,
            (Vector3.Dot(p, up) - from.Y) * scale,
            Vector3.Dot(p, key) - from.Z);

    /// <summary>
    /// How much of the key light reaches eight points: nine neighbouring samples each, weighted like a soft brush.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public F Lit(F3 at, F3 normal)
    {
        at += normal * .03f;
        var x = (Dot(at, right) - from.X) * scale;
        var y = (Dot(at, up) - from.Y) * scale;
        var z = Dot(at, key) - (from.Z - .05f);
        var left = Floor(x);
        var top = Floor(y);
        var inside = (x > 1) & (y > 1) & (x < samples.Width - 2) & (y < samples.Height - 2);
        x -= left;
        y -= top;
        Span<int> place = stackalloc int[8];
        Vector256.ConvertToInt32(Pick(inside, (top - 1) * samples.Stride + left - 1, 0).V).CopyTo(place);
        Span<float> near = stackalloc float[72];
        var down = samples.Stride;
        for (var i = 0; i < 8; i++)
        {
            var d = samples.Depth.AsSpan(place[i], down * 2 + 3);
            for (int row = 0, k = i; row < 3; row++, k += 24)
            {
                var r = d.Slice(row * down, 3);
                near[k] = r[0];
                near[k + 8] = r[1];
                near[k + 16] = r[2];
            }
        }
        F Free(Span<float> d) => Pick(new F(Vector256.Create<float>(d)) < z, 1, 0);
        F Row(Span<float> d) => Free(d) * (1 - x) + Free(d[8..]) + Free(d[16..]) * x;
        return Pick(inside, (Row(near) * (1 - y) + Row(near[24..]) + Row(near[48..]) * y) * .25f, 1);
    }
}
