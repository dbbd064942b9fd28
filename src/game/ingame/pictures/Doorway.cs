namespace OSTREL.InGame;

/// <summary>The dark between two rooms. It passes before the party while that walks from one into the other.</summary>
sealed class Doorway : Node
{
    const float Breadth = 520;

    static readonly SKColor Dark = new(0xFF0B0D18);

    float strength;

    public Doorway() => (Left, Top, Bottom, Width, IsInert) = (-Breadth / 2, 0, 0, Breadth, true);

    /// <param name="place">Where the rooms meet.</param>
    /// <param name="passage">How far the party has come, 0 to 1. At the edges of the picture it fades.</param>
    public void Show(float place, float passage)
    {
        Shift = new(place, 0);
        strength = Math.Min(1, Math.Min(12 * passage, 30 * (1 - passage)));
        Repaint();
    }

    protected override void Paint(Painter painter)
    {
        var (dark, light) = (Dark.WithAlpha((byte)(255 * strength)), Dark.WithAlpha(0));
        using var shade = SKShader.CreateLinearGradient(
            default, new(Breadth, 0), [light, dark, dark, light], [0, .4f, .6f, 1], SKShaderTileMode.Clamp);
        painter.Shaded(Box, shade);
    }
}
