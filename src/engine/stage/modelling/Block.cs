using System.Numerics;
using static Engine.Wide;

namespace Engine;

/// <summary>A box with rounded edges.</summary>
sealed class Block : Solid
{
    static readonly Vector3[] Axes = [Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ];

    readonly Vector3 half;
    readonly float round;

    public Block(Vector3 half, float round)
    {
        this.half = Reach = half;
        Thin = MathF.Min(half.X, MathF.Min(half.Y, half.Z));
        this.round = MathF.Min(round, Thin * .98f);
    }

    protected override F Local(F3 p)
    {
        var x = Abs(p.X) - (half.X - round);
        var y = Abs(p.Y) - (half.Y - round);
        var z = Abs(p.Z) - (half.Z - round);
        return Length(new F3(Max(x, 0), Max(y, 0), Max(z, 0))) + Min(Max(x, Max(y, z)), 0) - round;
    }

    /// <summary>24 corners; the pillowed normals on the bevel do the rest.</summary>
    protected override void Skin(Net net)
    {
        static int Corner(int x, int y, int z, int axis) => ((x * 2 + y) * 2 + z) * 3 + axis;
        for (var corner = 0; corner < 24; corner++)
        {
            var side = new Vector3(corner / 12, corner / 6 % 2, corner / 3 % 2) * 2 - Vector3.One;
            var normal = side * Axes[corner % 3];
            net.Points.Add(side * (half - new Vector3(round)) + normal * round);
            net.Normals.Add(Vector3.Normalize(normal + side * .12f));
        }
        for (var s = 0; s < 2; s++)
        {
            net.Quad(Corner(s, 0, 0, 0), Corner(s, 1, 0, 0), Corner(s, 1, 1, 0), Corner(s, 0, 1, 0));
            net.Quad(Corner(0, s, 0, 1), Corner(1, s, 0, 1), Corner(1, s, 1, 1), Corner(0, s, 1, 1));
            net.Quad(Corner(0, 0, s, 2), Corner(1, 0, s, 2), Corner(1, 1, s, 2), Corner(0, 1, s, 2));
            for (var t = 0; t < 2; t++)
            {
                net.Quad(Corner(0, s, t, 1), Corner(1, s, t, 1), Corner(1, s, t, 2), Corner(0, s, t, 2));
                net.Quad(Corner(s, 0, t, 0), Corner(s, 1, t, 0), Corner(s, 1, t, 2), Corner(s, 0, t, 2));
                net.Quad(Corner(s, t, 0, 0), Corner(s, t, 1, 0), Corner(s, t, 1, 1), Corner(s, t, 0, 1));
                for (var u = 0; u < 2; u++)
                    net.Corners.AddRange([Corner(s, t, u, 0), Corner(s, t, u, 1), Corner(s, t, u, 2)]);
            }
        }
    }
}
