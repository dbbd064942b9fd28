using System.Numerics;

namespace Engine;

/// <summary>Draws the battle without a window: for pictures, tests and whatever Skia shows.</summary>
public sealed class PaperCanvas : StageCanvas
{
    const string EffectsShader = """
        uniform shader picture;
        uniform shader noise;
        uniform float2 size;
        uniform float flash, burnt, glint;
        half4 main(float2 at)
        {
            half4 c = picture.eval(at);
            if (glint > 0.0)
            {
                float2 p = at / 90.0;
                float sweep = fract(p.x * 0.4 - p.y * 0.55 - glint);
                float light = smoothstep(0.0, 0.06, sweep) * smoothstep(0.16, 0.08, sweep);
                c.rgb += half3(light * c.rgb * c.rgb * float3(1.0, 0.9, 0.6) * 0.8);
            }
            c.rgb = mix(c.rgb, half3(1.0, 0.97, 0.93) * c.a, half(flash));
            if (burnt > 0.0)
            {
                float left = noise.eval(at / max(size.x, size.y) * 205.0).r - burnt * 1.3 + 0.1;
                c.rgb = mix(c.rgb, half3(1.0, 0.74, 0.3) * c.a, half(smoothstep(0.35, 0.1, left)));
                c *= half(smoothstep(0.0, 0.16, left));
            }
            return saturate(c);
        }
        """;

    static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    readonly Dictionary<uint, SKImage> sheets = [];
    readonly SKImage sprites = SparkArt.Sprites.ToImage();
    readonly SKImage noise = SparkArt.Clouds.ToImage();
    readonly SKRuntimeEffect effects = SKRuntimeEffect.CreateShader(EffectsShader, out _);
    SKSurface? surface;
    uint last;
    bool isLight;

    SKCanvas Canvas => surface!.Canvas;

    public override void Resize(int width, int height)
    {
        base.Resize(width, height);
        surface?.Dispose();
        surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul));
    }

    public SKImage Snapshot() => surface!.Snapshot();

    public override Sheet Upload(SKSizeI size, ReadOnlySpan<uint> pixels)
    {
        sheets.Add(++last, Painting.ToImage(size, pixels));
        return new(last, size.Width, size.Height, size);
    }

    public override void Free(Sheet sheet)
    {
        if (sheets.Remove(sheet.Id, out var image))
            image.Dispose();
    }

    public override void Begin() { }

    public override void End() { }

    public override void Clear() => Canvas.Clear();

    public override void DrawBackdrop(Sheet sheet, float x, float y, float scale, float dawn)
    {
        if (dawn <= 0)
        {
            Draw(sheet, x, y, scale);
            return;
        }
        using var veil = SKShader.CreateLinearGradient(
            new(x, 0), new(x + dawn, 0), [SKColors.Transparent, SKColors.Black], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = veil, BlendMode = SKBlendMode.DstIn };
        Canvas.SaveLayer();
        Draw(sheet, x, y, scale);
        Canvas.DrawPaint(paint);
        Canvas.Restore();
    }

    public override void Cover(Haze haze)
    {
        var colour = haze.Colour * 255;
        Canvas.DrawColor(
            new((byte)colour.X, (byte)colour.Y, (byte)colour.Z, (byte)(255 * haze.Cover)), SKBlendMode.SrcOver);
    }

    public override void Draw(Sheet sheet, float x, float y, float scale, Effects effect = default)
    {
        var image = sheets[sheet.Id];
        Canvas.Save();
        Canvas.Translate(MathF.Round(x), MathF.Round(y));
        Canvas.Scale(scale);
        if (effect.IsNone)
            Canvas.DrawImage(image, 0, 0, Smooth);
        else
            using (var paint = new SKPaint { Shader = ShaderFor(image, effect) })
                Canvas.DrawRect(0, 0, image.Width, image.Height, paint);
        Canvas.Restore();
    }

    public override void Dispose()
    {
        foreach (var image in sheets.Values.Append(sprites).Append(noise))
            image.Dispose();
        effects.Dispose();
        surface?.Dispose();
    }

    protected override void BeginSprites(bool isLight) => this.isLight = isLight;

    protected override void DrawSprite(SKRect from, Vector2 middle, float size, float turn, Vector3 colour)
    {
        static byte Byte(float part) => (byte)Math.Min(part * 255 * 1.15f, 255);
        using var tint = SKColorFilter.CreateBlendMode(
            new(Byte(colour.X), Byte(colour.Y), Byte(colour.Z)), SKBlendMode.Modulate);
        using var paint = new SKPaint();
        if (isLight)
            (paint.BlendMode, paint.ColorFilter) = (SKBlendMode.Screen, tint);
        Canvas.Save();
        Canvas.RotateDegrees(turn, middle.X, middle.Y);
        var place = SKRect.Create(middle.X - size / 2, middle.Y - size / 2, size, size);
        Canvas.DrawImage(sprites, from, place, new SKSamplingOptions(SKFilterMode.Linear), paint);
        Canvas.Restore();
    }

    protected override void EndSprites() { }

    SKShader ShaderFor(SKImage image, Effects effect)
    {
        using var uniforms = new SKRuntimeEffectUniforms(effects)
        {
            ["size"] = new[] { (float)image.Width, image.Height }, ["flash"] = effect.Flash,
            ["burnt"] = effect.Burnt, ["glint"] = effect.Glint,
        };
        using var children = new SKRuntimeEffectChildren(effects)
        {
            ["picture"] = image.ToShader(),
            ["noise"] = noise.ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat),
        };
        return effects.ToShader(uniforms, children);
    }
}
