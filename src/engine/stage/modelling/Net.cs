using System.Numerics;

namespace Engine;

/// <summary>A surface in the making.</summary>
sealed class Net
{
    public float Detail = 1;

    // Lean tilts normals, for a bevelled look on flat faces.
    public readonly List<Vector3> Points = [];
    public readonly List<Vector3> Normals = [];

    public readonly List<Vector3> Lean = [];
    public readonly List<int> Corners = [];

    // All triangles turn the same way round.
    public bool Closed;

    // How far apart normals are measured; rounds hard edges a little.
    public float Soft;

    /// <summary>How many sides a circle needs to look round.</summary>
    public int Sides(float radius) =>
        Math.Clamp((int)(MathF.PI / MathF.Sqrt(.007f / Detail / MathF.Max(radius, .001f))), 6, 56);

    public void Quad(int a, int b, int c, int d) => Corners.AddRange([a, b, c, a, c, d]);

    /// <summary>Rows of circles, joined to their neighbours; `closed` joins the last row to the first.</summary>
    public void Wrap(int rows, int sides, bool closed, Func<int, float, Vector3> at)
    {
        var first = Points.Count;
        Closed = true;
        for (var row = 0; row < rows; row++)
            for (var s = 0; s < sides; s++)
                Points.Add(at(row, s * MathF.Tau / sides));
        for (var row = 0; row < (closed ? rows : rows - 1); row++)
            for (var s = 0; s < sides; s++)
            {
                var a = first + row * sides;
                var b = first + (row + 1) % rows * sides;
                var t = (s + 1) % sides;
                Quad(a + s, a + t, b + t, b + s);
            }
    }

    /// <summary>Cuts a polygon into triangles by clipping its ears. Returns its points counter-clockwise.</summary>
    public static (List<Vector2> Points, List<int> Corners) Fill(Vector2[] outline)
    {
        static float Area(Vector2 a, Vector2 b, Vector2 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
        float area = 0;
        for (var i = 0; i < outline.Length; i++)
            area += Area(Vector2.Zero, outline[i], outline[(i + 1) % outline.Length]);
        var p = (area < 0 ? outline.Reverse() : outline).ToList();
        var left = Enumerable.Range(0, p.Count).ToList();
        var corners = new List<int>();
        while (left.Count > 2)
        {
            var best = -1;
            float fattest = -9;
            for (var i = 0; i < left.Count; i++)
            {
                var ia = left[(i + left.Count - 1) % left.Count];
                var ib = left[i];
                var ic = left[(i + 1) % left.Count];
                var a = p[ia];
                var b = p[ib];
                var c = p[ic];
                var twice = Area(a, b, c);
                var fat = twice / ((b - a).LengthSquared() + (c - b).LengthSquared() + (a - c).LengthSquared());
                if (fat <= fattest || twice <= 0 && best >= 0)
                    continue;
                if (left.Exists(o => o != ia && o != ib && o != ic
                    && Area(a, b, p[o]) >= 0 && Area(b, c, p[o]) >= 0 && Area(c, a, p[o]) >= 0))
                    continue;
                (best, fattest) = (i, fat);
            }
            if (best < 0)
                best = 0;
            corners.AddRange([left[(best + left.Count - 1) % left.Count], left[best], left[(best + 1) % left.Count]]);
            left.RemoveAt(best);
        }
        return (p, corners);
    }
}
