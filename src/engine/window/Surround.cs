namespace Engine;

/// <summary>
/// What fills the window where it is wider or higher than the canvas: petrol cloth with emblems, and brass rails.
/// </summary>
static class Surround
{
    public static void Draw(SKCanvas canvas, Assets assets, SKSizeI window, SKRect game)
    {
        canvas.DrawRect(SKRect.Create(window.Width, window.Height), Cloth(window));
        if (game.Width >= window.Width - 1 && game.Height >= window.Height - 1)
            return;
        DrawEmblems(canvas, assets, window, game);
        // The rails stand beside the game, or above and below it.
        var isWide = game.Left >= 1;
        var unit = game.Height / 2560;
        foreach (var (grow, colour) in new[] { (30f, Skin.Ink), (23f, Skin.Brass2), (17f, Skin.Brass), (8f, Skin.Ink) })
        {
            using var paint = new SKPaint { Color = colour };
            canvas.DrawRect(
                SKRect.Inflate(game, isWide ? grow * unit : 0, isWide ? 0 : grow * unit), paint);
        }
    }

    static SKPaint Cloth(SKSizeI window) => new()
    {
        Shader = SKShader.CreateLinearGradient(
            default, new(0, window.Height), [Skin.Base, Skin.Deep], SKShaderTileMode.Clamp),
    };

    static void DrawEmblems(SKCanvas canvas, Assets assets, SKSizeI window, SKRect game)
    {
        var size = (int)(game.Height / 16);
        var (image, step) = (assets.Icon("emblem", size, isLarge: true), size * 2.2f);
        // One colour for all of it, so that the pattern stays behind the game.
        using var filter = SKColorFilter.CreateBlendMode(Skin.Line, SKBlendMode.SrcIn);
        using var paint = new SKPaint { ColorFilter = filter, Color = SKColors.Black.WithAlpha(34) };
        var first = game.MidX % step - 2 * step;
        for (var row = 0; row * step * 0.62f < window.Height + size; row++)
            for (var x = first + row % 2 * step / 2; x < window.Width + size; x += step)
                canvas.DrawImage(
                    image, x - size / 2f, row * step * 0.62f - size / 2f,
                    new SKSamplingOptions(SKFilterMode.Nearest), paint);
    }
}
