namespace Engine;

/// <summary>A thin stroke on paper that points down, or wherever it is turned.</summary>
public sealed class Chevron : Node
{
    readonly float turn;

    public Chevron(float turn = 0) => (Width, Height, this.turn) = (34, 24, turn);

    protected internal override bool HasPicture => true;

    protected override void Paint(Painter painter)
    {
        painter.Canvas.Save();
        painter.Canvas.RotateDegrees(turn, 17, 11);
        using var shape = Skin.Shape(false, new(5, 5), new(17, 17), new(29, 5));
        painter.Path(shape, Skin.Ink, 8);
        painter.Canvas.Restore();
    }
}
