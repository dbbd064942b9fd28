using System.Numerics;
using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>
/// A picture in the making: red, green, blue and cover, each in its own plane, so that eight pixels can be treated at
/// once. Light is never brighter than 1, so 16 bits keep more than anybody sees, in half the room.
/// </summary>
sealed class Planes : IDisposable
{
    /// <summary>What 1 is kept as. There is room above it for shares that were rounded up.</summary>
    const float Whole = 65000;

    public int Width;
    public int Height;
    public int Stride;
    public readonly Slate<ushort> Red = new();
    public readonly Slate<ushort> Green = new();
    public readonly Slate<ushort> Blue = new();
    public readonly Slate<ushort> Cover = new();

    /// <summary>Two small pictures of what shines.</summary>
    public Vector4[] Bright = [];
    public Vector4[] Blurred = [];

    uint[] sheet = [];

    Slate<ushort>[] All => [Red, Green, Blue, Cover];

    public void Clear(int width, int height)
    {
        (Width, Height, Stride) = (width, height, width + 7 & ~7);
        foreach (var plane in All)
            plane.Clear(Stride * height);
    }

    public void Add(int at, float r, float g, float b, float share)
    {
        share *= Whole;
        Red[at] += (ushort)(r * share + .5f);
        Green[at] += (ushort)(g * share + .5f);
        Blue[at] += (ushort)(b * share + .5f);
        Cover[at] += (ushort)(share + .5f);
    }

    public F Get(Slate<ushort> plane, int at)
    {
        var eight = Vector128.LoadUnsafe(ref plane[at]);
        var wide = Vector256.Create(Vector128.WidenLower(eight), Vector128.WidenUpper(eight));
        return new(Vector256.ConvertToSingle(wide.AsInt32()) * (1 / Whole));
    }

    public void Dispose()
    {
        foreach (var plane in All)
            plane.Dispose();
    }

    /// <summary>Empty pixels for a picture that is packed before the next one.</summary>
    public uint[] Sheet()
    {
        if (sheet.Length < Width * Height)
            sheet = new uint[Width * Height];
        else
            Array.Clear(sheet, 0, Width * Height);
        return sheet;
    }
}
