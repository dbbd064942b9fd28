using System.Numerics;
using static Engine.Wide;

namespace Engine;

/// <summary>
/// A flat outline in the x/y plane with a thickness, optionally bowed: capes, wings, shields, axe blades, leaves.
/// </summary>
sealed class Plate : Solid
{
    readonly Vector2[] outline;
    readonly float thick;
    readonly float round;
    readonly Vector2 bow;

    public Plate(Vector2[] points, float thick, float round, Vector2 bow, int soften)
    {
        this.thick = thick;
        this.round = MathF.Min(round, thick * .95f);
        this.bow = bow;
        outline = Soften(points, soften, true);
        var x = outline.Max(p => MathF.Abs(p.X));
        var y = outline.Max(p => MathF.Abs(p.Y));
        Reach = new(x, y, thick + MathF.Abs(bow.X) * x * x + MathF.Abs(bow.Y) * y * y);
        Thin = thick;
    }

    protected override F Local(F3 p)
    {
        var z = p.Z - p.X * p.X * bow.X - p.Y * p.Y * bow.Y;
        var x = Polygon(p.X, p.Y, outline) + round;
        var y = Abs(z) - (thick - round);
        var d = Min(Max(x, y), 0) + Length(Max(x, 0), Max(y, 0)) - round;
        return bow == default ? d : d * .8f;
    }

    protected override void Skin(Net net)
    {
        var (flat, corners) = Face();
        var edges = Rim(corners);
        var (inner, lean) = DrawIn(flat, edges);
        var count = flat.Count;
        foreach (var side in new[] { 1f, -1f })
            foreach (var p in inner)
                net.Points.Add(Bent(p, thick * side));
        for (var t = 0; t < corners.Count; t += 3)
            net.Corners.AddRange([
                corners[t],
                corners[t + 1],
                corners[t + 2],
                corners[t] + count,
                corners[t + 1] + count,
                corners[t + 2] + count,
            ]);
        for (var i = 0; i < count * 2; i++)
            net.Lean.Add(new(lean[i % count], 0));
        var rim = new Dictionary<int, int>();
        foreach (var a in edges.Keys)
        {
            rim[a] = net.Points.Count;
            net.Points.Add(Bent(flat[a], thick - round));
            net.Points.Add(Bent(flat[a], round - thick));
            net.Lean.AddRange([default, default]);
        }
        foreach (var (a, b) in edges)
            if (rim.TryGetValue(b, out var rb))
            {
                var ra = rim[a];
                net.Quad(a, b, rb, ra);
                net.Quad(ra, rb, rb + 1, ra + 1);
                net.Quad(ra + 1, rb + 1, b + count, a + count);
            }
    }

    Vector3 Bent(Vector2 p, float z) => new(p, z + p.X * p.X * bow.X + p.Y * p.Y * bow.Y);

    /// <summary>The outline cut into triangles; bowed plates get more of them.</summary>
    (List<Vector2> Points, List<int> Corners) Face()
    {
        var (flat, corners) = Net.Fill(outline);
        var longest = MathF.Sqrt(.02f / MathF.Max(MathF.Abs(bow.X), MathF.Abs(bow.Y)));
        var isFine = bow == default;
        for (var split = 0; split < 3 && !isFine; split++)
            (corners, isFine) = Halve(flat, corners, longest);
        return (flat, corners);
    }

    /// <summary>Four triangles out of each. Fine enough when no edge was longer than that.</summary>
    static (List<int> Corners, bool IsFine) Halve(List<Vector2> flat, List<int> corners, float longest)
    {
        var middles = new Dictionary<(int, int), int>();
        var finer = new List<int>();
        var isFine = true;
        for (var t = 0; t < corners.Count; t += 3)
        {
            var a = corners[t];
            var b = corners[t + 1];
            var c = corners[t + 2];
            var ab = Middle(a, b);
            var bc = Middle(b, c);
            var ca = Middle(c, a);
            finer.AddRange([a, ab, ca, b, bc, ab, c, ca, bc, ab, bc, ca]);
        }
        return (finer, isFine);

        int Middle(int a, int b)
        {
            if (middles.TryGetValue((Math.Min(a, b), Math.Max(a, b)), out var m))
                return m;
            flat.Add((flat[a] + flat[b]) / 2);
            isFine &= Vector2.Distance(flat[a], flat[b]) <= longest;
            return middles[(Math.Min(a, b), Math.Max(a, b))] = flat.Count - 1;
        }
    }

    /// <summary>Edges that belong to one triangle only.</summary>
    static Dictionary<int, int> Rim(List<int> corners)
    {
        var edges = new Dictionary<int, int>();
        var twins = new HashSet<(int, int)>();
        for (var t = 0; t < corners.Count; t += 3)
            for (var c = 0; c < 3; c++)
                twins.Add((corners[t + c], corners[t + (c + 1) % 3]));
        foreach (var (a, b) in twins)
            if (!twins.Contains((b, a)))
                edges[a] = b;
        return edges;
    }

    /// <summary>Draws the rim in by the rounding, less where the shape is narrow.</summary>
    (Vector2[] Points, Vector2[] Lean) DrawIn(List<Vector2> flat, Dictionary<int, int> edges)
    {
        var inner = flat.ToArray();
        var lean = new Vector2[flat.Count];
        foreach (var (a, b) in edges)
        {
            var next = edges.TryGetValue(b, out var c) ? c : a;
            var e1 = Vector2.Normalize(flat[b] - flat[a]);
            var e2 = Vector2.Normalize(flat[next] - flat[b]);
            Vector2 inwards = new(-(e1.Y + e2.Y), e1.X + e2.X);
            inwards = inwards.LengthSquared() < 1e-4f ? -e1 : Vector2.Normalize(inwards);
            lean[b] = inwards * -.3f;
            for (var by = round; by > round * .1f; by *= .6f)
            {
                var to = flat[b] + inwards * by;
                if (Polygon(to.X, to.Y, outline)[0] < -by * .55f)
                {
                    inner[b] = to;
                    break;
                }
            }
        }
        return (inner, lean);
    }
}
