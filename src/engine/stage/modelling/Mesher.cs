using System.Numerics;
using System.Runtime.InteropServices;
using static Engine.Wide;

namespace Engine;

/// <summary>Turns pieces into meshes and bakes ambient occlusion into them.</summary>
static class Mesher
{
    /// <summary>All meshes of a file, by joint. Runs on one core; load several files side by side.</summary>
    public static Dictionary<string, List<Mesh>> Build(PartFile part, bool ground = false)
    {
        var bones = new Dictionary<string, List<Mesh>>();
        var occluders = part.Pieces.Concat(part.Ghosts).ToArray();
        foreach (var piece in part.Pieces)
        {
            if (!bones.TryGetValue(piece.Bone, out var list))
                bones[piece.Bone] = list = [];
            list.Add(Finish(piece, occluders, ground));
        }
        return bones;
    }

    static Mesh Finish(Piece piece, Piece[] occluders, bool ground)
    {
        var net = piece.Steps.Count == 1 ? piece.Steps[0].Solid.Cover(piece.Detail) : SurfaceNet.Of(piece);
        var vertices = Vertices(piece, net, [.. occluders.Where(o => Gap(o, piece) < Reach)], ground);
        var corners = Corners(net, vertices);
        // Without the points that nobody needs any more.
        var place = new int[vertices.Length];
        var kept = new List<Vertex>();
        foreach (var c in corners)
            if (place[c] == 0)
            {
                kept.Add(vertices[c] with { Open = MathF.Max(vertices[c].Open, 0) });
                place[c] = kept.Count;
            }
        return new(
            kept.ToArray(), corners.Select(c => (ushort)(place[c] - 1)).ToArray(), (byte)piece.Colour, piece.Face);
    }

    static Vertex[] Vertices(Piece piece, Net net, Piece[] near, bool ground)
    {
        var points = CollectionsMarshal.AsSpan(net.Points);
        var vertices = new Vertex[points.Length];
        var pulls = piece.Steps.Count == 1 ? 2 : 0;
        var fine = net.Soft > 0 ? net.Soft : Math.Clamp(piece.Steps[0].Solid.Thin * .1f, .0015f, .01f);
        var tall = MathF.Max(piece.Max.Y - piece.Min.Y, .01f);
        Span<Vector3> p = stackalloc Vector3[8];
        Span<Vector3> n = stackalloc Vector3[8];
        for (var i = 0; i < points.Length; i += 8)
        {
            var some = points[i..Math.Min(i + 8, points.Length)];
            var at = F3.Read(some);
            F3 normal;
            if (net.Normals.Count == 0)
            {
                for (var pull = 0; pull < pulls; pull++)
                {
                    var (d, slope) = piece.Touch(at, fine);
                    at -= slope * Max(Min(d, .05f), -.05f);
                }
                normal = piece.Touch(at, fine).Normal;
            }
            else
                normal = F3.Read(CollectionsMarshal.AsSpan(net.Normals).Slice(i, some.Length));
            if (net.Lean.Count > 0)
                normal = Normalize(normal + F3.Read(CollectionsMarshal.AsSpan(net.Lean).Slice(i, some.Length)));
            var open = Open(at, normal, near, piece.Bone, ground);
            at.Write(p);
            normal.Write(n);
            for (var k = 0; k < some.Length; k++)
                vertices[i + k] = new(p[k], open[k], Upright(n[k]), Math.Clamp((p[k].Y - piece.Min.Y) / tall, 0, 1));
        }
        return vertices;

        // Where a surface folds onto itself it has no direction, and the light would find no number.
        static Vector3 Upright(Vector3 normal) => normal.LengthSquared() > .5f ? normal : Vector3.UnitY;
    }

    /// <summary>Turns every triangle the way its normals point, and drops empty and hidden ones.</summary>
    static List<ushort> Corners(Net net, Vertex[] vertices)
    {
        float Turned(int a, int b, int c) =>
            Vector3.Dot(
                Vector3.Cross(vertices[b].At - vertices[a].At, vertices[c].At - vertices[a].At),
                vertices[a].Normal + vertices[b].Normal + vertices[c].Normal);
        float all = 0;
        for (var t = 0; t < net.Corners.Count && net.Closed; t += 3)
            all += Turned(net.Corners[t], net.Corners[t + 1], net.Corners[t + 2]);
        var corners = new List<ushort>(net.Corners.Count);
        for (var t = 0; t < net.Corners.Count; t += 3)
        {
            var a = net.Corners[t];
            var b = net.Corners[t + 1];
            var c = net.Corners[t + 2];
            var face = Vector3.Cross(vertices[b].At - vertices[a].At, vertices[c].At - vertices[a].At);
            if (face.LengthSquared() < 1e-13f || vertices[a].Open < 0 && vertices[b].Open < 0 && vertices[c].Open < 0)
                continue;
            if ((net.Closed ? all : Turned(a, b, c)) < 0)
                (b, c) = (c, b);
            corners.AddRange([(ushort)a, (ushort)b, (ushort)c]);
        }
        return corners;
    }

    const float Reach = .34f;

    /// <summary>
    /// How much sky the points see: looks along the normal for other pieces in the way. Below zero for points deep
    /// inside of one.
    /// </summary>
    static F Open(F3 at, F3 normal, Piece[] near, string bone, bool ground)
    {
        F open = 1;
        F buried = 0;
        for (var s = 1; s <= 4; s++)
        {
            var h = Reach * s * s / 16;
            var q = at + normal * h;
            var d = ground ? Min(Max(q.Y, 0) + .02f, h) : h;
            foreach (var o in near)
            {
                var away = Length(new F3(
                    Max(Max(o.Min.X - q.X, q.X - o.Max.X), 0),
                    Max(Max(o.Min.Y - q.Y, q.Y - o.Max.Y), 0),
                    Max(Max(o.Min.Z - q.Z, q.Z - o.Max.Z), 0)));
                if (!(away < d).Any)
                    continue;
                var there = o.Dist(q);
                d = Min(d, there);
                if (s == 1 && o.Bone == bone && o.Steps[0].Solid.Thin > .04f)
                    buried |= there < -.045f - 2 * o.Steps[0].Solid.Rough;
            }
            open -= Clamp((h - d) * (1 / h)) * (.42f - .07f * s);
        }
        return Pick(buried, -1, Clamp(open));
    }

    static float Gap(Piece a, Piece b) =>
        (Vector3.Max(a.Min - b.Max, Vector3.Zero) + Vector3.Max(b.Min - a.Max, Vector3.Zero)).Length();
}
