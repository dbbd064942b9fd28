namespace Engine;

/// <summary>
/// A finished picture: blue, green, red and alpha, premultiplied. Left and Top say where it belongs in the view that it
/// was cut from.
/// </summary>
public sealed record Painting(int Left, int Top, int Width, int Height, uint[] Pixels)
{
    public unsafe SKImage ToImage()
    {
        fixed (uint* pixels = Pixels)
            return SKImage.FromPixelCopy(
                new SKImageInfo(Width, Height, SKColorType.Bgra8888, SKAlphaType.Premul), (nint)pixels);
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
}
