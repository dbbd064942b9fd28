using System.Numerics;
using static Engine.Wide;

namespace Engine;

/// <summary>
/// A curved, tapering tube through points with radii: limbs, horns, hair locks, tails, blades (with `flat`).
/// </summary>
sealed class Tube : Solid
{
    readonly Vector4[] path;
    readonly Vector3 flatAxis;
    readonly float flat;

    public Tube(Vector4[] points, float flat, Vector3 flatAxis)
    {
        this.flat = flat;
        this.flatAxis = flatAxis;
        At = Centre(points[0]);
        var origin = new Vector4(At, 0);
        var smooth = new List<Vector4>();
        var steps = points.Length > 2 ? 6 : 1;
        for (var i = 0; i + 1 < points.Length; i++)
            for (var s = 0; s < steps; s++)
                smooth.Add(CatmullRom(
                    points[Math.Max(i - 1, 0)], points[i], points[i + 1], points[Math.Min(i + 2, points.Length - 1)],
                    s / (float)steps) - origin);
        smooth.Add(points[^1] - origin);
        var widest = points.Max(p => p.W);
        path = Straighten(smooth, MathF.Min(widest * .01f, .0015f)).ToArray();
        // Tapered ends need finer cells.
        Thin = widest * MathF.Max(flat, .3f) * .65f;
        foreach (var p in path)
            Reach = Vector3.Max(Reach, Vector3.Abs(Centre(p)) + new Vector3(p.W));
    }

    static Vector3 Centre(Vector4 p) => new(p.X, p.Y, p.Z);

    static Vector4 CatmullRom(Vector4 a, Vector4 b, Vector4 c, Vector4 d, float t)
    {
        var r = .5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);
        r.W = float.Lerp(b.W, c.W, t * t * (3 - 2 * t) * .5f + t * .5f);
        return r;
    }

    protected override F Local(F3 p)
    {
        F best = 9e9f;
        for (var i = 1; i < path.Length; i++)
        {
            var a = Centre(path[i - 1]);
            var e = Centre(path[i]) - a;
            var from = p - a;
            var t = Clamp(Dot(from, e) * (1 / Math.Max(e.LengthSquared(), 1e-9f)));
            var off = from - new F3(t * e.X, t * e.Y, t * e.Z);
            var r = path[i - 1].W + t * (path[i].W - path[i - 1].W);
            if (flat == 1)
            {
                best = Min(best, Length(off) - r);
                continue;
            }
            // Flat: a strip with round edges.
            var across = Dot(off, flatAxis);
            var half = r * flat;
            var along = Max(Sqrt(Max(Dot(off, off) - across * across, 0)) - r + half, 0);
            best = Min(best, Length(along, across) - half);
        }
        return best;
    }

    protected override void Skin(Net net)
    {
        var sides = Math.Max(net.Sides(path.Max(p => p.W)), flat < 1 ? 10 : 6);
        var last = path.Length - 1;
        var cap = Math.Max(sides / 5, 1);
        var rings = new List<(Vector3 At, Vector3 Along, float R)>();
        // The path, with half a ball at each end.
        for (var k = -cap; k <= last + cap; k++)
        {
            var i = Math.Clamp(k, 0, last);
            var along = Vector3.Normalize(Centre(path[Math.Min(i + 1, last)]) - Centre(path[Math.Max(i - 1, 0)]));
            var (away, r) = MathF.SinCos((k - i) * MathF.PI / 2 / cap);
            rings.Add((
                Centre(path[i]) + along * (away * path[i].W * MathF.Max(flat, .5f)), along,
                MathF.Max(r, 0) * path[i].W));
        }
        var thin =
            flat < 1 ? flatAxis
            : MathF.Abs(rings[0].Along.Y) < .8f ? Vector3.UnitY
            : Vector3.UnitX;
        var frames = rings
            .Select(r =>
            {
                thin = Vector3.Normalize(
                    (flat < 1 ? flatAxis : thin) - r.Along * Vector3.Dot(flat < 1 ? flatAxis : thin, r.Along)
                    + new Vector3(1e-5f));
                return (r.At, Wide: Vector3.Cross(r.Along, thin) * r.R, Thin: thin * r.R * flat);
            })
            .ToArray();
        net.Wrap(frames.Length, sides, false, (row, a) =>
            frames[row].At + frames[row].Wide * MathF.Cos(a) + frames[row].Thin * MathF.Sin(a));
    }
}
