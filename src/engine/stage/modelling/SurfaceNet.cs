using System.Numerics;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>
/// The surface of melted and carved lumps: a grid of distances, one corner for every cell that the surface crosses.
/// </summary>
sealed class SurfaceNet
{
    readonly Piece piece;
    readonly float cell;
    readonly Vector3 origin;

    // Points of the grid in each direction, and how far apart rows and layers lie in the arrays.
    readonly int nx, ny, nz;
    readonly int up, back;

    readonly float[] field;

    // The corner in each cell, counted from 1.
    readonly int[] vertex;

    // 8 x 4 x 4 cells; only those near the surface are looked into.
    readonly List<(int X, int Y, int Z)> blocks = [];

    // Where edges of cells cross the surface, corner after corner.
    readonly List<Vector3> hits = [];
    readonly List<int> firstHit = [];
    readonly Net net;

    SurfaceNet(Piece piece)
    {
        this.piece = piece;
        var size = piece.Max - piece.Min;
        var extent = MathF.Max(size.X, MathF.Max(size.Y, size.Z));
        var bump = piece.Steps.Skip(1).Min(s => s.Op == '+' ? s.Solid.Thin : 9);
        cell =
            Math.Clamp(MathF.Min(piece.Steps[0].Solid.Thin * .95f, bump * 2.2f), extent / 60, extent / 14)
            / MathF.Sqrt(piece.Detail);
        origin = piece.Min - new Vector3(cell * 1.5f);
        nx = (int)(size.X / cell) + 12 & ~7;
        ny = (int)(size.Y / cell) + 8 & ~3;
        nz = (int)(size.Z / cell) + 8 & ~3;
        (up, back) = (nx, nx * ny);
        field = new float[nx * ny * nz];
        vertex = new int[field.Length];
        net = new() { Soft = cell * .8f };
    }

    public static Net Of(Piece piece)
    {
        var surface = new SurfaceNet(piece);
        surface.MeasureDistances();
        foreach (var (x, y, z) in surface.Cells(first: 0))
            surface.AddCorner(x, y, z);
        surface.firstHit.Add(surface.hits.Count);
        surface.Settle();
        foreach (var (x, y, z) in surface.Cells(first: 1))
            surface.JoinCorners(surface.At(x, y, z));
        return surface.net;
    }

    int At(int x, int y, int z) => (z * ny + y) * nx + x;
    Vector3 Point(int x, int y, int z) => origin + new Vector3(x, y, z) * cell;

    IEnumerable<(int X, int Y, int Z)> Cells(int first)
    {
        foreach (var (bx, by, bz) in blocks)
            for (var z = Math.Max(bz, first); z < Math.Min(bz + 4, nz - 1); z++)
                for (var y = Math.Max(by, first); y < Math.Min(by + 4, ny - 1); y++)
                    for (var x = Math.Max(bx, first); x < Math.Min(bx + 8, nx - 1); x++)
                        yield return (x, y, z);
    }

    void MeasureDistances()
    {
        var lanes = new F(Vector256.Create(0f, 1, 2, 3, 4, 5, 6, 7)) * cell;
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
                            var d = far ? centre : piece.Dist(new(lanes + start.X, start.Y, start.Z));
                            d.V.CopyTo(field, At(bx, y, z));
                        }
                }
    }

    /// <summary>In the middle of all places where the surface crosses the cell's edges.</summary>
    void AddCorner(int x, int y, int z)
    {
        var at = At(x, y, z);
        float Distance(int i) => field[at + (i & 1) + (i >> 1 & 1) * up + (i >> 2) * back];
        static Vector3 Way(int i) => new(i & 1, i >> 1 & 1, i >> 2);

        var inside = 0;
        for (var i = 0; i < 8; i++)
            if (Distance(i) < 0)
                inside |= 1 << i;
        if (inside is 0 or 255)
            return;
        var first = hits.Count;
        var sum = Vector3.Zero;
        for (var i = 0; i < 8; i++)
            for (var axis = 1; axis < 8; axis <<= 1)
            {
                var j = i | axis;
                if (j == i || (inside >> i & 1) == (inside >> j & 1))
                    continue;
                var (a, b) = (Distance(i), Distance(j));
                var hit = Point(x, y, z) + Vector3.Lerp(Way(i), Way(j), a / (a - b)) * cell;
                hits.Add(hit);
                sum += hit;
            }
        firstHit.Add(first);
        net.Points.Add(sum / (hits.Count - first));
        vertex[at] = net.Points.Count;
    }

    /// <summary>Around each edge that the surface crosses lie four cells, and so four corners.</summary>
    void JoinCorners(int at)
    {
        var inside = field[at] < 0;
        if (inside != field[at + 1] < 0)
            Quad(at - back - up, at - back, at, at - up);
        if (inside != field[at + up] < 0)
            Quad(at - back - 1, at - back, at, at - 1);
        if (inside != field[at + back] < 0)
            Quad(at - up - 1, at - up, at, at - 1);
    }

    void Quad(int a, int b, int c, int d)
    {
        if (vertex[a] > 0 && vertex[b] > 0 && vertex[c] > 0 && vertex[d] > 0)
            net.Quad(vertex[a] - 1, vertex[b] - 1, vertex[c] - 1, vertex[d] - 1);
    }

    /// <summary>
    /// Pulls corners onto the surface; where a hard edge runs through a cell, to the place where its faces meet.
    /// </summary>
    void Settle()
    {
        var all = CollectionsMarshal.AsSpan(net.Points);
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
            all[i] = Meet(all[i], edge.Slice(next, count), slopes.AsSpan(next, count));
            next += count;
        }
    }

    /// <summary>The point that lies on all these faces, not too far from the middle.</summary>
    Vector3 Meet(Vector3 middle, Span<Vector3> crossings, Span<Vector3> slopes)
    {
        var point = middle;
        for (var step = 0; step < 12; step++)
        {
            Vector3 pull = default;
            for (var k = 0; k < crossings.Length; k++)
                pull += slopes[k] * Vector3.Dot(slopes[k], crossings[k] - point);
            point += pull * (1.6f / crossings.Length);
        }
        return Vector3.Clamp(point, middle - new Vector3(cell * .6f), middle + new Vector3(cell * .6f));
    }
}
