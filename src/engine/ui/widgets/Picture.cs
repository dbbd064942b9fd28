namespace Engine;

/// <summary>A picture that fills its place: a file, or a texture that the 3D engine keeps drawing.</summary>
public sealed class Picture : Node
{
    /// <summary>A file of the content folder, or a name that was given to <see cref="Assets.Put"/>.</summary>
    public string File { get; set => Show(ref field, value); } = "";

    /// <summary>A turning model, for example. It is drawn in every frame.</summary>
    public SKImage? Texture { get; set => Move(ref field, value); }

    protected override bool IsAlwaysLive => Texture is not null;
    protected internal override bool HasPicture => true;

    protected override void Paint(Painter painter)
    {
        painter.Canvas.Save();
        painter.Canvas.ClipRect(Box);
        if (Texture is { } texture)
            painter.Image(texture, Around(texture.Width, texture.Height));
        else if (File.Length > 0 && painter.Assets.Picture(File) is { } image)
            painter.Image(File, Around(image.Width, image.Height));
        painter.Canvas.Restore();
    }

    SKRect Around(float width, float height)
    {
        var scale = Math.Max(Size.Width / width, Size.Height / height);
        return SKRect.Create(
            (Size.Width - width * scale) / 2, (Size.Height - height * scale) / 2, width * scale, height * scale);
    }
}
