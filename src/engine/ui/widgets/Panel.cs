namespace Engine;

/// <summary>The counter at the foot of the battle, with a brass rail and a handle that lowers it.</summary>
public sealed class Panel : Column
{
    /// <summary>How far the panel's shadow reaches up into the room.</summary>
    const float Shadow = 60;

    const float CrestTop = 1095;

    public Panel()
    {
        (Ground, Overhang) = (Counter, Shadow);
        Handle = new()
        {
            Left = 56, Top = -62, Width = 160, Height = 70, Name = "Handle", Ground = DrawHandle,
            Children = [new Icon("arrow_down", 52) { Margin = (0, 0, 0, 6) }],
        };
        Children = [Handle];
    }

    public Overlay Handle { get; }

    /// <summary>There is room for the guild's flag where nothing else stands yet.</summary>
    public bool HasCrest { get; init; }

    static readonly Ground Counter = (painter, node) =>
    {
        var area = node.Box with { Bottom = node.Size.Height + 80 };
        var rail = Skin.Below(area, -16);
        painter.Canvas.Save();
        painter.Canvas.ClipRect(new(0, -Shadow, area.Right, node.Size.Height));
        painter.Soft(Skin.Below(rail, -8), 60, new(0x99061016), 34);
        painter.Fill(rail, 60, Skin.Ink);
        painter.Fill(Skin.Below(rail, 6), 60, Skin.Brass);
        painter.Fill(area, 54, Skin.Ink);
        painter.Fade(Skin.Below(area, 6), 54, new(0xFF235C6D), new(0xFF143A46), 900 / area.Height);
        // Behind rows only scraps of it would be seen.
        if (node is Panel { HasCrest: true }
            && node.All().OfType<ScrollView>().All(
                rows => rows.ToCanvas(new(0, rows.Filled)).Y < node.ToCanvas(new(0, CrestTop)).Y))
            PaintCrest(painter);
        painter.Canvas.Restore();
    };

    /// <summary>The guild's flag, pressed into the counter below the few rows that a new guild has.</summary>
    static void PaintCrest(Painter painter)
    {
        var (light, deep) = (Skin.Mist.WithAlpha(20), Skin.Ink.WithAlpha(46));
        painter.Canvas.Save();
        painter.Canvas.Translate(720, CrestTop + 21);
        painter.Canvas.Scale(0.62f);
        using var flag = Skin.Shape(true, new(-250, 0), new(250, 0), new(250, 600), new(0, 480), new(-250, 600));
        painter.Path(flag, light);
        using var seam = Skin.Shape(false, new(-230, 490), new(0, 385), new(230, 490));
        painter.Path(seam, deep, 22);
        painter.Fill(new(-290, -34, 290, 0), 17, deep);
        for (var lamp = 0; lamp < 6; lamp++)
        {
            var (aside, up) = MathF.SinCos(lamp * MathF.Tau / 6);
            painter.Oval(SKRect.Create(130 * aside - 30, 185 - 130 * up, 60, 60), deep);
        }
        using var star = Skin.Shape(
            true, new(0, 145), new(18, 197), new(70, 215), new(18, 233), new(0, 285), new(-18, 233), new(-70, 215),
            new(-18, 197));
        painter.Path(star, deep);
        painter.Canvas.Restore();
    }

    static readonly Ground DrawHandle = (painter, _) =>
    {
        using var builder = new SKPathBuilder();
        builder.MoveTo(8, 60);
        builder.LineTo(8, 30);
        builder.QuadTo(8, 8, 30, 8);
        builder.LineTo(130, 8);
        builder.QuadTo(152, 8, 152, 30);
        builder.LineTo(152, 60);
        using var path = builder.Detach();
        painter.Path(path, Skin.Petrol.Mid);
        painter.Path(path, Skin.Ink, 8);
    };
}
