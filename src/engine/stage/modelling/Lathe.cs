using System.Numerics;
using static Engine.Wide;

namespace Engine;

/// <summary>
/// A profile turned around the y axis: hats, skirts, pots, bells. Points are (radius, y).
/// Without `thick` the profile is solid, with it only the wall remains.
/// </summary>
sealed class Lathe : Solid
{
    readonly Vector2[] profile;
    readonly float thick;
    readonly float round;
    readonly float oval;

    public Lathe(Vector2[] points, float thick, float round, float oval, int soften)
    {
        this.thick = thick;
        this.round = round;
        this.oval = oval;
        profile = thick > 0
            ? Straighten(Soften(points, soften, false).Select(p => new Vector4(p, 0, 0)).ToArray(), .002f)
                .Select(p => new Vector2(p.X, p.Y)).ToArray()
            : [new(-.001f, points[0].Y), .. points, new(-.001f, points[^1].Y)];
        var r = profile.Max(p => p.X) + thick + round;
        var y = profile.Max(p => MathF.Abs(p.Y)) + thick + round;
        Reach = new(r, y, r * oval);
        Thin = thick > 0 ? thick : MathF.Min(r, (profile.Max(p => p.Y) - profile.Min(p => p.Y)) / 2 + round);
    }

    protected override F Local(F3 p)
    {
        var q = Length(p.X, p.Z * (1 / oval));
        return (thick > 0 ? Polygon(q, p.Y, profile, false) - thick : Polygon(q, p.Y, profile) - round)
            * MathF.Min(1, oval);
    }

    protected override void Skin(Net net)
    {
        var rows = thick > 0 ? Wall() : Body();
        net.Wrap(rows.Count, net.Sides(profile.Max(p => p.X) + Rough * 4), thick > 0, (row, a) =>
            new(
                MathF.Max(rows[row].X, 0) * MathF.Cos(a), rows[row].Y,
                MathF.Max(rows[row].X, 0) * MathF.Sin(a) * oval));
    }

    /// <summary>Up on one side, down on the other.</summary>
    List<Vector2> Wall()
    {
        var rows = new List<Vector2>();
        var last = profile.Length - 1;
        Vector2 Normal(int i) =>
            Vector2.Normalize(Out(Math.Max(i - 1, 0)) + Out(Math.Min(i, last - 1)) + new Vector2(1e-6f, 0));
        for (var i = 0; i <= last; i++)
            rows.Add(profile[i] + Normal(i) * thick);
        rows.Add(profile[last] + Vector2.Normalize(profile[last] - profile[last - 1]) * thick);
        for (var i = last; i >= 0; i--)
            rows.Add(profile[i] - Normal(i) * thick);
        rows.Add(profile[0] + Vector2.Normalize(profile[0] - profile[1]) * thick);
        return rows;
    }

    /// <summary>Two rows at a corner, one along a curve.</summary>
    List<Vector2> Body()
    {
        var last = profile.Length - 1;
        var side = profile[^1].Y > profile[0].Y ? round : -round;
        var rows = new List<Vector2> { new Vector2(0, profile[0].Y) + Out(0) * side };
        for (var i = 1; i < last; i++)
            if (Vector2.Dot(Out(i - 1), Out(i)) < .85f)
            {
                rows.Add(profile[i] + Out(i - 1) * side);
                rows.Add(profile[i] + Out(i) * side);
            }
            else
                rows.Add(profile[i] + Vector2.Normalize(Out(i - 1) + Out(i)) * side);
        rows.Add(new Vector2(0, profile[last].Y) + Out(last - 1) * side);
        // Dents need rows to live in.
        for (var i = rows.Count - 1; i > 0 && Rough > 0; i--)
            for (var k = (int)(Vector2.Distance(rows[i], rows[i - 1]) * Grain); k > 0; k--)
                rows.Insert(i, Vector2.Lerp(rows[i - 1], rows[i], k / (k + 1f)));
        return rows;
    }

    /// <summary>To the right of the way up.</summary>
    Vector2 Out(int i)
    {
        var edge = profile[i + 1] - profile[i];
        return edge.Length() < 1e-6f ? Vector2.Zero : Vector2.Normalize(new(edge.Y, -edge.X));
    }
}
