namespace Engine;

/// <summary>Flags on a cord, only for a gain.</summary>
public sealed class Bunting : Node
{
    static readonly SKColor[] Colours = [Skin.Vermilion.Mid, new(0xFFFFF3D6), Skin.Jade.Mid, Skin.Brass];

    public Bunting() => (Height, IsInert) = (150, true);

    protected internal override bool HasPicture => true;

    protected override void Paint(Painter painter)
    {
        const float sag = 62;
        var count = Math.Max(4, (int)(Size.Width / 94));
        var step = Size.Width / count;
        using (var builder = new SKPathBuilder())
        {
            builder.MoveTo(0, 6);
            builder.QuadTo(Size.Width / 2, 6 + 2 * sag, Size.Width, 6);
            using var cord = builder.Detach();
            painter.Path(cord, Skin.Ink, 7);
        }
        for (var flag = 0; flag < count; flag++)
        {
            var (x, y) = (flag * step + 5, sag * MathF.Sin(MathF.PI * (flag + 0.5f) / count) + 6);
            using var cloth = Skin.Shape(true, new(x, y), new(x + step - 10, y), new(x + step / 2 - 5, y + 74));
            painter.Path(cloth, Colours[flag % Colours.Length]);
            painter.Path(cloth, Skin.Ink, 6);
        }
    }
}
