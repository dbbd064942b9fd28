using System.Numerics;

namespace Engine;

/// <summary>
/// A finished picture: blue, green, red and alpha, premultiplied. Left and Top say where it belongs in the view that it
/// was cut from.
/// </summary>
public sealed record Painting(int Left, int Top, int Width, int Height, uint[] Pixels)
{
    public SKImage ToImage() => ToImage(new(Width, Height), Pixels);

    internal static unsafe SKImage ToImage(SKSizeI size, ReadOnlySpan<uint> pixels)
    {
        fixed (uint* first = pixels)
            return SKImage.FromPixelCopy(
                new SKImageInfo(size.Width, size.Height, SKColorType.Bgra8888, SKAlphaType.Premul), (nint)first);
    }

    /// <summary>Lets Skia draw on these pixels.</summary>
    internal unsafe void DrawOn(Action<SKCanvas> draw)
    {
        fixed (uint* pixels = Pixels)
        {
            var info = new SKImageInfo(Width, Height, SKColorType.Bgra8888, SKAlphaType.Premul);
            using var surface = SKSurface.Create(info, (nint)pixels, Width * 4);
            draw(surface.Canvas);
        }
    }

    /// <summary>
    /// The same picture smaller, without the crumbs that OpenGL leaves of thin lines. Its place counts from
    /// <paramref name="middle"/>, a point of the view.
    /// </summary>
    internal Painting Shrink(float scale, Vector2 middle)
    {
        var left = (int)MathF.Floor((Left - middle.X) * scale);
        var top = (int)MathF.Floor((Top - middle.Y) * scale);
        var width = (int)MathF.Ceiling((Left + Width - middle.X) * scale) - left;
        var height = (int)MathF.Ceiling((Top + Height - middle.Y) * scale) - top;
        var pixels = new uint[width * height];
        var row = new Vector4[Width];
        for (var y = 0; y < height; y++)
        {
            Array.Clear(row);
            var (from, to) = Covered(top + y, scale, middle.Y - Top, Height);
            for (var i = (int)from; i < to; i++)
                AddRow(row, i, Share(i, from, to));
            for (var x = 0; x < width; x++)
            {
                (from, to) = Covered(left + x, scale, middle.X - Left, Width);
                Vector4 sum = default;
                for (var i = (int)from; i < to; i++)
                    sum += Share(i, from, to) * row[i];
                sum = sum * (scale * scale) + new Vector4(.5f);
                pixels[y * width + x] = (uint)sum.X | (uint)sum.Y << 8 | (uint)sum.Z << 16 | (uint)sum.W << 24;
            }
        }
        return new(left, top, width, height, pixels);
    }

    void AddRow(Vector4[] row, int number, float share)
    {
        var pixels = Pixels.AsSpan(number * Width, Width);
        for (var x = 0; x < pixels.Length; x++)
            if (pixels[x] is not 0 and var pixel)
                row[x] += share * new Vector4(pixel & 255, pixel >> 8 & 255, pixel >> 16 & 255, pixel >> 24);
    }

    /// <summary>The old pixels that lie below a new one.</summary>
    static (float From, float To) Covered(int place, float scale, float shift, int size) => (
        Math.Clamp(place / scale + shift, 0, size), Math.Clamp((place + 1) / scale + shift, 0, size));

    static float Share(int pixel, float from, float to) => MathF.Min(pixel + 1, to) - MathF.Max(pixel, from);
}
