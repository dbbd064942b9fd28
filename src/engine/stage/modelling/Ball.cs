using System.Numerics;
using static Engine.Wide;

namespace Engine;

sealed class Ball : Solid
{
    readonly Vector3 r;

    public Ball(Vector3 radii)
    {
        r = Reach = radii;
        Thin = MathF.Min(r.X, MathF.Min(r.Y, r.Z));
    }

    protected override F Local(F3 p)
    {
        var k0 = Length(p / r);
        var k1 = Length(p / (r * r));
        return Pick(k1 < 1e-5f, -Thin, k0 * (k0 - 1) / k1);
    }

    protected override void Skin(Net net)
    {
        var sides = Math.Max(net.Sides(MathF.Max(r.X, MathF.Max(r.Y, r.Z)) + Rough * 4), 11);
        var rows = Math.Max(sides / 2, 4);
        net.Wrap(rows + 1, sides, false, (row, a) =>
            r
            * new Vector3(
                MathF.Sin(row * MathF.PI / rows) * MathF.Cos(a),
                -MathF.Cos(row * MathF.PI / rows),
                MathF.Sin(row * MathF.PI / rows) * MathF.Sin(a)));
    }
}
