namespace OSTREL.Title;

/// <summary>A tick on a green seal.</summary>
sealed class Seal : Overlay
{
    public Seal(float size)
    {
        (Width, Height, IsInert) = (size, size, true);
        Ground = Skin.Plain(Skin.Jade.Mid, size / 2);
        Children = [new Icon("check", MathF.Round(size * 0.7f))];
    }
}
