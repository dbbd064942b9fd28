namespace Engine;

/// <summary>
/// Light behind a prize in the colour of its rarity, turning slowly. Its middle is the middle of the node.
/// </summary>
public sealed class Rays : Node
{
    float angle;

    public Rays(int rarity = 3) => (Rarity, IsInert) = (rarity, true);

    public int Rarity { get; set => Show(ref field, Math.Clamp(value, 0, Skin.Rarity.Length - 1)); }

    protected override bool IsAlwaysLive => true;
    protected internal override bool HasPicture => true;

    public Motion Spread() => Screen is { IsCalm: true }
        ? FadeTo(1, 0.3f)
        : Tween(0.3f, Ease.Out, part => (Opacity, Scale) = (1, Math.Max(0.05f, part)));

    protected override void OnEnter()
    {
        if (Screen is { IsCalm: false, HasMotion: true } screen)
            // 6 degrees a second, and no more pictures than such a slow turn needs.
            Tween(float.PositiveInfinity, Ease.Linear, _ => Show(ref angle, (int)(screen.Time * 20) % 1200 * 0.3f));
    }

    protected override void Paint(Painter painter)
    {
        var (x, y, radius) = (Size.Width / 2, Size.Height / 2, Math.Max(Size.Width, Size.Height));
        for (var ray = 0; ray < 12; ray++)
            painter.Wedge(
                SKRect.Create(x - radius, y - radius, 2 * radius, 2 * radius), angle + ray * 30 - 94.5f, 9,
                Skin.Brass.WithAlpha((byte)(ray % 2 == 0 ? 51 : 26)));
        var tone = Skin.Rarity[Rarity];
        using var glow = SKShader.CreateRadialGradient(
            new(x, y), 430, [tone.High, tone.Low.WithAlpha(191), tone.Low.WithAlpha(0)], [0, 0.45f, 1],
            SKShaderTileMode.Clamp);
        painter.Shaded(SKRect.Create(x - 430, y - 430, 860, 860), glow);
    }
}
