using System.Numerics;
using static Engine.Wide;

namespace Engine;

/// <summary>
/// Solids joined into one smooth lump of one colour. `+` melts a solid on, `-` carves it away, `&amp;` keeps the
/// overlap.
/// </summary>
sealed class Piece
{
    public int Colour;
    public string Bone = "body";

    // The painted face is projected on this piece.
    public bool Face;
    public float Detail = 1;
    public readonly List<(char Op, Solid Solid, float Blend)> Steps = [];
    public Vector3 Min;
    public Vector3 Max;

    public F Dist(F3 p)
    {
        var d = Steps[0].Solid.Dist(p);
        for (var i = 1; i < Steps.Count; i++)
        {
            var (op, solid, k) = Steps[i];
            var e = solid.Dist(p);
            d = op switch
            {
                '-' => -Melt(-d, e, k),
                '&' => -Melt(-d, -e, k),
                _ => Melt(d, e, k),
            };
        }
        return d;
    }

    static F Melt(F a, F b, float k)
    {
        var h = Wide.Max(k - Abs(a - b), 0) * (1 / k);
        return Wide.Min(a, b) - h * h * (k * .25f);
    }

    /// <summary>Distance and slope from four samples on a tetrahedron.</summary>
    public (F Dist, F3 Normal) Touch(F3 p, float e)
    {
        var a = Dist(new(p.X + e, p.Y - e, p.Z - e));
        var b = Dist(new(p.X - e, p.Y - e, p.Z + e));
        var c = Dist(new(p.X - e, p.Y + e, p.Z - e));
        var d = Dist(new(p.X + e, p.Y + e, p.Z + e));
        return ((a + b + c + d) * .25f, Normalize(new F3(a - b - c + d, c + d - a - b, b + d - a - c)));
    }

    public void Measure()
    {
        (Min, Max) = Steps[0].Solid.Bounds();
        foreach (var (op, solid, _) in Steps.Skip(1).Where(s => s.Op == '+'))
        {
            var (a, b) = solid.Bounds();
            Min = Vector3.Min(Min, a);
            Max = Vector3.Max(Max, b);
        }
        // Melting adds volume.
        var swell = new Vector3(Steps.Skip(1).Select(s => s.Blend).DefaultIfEmpty(0).Max() / 4);
        Min -= swell;
        Max += swell;
    }
}
