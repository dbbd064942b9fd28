namespace OSTREL.InGame;

/// <summary>Why somebody sits on the floor. Its tail points at the head that it belongs to.</summary>
sealed class StatusMark : Overlay
{
    const float Diameter = 88, Tail = 18;

    static readonly Ground Disc = (painter, node) =>
    {
        var (middle, foot) = (node.Size.Width / 2, node.Size.Height);
        using var builder = new SKPathBuilder();
        builder.MoveTo(middle - 20, foot - Tail - 8);
        builder.LineTo(middle, foot);
        builder.LineTo(middle + 20, foot - Tail - 8);
        using var tail = builder.Detach();
        painter.Path(tail, Skin.Ink, 6);
        painter.Oval(new(0, 0, node.Size.Width, foot - Tail), Skin.Ink);
        painter.Oval(new(6, 6, node.Size.Width - 6, foot - Tail - 6), Skin.Paper);
        painter.Path(tail, Skin.Paper);
    };

    public StatusMark(string icon)
    {
        (Width, Height, Ground, IsInert) = (Diameter, Diameter + Tail, Disc, true);
        Children = [new Icon(icon, 66) { Left = 11, Top = 11 }];
    }
}
