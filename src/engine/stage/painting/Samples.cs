using System.Numerics;
using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>
/// Nearest surface of every sample: its depth (larger is nearer) and the number of its triangle. Large pictures are
/// treated in strips, so that this takes little memory.
/// </summary>
/// <param name="knowsOwners">For shadows the depth is enough.</param>
sealed class Samples(bool knowsOwners = true) : IDisposable
{
    /// <summary>The first row of the strip.</summary>
    public int Top;
    public int Width;
    public int Height;
    public int Stride;
    public readonly Slate<float> Depth = new();
    public readonly Slate<int> Owner = new();

    public void Clear(int width, int height, int top = 0)
    {
        (Top, Width, Height, Stride) = (top, width, height, width + 8);
        Depth.Clear(Stride * height);
        if (knowsOwners)
            Owner.Clear(Stride * height);
    }

    public void Dispose()
    {
        Depth.Dispose();
        Owner.Dispose();
    }

    static readonly F Lanes = new(Vector256.Create(.5f, 1.5f, 2.5f, 3.5f, 4.5f, 5.5f, 6.5f, 7.5f));

    /// <summary>Fills a triangle, eight samples at a time.</summary>
    public void Triangle(Vector3 a, Vector3 b, Vector3 c, int owner)
    {
        var min = Vector3.Min(a, Vector3.Min(b, c));
        var max = Vector3.Max(a, Vector3.Max(b, c));
        var left = Math.Max((int)(min.X + .5f), 0);
        var right = Math.Min((int)(max.X + .5f), Width);
        var top = Math.Max((int)(min.Y + .5f), Top);
        var bottom = Math.Min((int)(max.Y + .5f), Top + Height);
        if (left >= right || top >= bottom)
            return;
        var ab = b - a;
        var ac = c - a;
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
        var rowB = Lanes * bx + (bx * ox + by * oy);
        var rowC = Lanes * cx + (cx * ox + cy * oy);
        var rowZ = Lanes * dx + (a.Z + dx * ox + dy * oy);
        F slack = -2e-4f;
        var id = Vector256.Create(owner);
        var depths = Depth.Whole;
        var owners = Owner.Whole;
        for (var y = top; y < bottom; y++, rowB += by, rowC += cy, rowZ += dy)
        {
            var wb = rowB;
            var wc = rowC;
            var z = rowZ;
            for (int x = left, at = (y - Top) * Stride + x; ; at += 8, wb += bx * 8, wc += cx * 8, z += dx * 8)
            {
                ref var depth = ref depths[at];
                var old = Vector256.LoadUnsafe(ref depth);
                var hit = ((wb > slack) & (wc > slack) & (wb + wc < 1.0002f) & (z > new F(old))).V;
                if (hit.ExtractMostSignificantBits() != 0)
                {
                    Vector256.ConditionalSelect(hit, z.V, old).StoreUnsafe(ref depth);
                    if (knowsOwners)
                    {
                        ref var own = ref owners[at];
                        Vector256.ConditionalSelect(hit.AsInt32(), id, Vector256.LoadUnsafe(ref own))
                            .StoreUnsafe(ref own);
                    }
                }
                if ((x += 8) >= right)
                    break;
            }
        }
    }
}
