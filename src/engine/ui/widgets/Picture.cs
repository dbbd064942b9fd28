namespace Engine;

/// <summary>A picture that fills its place: a file, or one that somebody has painted.</summary>
public sealed class Picture : Node
{
    /// <summary>In the content folder.</summary>
    public string File { get; set => Show(ref field, value); } = "";

    /// <summary>Goes before the file. It may change in every frame, as a turning model does.</summary>
    public SKImage? Texture { get; set => Move(ref field, value); }

    protected override bool IsAlwaysLive => Texture is not null;
    protected internal override bool HasPicture => true;

    protected override void Paint(Painter painter)
    {
        painter.Canvas.Save();
        painter.Canvas.ClipRect(Box);
        if (Texture is { } texture)
            Paint(painter, texture, Around(texture.Width, texture.Height));
        else if (File.Length > 0 && painter.Assets.Picture(File) is { } image)
            painter.Image(File, Around(image.Width, image.Height));
        painter.Canvas.Restore();
    }

    /// <summary>A whole scene in a small place would look jagged.</summary>
    static void Paint(Painter painter, SKImage texture, SKRect area)
    {
        if (texture.Width > 2 * area.Width * painter.Scale)
            painter.Shrunk(texture, area);
        else
            painter.Image(texture, area);
    }

    SKRect Around(float width, float height)
    {
        var scale = Math.Max(Size.Width / width, Size.Height / height);
        return SKRect.Create(
            (Size.Width - width * scale) / 2, (Size.Height - height * scale) / 2, width * scale, height * scale);
    }
}
