using System.Numerics;
using static Engine.Wide;

namespace Engine;

/// <summary>
/// One solid, described by its distance function: negative inside, positive outside, for eight points at once.
/// `Skin` lays a net of triangles roughly over it; the mesher then pulls every corner exactly onto the surface.
/// </summary>
abstract class Solid
{
    // Position; for tubes the pivot of `turn`.
    public Vector3 At;

    // Also present at -x.
    public bool Mirror;

    // Only present at -x: the right hand of a pair.
    public bool Flipped;

    // Dents, for rock and bark.
    public float Rough;
    public float Grain = 6;

    // Smallest half thickness: decides how fine the mesh must be.
    public float Thin = .1f;

    // Half size of a box around the untransformed shape.
    public Vector3 Reach;
    Quaternion turn = Quaternion.Identity;
    Vector3 right = Vector3.UnitX;
    Vector3 up = Vector3.UnitY;
    Vector3 ahead = Vector3.UnitZ;
    public Quaternion Turn
    {
        get => turn;
        set
        {
            turn = value;
            right = Vector3.Transform(Vector3.UnitX, value);
            up = Vector3.Transform(Vector3.UnitY, value);
            ahead = Vector3.Transform(Vector3.UnitZ, value);
        }
    }

    protected abstract F Local(F3 p);
    protected abstract void Skin(Net net);

    public F Dist(F3 p)
    {
        if (Flipped)
            p = new(-p.X, p.Y, p.Z);
        var d = Placed(p);
        if (Mirror)
            d = Min(d, Placed(new(-p.X, p.Y, p.Z)));
        if (Rough > 0)
            d += Rough * Sin(p.X * Grain + 1.3f) * Sin(p.Y * (Grain * 1.1f) + .4f) * Sin(p.Z * (Grain * .9f) + 2.1f);
        return d;
    }

    F Placed(F3 p)
    {
        p -= At;
        return Local(turn.IsIdentity ? p : new(Dot(p, right), Dot(p, up), Dot(p, ahead)));
    }

    /// <summary>The triangles of this solid where it stands.</summary>
    public Net Cover(float detail)
    {
        var net = new Net { Detail = detail };
        Skin(net);
        var count = net.Points.Count;
        var corners = net.Corners.Count;
        foreach (var list in new[] { net.Points, net.Normals, net.Lean })
        {
            var shift = list == net.Points ? At : default;
            var length = list.Count;
            for (var i = 0; i < length; i++)
            {
                var v = shift + Vector3.Transform(list[i], turn);
                var across = new Vector3(-v.X, v.Y, v.Z);
                list[i] = Flipped ? across : v;
                if (Mirror)
                    list.Add(Flipped ? v : across);
            }
        }
        for (var i = 0; i < corners && Mirror; i += 3)
            net.Corners.AddRange([net.Corners[i] + count, net.Corners[i + 2] + count, net.Corners[i + 1] + count]);
        return net;
    }

    public (Vector3 Min, Vector3 Max) Bounds()
    {
        Vector3 min = new(9e9f);
        Vector3 max = new(-9e9f);
        for (var i = 0; i < 8; i++)
        {
            var corner =
                At + Vector3.Transform(Reach * new Vector3((i & 1) * 2 - 1, (i & 2) - 1, (i & 4) / 2 - 1), turn);
            min = Vector3.Min(min, corner);
            max = Vector3.Max(max, corner);
            if (!Mirror)
                continue;
            corner.X = -corner.X;
            min = Vector3.Min(min, corner);
            max = Vector3.Max(max, corner);
        }
        if (Flipped)
            (min.X, max.X) = (-max.X, -min.X);
        return (min - new Vector3(Rough), max + new Vector3(Rough));
    }

    public Solid Flip()
    {
        var s = (Solid)MemberwiseClone();
        s.Flipped = !s.Flipped;
        return s;
    }

    /// <summary>Distance to a polygon in the plane (negative inside), or to an open line.</summary>
    protected static F Polygon(F x, F y, Vector2[] v, bool closed = true)
    {
        F best = 9e9f;
        F outside = 0;
        for (int i = closed ? 0 : 1, j = closed ? v.Length - 1 : 0; i < v.Length; j = i++)
        {
            var e = v[j] - v[i];
            var wx = x - v[i].X;
            var wy = y - v[i].Y;
            var t = Clamp((wx * e.X + wy * e.Y) * (1 / Math.Max(e.LengthSquared(), 1e-9f)));
            var ox = wx - t * e.X;
            var oy = wy - t * e.Y;
            best = Min(best, ox * ox + oy * oy);
            if (!closed)
                continue;
            var above = ~(y < v[i].Y);
            var below = y < v[j].Y;
            var left = wy * e.X > wx * e.Y;
            outside ^= above & below & left | ~(above | below | left);
        }
        best = Sqrt(best);
        return closed ? Pick(outside, -best, best) : best;
    }

    /// <summary>Rounds the corners of a polygon (Chaikin's corner cutting).</summary>
    protected static Vector2[] Soften(Vector2[] v, int times, bool closed)
    {
        for (; times > 0; times--)
        {
            var next = new List<Vector2>();
            if (!closed)
                next.Add(v[0]);
            for (var i = 0; i < v.Length - (closed ? 0 : 1); i++)
            {
                var a = v[i];
                var b = v[(i + 1) % v.Length];
                next.Add(Vector2.Lerp(a, b, .25f));
                next.Add(Vector2.Lerp(a, b, .75f));
            }
            if (!closed)
                next.Add(v[^1]);
            v = next.ToArray();
        }
        return v;
    }

    /// <summary>Drops the points of a line that hardly change it.</summary>
    protected static List<Vector4> Straighten(IReadOnlyList<Vector4> line, float tolerance)
    {
        var kept = new List<Vector4> { line[0] };
        for (var from = 0; from < line.Count - 1;)
        {
            var to = from + 1;
            for (; to + 1 < line.Count; to++)
            {
                var a = line[from];
                var e = line[to + 1] - a;
                var straight = true;
                for (var i = from + 1; i <= to && straight; i++)
                    straight =
                        (
                            line[i]
                            - a
                            - e * Math.Clamp(Vector4.Dot(line[i] - a, e) / MathF.Max(e.LengthSquared(), 1e-9f), 0, 1)
                        ).Length() < tolerance;
                if (!straight)
                    break;
            }
            kept.Add(line[from = to]);
        }
        return kept;
    }
}
