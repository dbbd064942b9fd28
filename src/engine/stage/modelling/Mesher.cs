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
        var plain = piece.Steps.Count == 1;
        var net = plain ? piece.Steps[0].Solid.Cover(piece.Detail) : SurfaceNet(piece);
        var points = CollectionsMarshal.AsSpan(net.Points);
        var vertices = new Vertex[points.Length];
        var settle = net.Normals.Count == 0;
        var fine = net.Soft > 0 ? net.Soft : Math.Clamp(piece.Steps[0].Solid.Thin * .1f, .0015f, .01f);
        var tall = MathF.Max(piece.Max.Y - piece.Min.Y, .01f);
        var near = occluders.Where(o => Gap(o, piece) < Reach).ToArray();
        Span<Vector3> p = stackalloc Vector3[8];

        Span<Vector3> n = stackalloc Vector3[8];
        for (var i = 0; i < points.Length; i += 8)
        {
            var some = points[i..Math.Min(i + 8, points.Length)];
            var at = F3.Read(some);
            F3 normal;
            if (settle)
            {
                for (var pull = 0; pull < (plain ? 2 : 0); pull++)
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

        // Where a surface folds onto itself it has no direction, and the light would find no number.
        static Vector3 Upright(Vector3 normal) => normal.LengthSquared() > .5f ? normal : Vector3.UnitY;

        float Turned(int a, int b, int c) =>
            Vector3.Dot(
                Vector3.Cross(vertices[b].At - vertices[a].At, vertices[c].At - vertices[a].At),
                vertices[a].Normal + vertices[b].Normal + vertices[c].Normal
            );
        float all = 0;
        for (var t = 0; t < net.Corners.Count && net.Closed; t += 3)
            all += Turned(net.Corners[t], net.Corners[t + 1], net.Corners[t + 2]);
        var corners = new List<ushort>(net.Corners.Count);
        // Turn every triangle the way its normals point, drop empty and hidden ones.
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
            corners.Add((ushort)a);
            corners.Add((ushort)b);
            corners.Add((ushort)c);
        }
        // And the points that nobody needs any more.
        var place = new int[vertices.Length];
        var kept = new List<Vertex>();
        foreach (var c in corners)
            if (place[c] == 0)
            {
                kept.Add(vertices[c] with { Open = MathF.Max(vertices[c].Open, 0) });
                place[c] = kept.Count;
            }
        return new(
            kept.ToArray(),
            corners.Select(c => (ushort)(place[c] - 1)).ToArray(),
            (byte)piece.Colour,
            piece.Face
        );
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
            F d = ground ? Min(Max(q.Y, 0) + .02f, h) : h;
            foreach (var o in near)
            {
                F away = Length(
                    new F3(
                        Max(Max(o.Min.X - q.X, q.X - o.Max.X), 0),
                        Max(Max(o.Min.Y - q.Y, q.Y - o.Max.Y), 0),
                        Max(Max(o.Min.Z - q.Z, q.Z - o.Max.Z), 0)
                    )
                );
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

    /// <summary>
    /// For melted and carved lumps: a grid of distances, one corner for every cell that the surface crosses.
    /// </summary>
    static Net SurfaceNet(Piece piece)
    {
        Vector3 size = piece.Max - piece.Min;
        var extent = MathF.Max(size.X, MathF.Max(size.Y, size.Z));
        var bump = piece.Steps.Skip(1).Min(s => s.Op == '+' ? s.Solid.Thin : 9);
        var cell =
            Math.Clamp(MathF.Min(piece.Steps[0].Solid.Thin * .95f, bump * 2.2f), extent / 60, extent / 14)
            / MathF.Sqrt(piece.Detail);
        var origin = piece.Min - new Vector3(cell * 1.5f);
        var nx = (int)(size.X / cell) + 12 & ~7;
        var ny = (int)(size.Y / cell) + 8 & ~3;
        var nz = (int)(size.Z / cell) + 8 & ~3;
        var field = new float[nx * ny * nz];
        var vertex = new int[field.Length];
        int At(int x, int y, int z) => (z * ny + y) * nx + x;
        Vector3 Point(int x, int y, int z) => origin + new Vector3(x, y, z) * cell;

        var lanes = new F(System.Runtime.Intrinsics.Vector256.Create(0f, 1, 2, 3, 4, 5, 6, 7)) * cell;
        // 8 x 4 x 4 cells; only those near the surface are looked into.
        var blocks = new List<(int X, int Y, int Z)>();
        for (var bz = 0; bz < nz; bz += 4)
        for (var by = 0; by < ny; by += 4)
        for (var bx = 0; bx < nx; bx += 8)
        {
            var centre = piece.Dist(Point(bx, by, bz) + new Vector3(3.5f, 1.5f, 1.5f) * cell)[0];
            var far = MathF.Abs(centre) > cell * 8;
            if (!far)
                blocks.Add((bx, by, bz));
            for (var z = bz; z < bz + 4; z++)
            for (var y = by; y < by + 4; y++)
            {
                var start = Point(bx, y, z);
                F d = far ? centre : piece.Dist(new(lanes + start.X, start.Y, start.Z));
                System.Runtime.Intrinsics.Vector256.CopyTo(d.V, field, At(bx, y, z));
            }
        }
        var net = new Net { Soft = cell * .8f };
        var hits = new List<Vector3>();
        var firstHit = new List<int>();
        foreach (var (bx, by, bz) in blocks)
            for (var z = bz; z < Math.Min(bz + 4, nz - 1); z++)
            for (var y = by; y < Math.Min(by + 4, ny - 1); y++)
            for (var x = bx; x < Math.Min(bx + 8, nx - 1); x++)
            {
                var at = At(x, y, z);
                var up = nx;
                var back = nx * ny;
                var inside = 0;
                for (var i = 0; i < 8; i++)
                    if (field[at + (i & 1) + (i >> 1 & 1) * up + (i >> 2) * back] < 0)
                        inside |= 1 << i;
                if (inside is 0 or 255)
                    continue;
                var first = hits.Count;
                var sum = Vector3.Zero;
                for (var i = 0; i < 8; i++)
                for (var axis = 1; axis < 8; axis <<= 1)
                {
                    var j = i | axis;
                    if (j == i || (inside >> i & 1) == (inside >> j & 1))
                        continue;
                    var a = field[at + (i & 1) + (i >> 1 & 1) * up + (i >> 2) * back];
                    var b = field[at + (j & 1) + (j >> 1 & 1) * up + (j >> 2) * back];
                    var hit =
                        Point(x, y, z)
                        + Vector3.Lerp(new(i & 1, i >> 1 & 1, i >> 2), new(j & 1, j >> 1 & 1, j >> 2), a / (a - b))
                            * cell;
                    hits.Add(hit);
                    sum += hit;
                }
                firstHit.Add(first);
                net.Points.Add(sum / (hits.Count - first));
                vertex[at] = net.Points.Count;
            }
        firstHit.Add(hits.Count);
        Settle(piece, net.Points, hits, firstHit, cell);

        foreach (var (bx, by, bz) in blocks)
            for (var z = Math.Max(bz, 1); z < Math.Min(bz + 4, nz - 1); z++)
            for (var y = Math.Max(by, 1); y < Math.Min(by + 4, ny - 1); y++)
            for (var x = Math.Max(bx, 1); x < Math.Min(bx + 8, nx - 1); x++)
            {
                var at = At(x, y, z);
                var left = at - 1;
                var down = at - nx;
                var front = at - nx * ny;
                var inside = field[at] < 0;
                void Quad(int a, int b, int c, int d)
                {
                    if (vertex[a] > 0 && vertex[b] > 0 && vertex[c] > 0 && vertex[d] > 0)
                        net.Quad(vertex[a] - 1, vertex[b] - 1, vertex[c] - 1, vertex[d] - 1);
                }
                if (inside != field[at + 1] < 0)
                    Quad(front - nx, front, at, down);
                if (inside != field[at + nx] < 0)
                    Quad(front - 1, front, at, left);
                if (inside != field[at + nx * ny] < 0)
                    Quad(down - 1, down, at, left);
            }
        return net;
    }

    /// <summary>
    /// Pulls corners onto the surface; where a hard edge runs through a cell, to the place where its faces meet.
    /// </summary>
    static void Settle(Piece piece, List<Vector3> points, List<Vector3> hits, List<int> firstHit, float cell)
    {
        var all = CollectionsMarshal.AsSpan(points);
        var hard = new List<int>();
        var edgeHits = new List<Vector3>();
        for (var i = 0; i < all.Length; i += 8)
        {
            var some = all[i..Math.Min(i + 8, all.Length)];
            var at = F3.Read(some);
            var (off, slope) = piece.Touch(at, cell * .1f);
            for (var k = 0; k < some.Length; k++)
                if (MathF.Abs(off[k]) > cell * .07f)
                {
                    hard.Add(i + k);
                    edgeHits.AddRange(hits[firstHit[i + k]..firstHit[i + k + 1]]);
                }
                else
                    some[k] -= slope[k] * off[k];
        }
        var edge = CollectionsMarshal.AsSpan(edgeHits);
        var slopes = new Vector3[edge.Length];
        for (var i = 0; i < edge.Length; i += 8)
            piece.Touch(F3.Read(edge[i..]), cell * .06f).Normal.Write(slopes.AsSpan(i));
        var next = 0;
        foreach (var i in hard)
        {
            var count = firstHit[i + 1] - firstHit[i];
            Vector3 middle = all[i];
            Vector3 point = middle;
            for (var step = 0; step < 12; step++)
            {
                Vector3 pull = default;
                for (var k = next; k < next + count; k++)
                    pull += slopes[k] * Vector3.Dot(slopes[k], edge[k] - point);
                point += pull * (1.6f / count);
            }
            all[i] = Vector3.Clamp(point, middle - new Vector3(cell * .6f), middle + new Vector3(cell * .6f));
            next += count;
        }
    }
}
