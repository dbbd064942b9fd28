namespace Engine;

/// <summary>A picture that somebody may want again: packed, except while it is shown.</summary>
public sealed class RestingPicture
{
    readonly PackedPainting packed;
    readonly WeakReference<SKImage> shown;

    public RestingPicture(Painting painting) => (packed, shown) = (new(painting), new(painting.ToImage()));

    public RestingPicture(SKImage image)
    {
        var copy = new Painting(0, 0, image.Width, image.Height, new uint[image.Width * image.Height]);
        copy.DrawOn(canvas => canvas.DrawImage(image, 0, 0, new SKSamplingOptions()));
        (packed, shown) = (new(copy), new(image));
    }

    public SKImage Image
    {
        get
        {
            if (!shown.TryGetTarget(out var image))
                shown.SetTarget(image = packed.ToImage());
            return image;
        }
    }
}
