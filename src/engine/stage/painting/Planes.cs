using System.Numerics;
using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>
/// A picture in the making: red, green, blue and cover, each in its own plane, so that eight pixels can be treated at
/// once.
/// </summary>
sealed class Planes
{
    public int Width;
    public int Height;
    public int Stride;
    public float[] Red = [];
    public float[] Green = [];
    public float[] Blue = [];
    public float[] Cover = [];

    /// <summary>Two small pictures of what shines.</summary>
    public Vector4[] Bright = [];
    public Vector4[] Blurred = [];

    public void Clear(int width, int height)
    {
        (Width, Height, Stride) = (width, height, width + 7 & ~7);
        var size = Stride * height;
        if (Red.Length < size)
            (Red, Green, Blue, Cover) = (new float[size], new float[size], new float[size], new float[size]);
        else
            foreach (var plane in new[] { Red, Green, Blue, Cover })
                Array.Clear(plane, 0, size);
    }

    public void Add(int at, float r, float g, float b, float share)
    {
        Red[at] += r * share;
        Green[at] += g * share;
        Blue[at] += b * share;
        Cover[at] += share;
    }

    public F Get(float[] plane, int at) => new(Vector256.LoadUnsafe(ref plane[at]));
}
