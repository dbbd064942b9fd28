namespace OSTREL.InGame;

/// <summary>It glows around the one button of which the adviser speaks.</summary>
public sealed class AdviceLight : Node
{
    const float Breath = 2.2f;

    public AdviceLight()
    {
        (Name, IsInert) = ("Advised", true);
        (Left, Right, Top, Bottom) = (-6, -6, -6, -2);
        Ground = static (painter, node) =>
        {
            painter.Ring(SKRect.Inflate(node.Box, 10, 10), 50, 16, Skin.Brass.WithAlpha(190));
            painter.Ring(node.Box, 40, 8, Skin.White);
        };
    }

    /// <param name="button">Without one it goes out.</param>
    public void Rest(Node? button)
    {
        if (button == Parent)
            return;
        Parent?.Remove(this);
        button?.Insert(0, this); // below its chips
    }

    protected override void OnEnter() => Tween(float.PositiveInfinity, Ease.Linear, _ =>
        Opacity = Screen!.IsCalm ? 1 : 0.7f + 0.3f * MathF.Cos((float)Screen.Time * MathF.Tau / Breath));
}
