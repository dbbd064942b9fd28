using System.Numerics;
using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>Nearest surface of every sample: its depth (larger is nearer) and the number of its triangle.</summary>
sealed class Samples
{
    public int Width;
    public int Height;
    public int Stride;
    public float[] Depth = [];
    public int[] Owner = [];

    public void Clear(int width, int height)
    {
        (Width, Height, Stride) = (width, height, width + 8);
        if (Depth.Length < Stride * height)
        {
            Depth = new float[Stride * height];
            Owner = new int[Stride * height];
            return;
        }
        Array.Clear(Depth, 0, Stride * height);
        Array.Clear(Owner, 0, Stride * height);
    }

    static readonly F lanes = new(Vector256.Create(.5f, 1.5f, 2.5f, 3.5f, 4.5f, 5.5f, 6.5f, 7.5f));

    /// <summary>Fills a triangle, eight samples at a time, in the rows from `top` to `bottom`.</summary>
    public void Triangle(Vector3 a, Vector3 b, Vector3 c, int owner, int top, int bottom)
    {
        Vector3 min = Vector3.Min(a, Vector3.Min(b, c));
        Vector3 max = Vector3.Max(a, Vector3.Max(b, c));
        var left = Math.Max((int)(min.X + .5f), 0);
        var right = Math.Min((int)(max.X + .5f), Width);
        top = Math.Max((int)(min.Y + .5f), top);
        bottom = Math.Min((int)(max.Y + .5f), bottom);
        if (left >= right || top >= bottom)
            return;
        Vector3 ab = b - a;
        Vector3 ac = c - a;
        var size = 1 / (ab.X * ac.Y - ab.Y * ac.X);
        // How the shares of b and c grow per sample.
        var bx = ac.Y * size;
        var by = -ac.X * size;
        var cx = -ab.Y * size;
        var cy = ab.X * size;
        var dx = bx * ab.Z + cx * ac.Z;
        var dy = by * ab.Z + cy * ac.Z;
        var ox = left - a.X;
        var oy = top + .5f - a.Y;
        F rowB = lanes * bx + (bx * ox + by * oy);
        F rowC = lanes * cx + (cx * ox + cy * oy);
        F rowZ = lanes * dx + (a.Z + dx * ox + dy * oy);
        F slack = -2e-4f;
        var id = Vector256.Create(owner);
        for (var y = top; y < bottom; y++, rowB += by, rowC += cy, rowZ += dy)
        {
            F wb = rowB;
            F wc = rowC;
            F z = rowZ;
            for (int x = left, at = y * Stride + x; ; at += 8, wb += bx * 8, wc += cx * 8, z += dx * 8)
            {
                ref var depth = ref Depth[at];
                var old = Vector256.LoadUnsafe(ref depth);
                var hit = ((wb > slack) & (wc > slack) & (wb + wc < 1.0002f) & (z > new F(old))).V;
                if (hit.ExtractMostSignificantBits() != 0)
                {
                    Vector256.ConditionalSelect(hit, z.V, old).StoreUnsafe(ref depth);
                    ref var own = ref Owner[at];
                    Vector256.ConditionalSelect(hit.AsInt32(), id, Vector256.LoadUnsafe(ref own)).StoreUnsafe(ref own);
                }
                if ((x += 8) >= right)
                    break;
            }
        }
    }
}
