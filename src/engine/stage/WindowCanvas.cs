using System.Numerics;
using Raylib_cs;

namespace Engine;

/// <summary>
/// Draws the battle with OpenGL, first onto a texture, which <see cref="Show"/> copies to the window.
/// </summary>
public sealed unsafe class WindowCanvas : StageCanvas
{
    /// <summary>
    /// Beyond this width pictures cost much memory and gain little: they are shown larger than painted.
    /// </summary>
    const int MostPixels = 960;

    /// <summary>In pixels. Pictures up to this size get room in such steps.</summary>
    const int LargestFigure = 640, Step = 32;

    /// <summary>OpenGL's numbers: light counts by the dark that it falls on, and the picture as it is.</summary>
    const int WhatIsDark = 0x0307, Whole = 1, Sum = 0x8006;

    static readonly uint[] Gap = new uint[LargestFigure + 1];

    const string EffectsShader = """
        #version 330
        in vec2 fragTexCoord;
        uniform sampler2D texture0, noise;
        uniform vec2 size;
        uniform float flash, burnt, glint;
        out vec4 finalColor;
        void main()
        {
            vec4 c = texture(texture0, fragTexCoord);
            if (glint > 0.0)
            {
                vec2 p = fragTexCoord * size / 90.0;
                float sweep = fract(p.x * 0.4 - p.y * 0.55 - glint);
                float light = smoothstep(0.0, 0.06, sweep) * smoothstep(0.16, 0.08, sweep);
                c.rgb += light * c.rgb * c.rgb * vec3(1.0, 0.9, 0.6) * 0.8;
            }
            c.rgb = mix(c.rgb, vec3(1.0, 0.97, 0.93) * c.a, flash);
            if (burnt > 0.0)
            {
                // Warm light eats it up. Hard or white edges would look cut out.
                float left = texture(noise, fragTexCoord * size / max(size.x, size.y) * 1.6).r - burnt * 1.3 + 0.1;
                c.rgb = mix(c.rgb, vec3(1.0, 0.74, 0.3) * c.a, smoothstep(0.35, 0.1, left));
                c *= smoothstep(0.0, 0.16, left);
            }
            finalColor = c;
        }
        """;

    /// <summary>
    /// Without the last factor software OpenGL would take a fast route here too, and there give sprites the colour of
    /// others.
    /// </summary>
    const string LightShader = """
        #version 330
        in vec2 fragTexCoord;
        in vec4 fragColor;
        uniform sampler2D texture0;
        out vec4 finalColor;
        void main() { finalColor = texture(texture0, fragTexCoord) * fragColor * 1.15; }
        """;

    /// <summary>Where the haze covers everything, to look at a picture would cost three times as much.</summary>
    const string HazeShader = """
        #version 330
        in vec4 fragColor;
        out vec4 finalColor;
        void main() { finalColor = fragColor; }
        """;

    const string VeilShader = """
        #version 330
        in vec2 fragTexCoord;
        uniform sampler2D texture0;
        uniform float dawn;
        out vec4 finalColor;
        void main() { finalColor = texture(texture0, fragTexCoord) * smoothstep(0.0, dawn, fragTexCoord.x); }
        """;

    readonly Shader effects = Raylib.LoadShaderFromMemory(null, EffectsShader);
    readonly Shader copy = Raylib.LoadShaderFromMemory(null, Offscreen.CopyShader);
    readonly Shader light = Raylib.LoadShaderFromMemory(null, LightShader);
    readonly Shader air = Raylib.LoadShaderFromMemory(null, HazeShader);
    readonly Shader veil = Raylib.LoadShaderFromMemory(null, VeilShader);
    readonly HashSet<uint> soft = [];
    readonly int noisePlace;
    readonly int sizePlace;
    readonly int flashPlace;
    readonly int burntPlace;
    readonly int glintPlace;
    readonly int dawnPlace;
    readonly Sheet noise;
    readonly Sheet sprites;
    Offscreen? offscreen;

    public WindowCanvas()
    {
        int Place(string name) => Raylib.GetShaderLocation(effects, name);
        (noisePlace, sizePlace, flashPlace) = (Place("noise"), Place("size"), Place("flash"));
        (burntPlace, glintPlace) = (Place("burnt"), Place("glint"));
        dawnPlace = Raylib.GetShaderLocation(veil, "dawn");
        noise = Load(SparkArt.Clouds);
        Raylib.SetTextureWrap(Texture(noise), TextureWrap.Repeat);
        sprites = Load(SparkArt.Sprites);
        Soften(noise, isSoft: true);
        Soften(sprites, isSoft: true);
        Offscreen.DismissCompiler();
    }

    /// <summary>How much larger the battle is shown than it is painted.</summary>
    public float Magnification { get; private set; } = 1;

    public override void Resize(int width, int height)
    {
        Magnification = MathF.Max(1, (float)width / MostPixels);
        base.Resize((int)(width / Magnification), (int)(height / Magnification));
        Offscreen.Stretch(ref offscreen, Width, Height, Math.Max(Height, Battle.TallestFor(Width)));
    }

    public override Sheet Upload(SKSizeI size, ReadOnlySpan<uint> pixels) =>
        Replace(new(Offscreen.NewTexture(), 0, 0, default), size, pixels);

    /// <summary>A new size would make the driver look for fresh memory, which takes longer than the copy.</summary>
    public override Sheet Replace(Sheet old, SKSizeI size, ReadOnlySpan<uint> pixels)
    {
        var room = RoomFor(size);
        fixed (uint* first = pixels, nothing = Gap)
        {
            if (room == size)
                Offscreen.Fill(old.Id, size.Width, size.Height, first);
            else
            {
                if (room != old.Room)
                    Offscreen.Fill(old.Id, room.Width, room.Height, null);
                Offscreen.Put(old.Id, 0, 0, size.Width, size.Height, first);
                // A scaled picture mixes its edge with what lies beside it.
                Offscreen.Put(old.Id, size.Width, 0, 1, size.Height + 1, nothing);
                Offscreen.Put(old.Id, 0, size.Height, size.Width, 1, nothing);
            }
        }
        return new(old.Id, size.Width, size.Height, room);
    }

    /// <summary>
    /// Figures get a little more, so that their next picture fits too. Rooms are large and all alike.
    /// </summary>
    public override SKSizeI RoomFor(SKSizeI size) => Math.Max(size.Width, size.Height) > LargestFigure
        ? size
        : new((size.Width / Step + 1) * Step, (size.Height / Step + 1) * Step);

    /// <summary>Loads a picture that stays, in a texture of just its size: it may be repeated.</summary>
    static Sheet Load(Painting painting)
    {
        var id = Offscreen.NewTexture();
        fixed (uint* pixels = painting.Pixels)
            Offscreen.Fill(id, painting.Width, painting.Height, pixels);
        return new(id, painting.Width, painting.Height, new(painting.Width, painting.Height));
    }

    public override void Free(Sheet sheet)
    {
        soft.Remove(sheet.Id);
        Raylib.UnloadTexture(Texture(sheet));
    }

    public override void Begin()
    {
        offscreen!.Begin(SKRectI.Create(Width, Height));
        Raylib.BeginShaderMode(copy);
    }

    public override void End()
    {
        Raylib.EndShaderMode();
        offscreen!.End();
    }

    public override void Clear() => Raylib.ClearBackground(Color.Black);

    /// <summary>Copies the battle to a place in the window.</summary>
    public void Show(SKPointI corner, Offscreen? target = null)
    {
        if (Magnification <= 1)
        {
            offscreen!.Copy(SKRectI.Create(Width, Height), corner, target);
            return;
        }
        var place = new Rectangle(corner.X, corner.Y, Width * Magnification, Height * Magnification);
        Soften(new(offscreen!.Texture.Id, 0, 0, default), isSoft: true);
        target?.Begin(SKRectI.Create(target.Width, target.Height));
        // The picture covers everything, also where light has no cover.
        Rlgl.DisableColorBlend();
        Raylib.BeginShaderMode(copy);
        Raylib.DrawTexturePro(offscreen.Texture, new(0, 0, Width, Height), place, default, 0, Color.White);
        Raylib.EndShaderMode();
        Rlgl.EnableColorBlend();
        target?.End();
    }

    public override void DrawBackdrop(Sheet sheet, float x, float y, float scale, float dawn)
    {
        Soften(sheet, isSoft: scale != 1);
        var place = new Vector2(MathF.Round(x), MathF.Round(y));
        Rlgl.DrawRenderBatchActive();
        Rlgl.DisableColorBlend();
        DrawPart(sheet, place, scale, dawn / scale, sheet.Width);
        Rlgl.DrawRenderBatchActive();
        Rlgl.EnableColorBlend();
        if (dawn <= 0)
            return;
        Raylib.BeginShaderMode(veil);
        Raylib.SetShaderValue(veil, dawnPlace, dawn / scale / sheet.Room.Width, ShaderUniformDataType.Float);
        DrawPart(sheet, place, scale, 0, dawn / scale);
        Raylib.BeginShaderMode(copy);
    }

    public override void Cover(Haze haze)
    {
        Raylib.BeginShaderMode(air);
        var colour = haze.Colour * haze.Cover * 255;
        Raylib.DrawRectangle(
            0, 0, Width, Height, new((byte)colour.X, (byte)colour.Y, (byte)colour.Z, (byte)(255 * haze.Cover)));
        Raylib.BeginShaderMode(copy);
    }

    public override void Draw(Sheet sheet, float x, float y, float scale, Effects effect = default)
    {
        Soften(sheet, isSoft: scale != 1);
        var place = new Vector2(MathF.Round(x), MathF.Round(y));
        if (effect.IsNone)
        {
            DrawWhole(sheet, place, scale);
            return;
        }
        Raylib.BeginShaderMode(effects);
        Set(sizePlace, new Vector2(sheet.Room.Width, sheet.Room.Height), ShaderUniformDataType.Vec2);
        Set(flashPlace, effect.Flash, ShaderUniformDataType.Float);
        Set(burntPlace, effect.Burnt, ShaderUniformDataType.Float);
        Set(glintPlace, effect.Glint, ShaderUniformDataType.Float);
        if (effect.Burnt > 0)
            Raylib.SetShaderValueTexture(effects, noisePlace, Texture(noise));
        DrawWhole(sheet, place, scale);
        Raylib.BeginShaderMode(copy);

        void Set<T>(int uniform, T value, ShaderUniformDataType type) where T : unmanaged =>
            Raylib.SetShaderValue(effects, uniform, value, type);
    }

    static void DrawWhole(Sheet sheet, Vector2 place, float scale) =>
        DrawPart(sheet, place, scale, 0, sheet.Width);

    /// <param name="from">A column of the sheet, as <paramref name="to"/>.</param>
    static void DrawPart(Sheet sheet, Vector2 place, float scale, float from, float to) =>
        Raylib.DrawTexturePro(
            Texture(sheet), new(from, 0, to - from, sheet.Height),
            new(place.X + from * scale, place.Y, (to - from) * scale, sheet.Height * scale), default, 0, Color.White);

    public override void Dispose()
    {
        offscreen?.Dispose();
        Free(noise);
        Free(sprites);
        Raylib.UnloadShader(effects);
        Raylib.UnloadShader(copy);
        Raylib.UnloadShader(light);
        Raylib.UnloadShader(air);
        Raylib.UnloadShader(veil);
    }

    protected override void BeginSprites(bool isLight)
    {
        Raylib.BeginShaderMode(isLight ? light : copy);
        if (!isLight)
            return;
        Rlgl.SetBlendFactors(WhatIsDark, Whole, Sum);
        Raylib.BeginBlendMode(BlendMode.Custom);
    }

    protected override void DrawSprite(SKRect from, Vector2 middle, float size, float turn, Vector3 colour)
    {
        static byte Byte(float part) => (byte)Math.Min(part * 255, 255);
        // Light has no cover; the shader for coins does not look at the colour.
        Raylib.DrawTexturePro(
            Texture(sprites), new(from.Left, from.Top, from.Width, from.Height), new(middle.X, middle.Y, size, size),
            new(size / 2), turn, new(Byte(colour.X), Byte(colour.Y), Byte(colour.Z), (byte)0));
    }

    protected override void EndSprites()
    {
        Raylib.BeginBlendMode(BlendMode.AlphaPremultiply);
        Raylib.BeginShaderMode(copy);
    }

    static Texture2D Texture(Sheet sheet) => new()
    {
        Id = sheet.Id, Width = sheet.Room.Width, Height = sheet.Room.Height, Mipmaps = 1,
        Format = PixelFormat.UncompressedR8G8B8A8,
    };

    /// <summary>Pictures shown pixel by pixel take the fast route only without a filter.</summary>
    void Soften(Sheet sheet, bool isSoft)
    {
        if (isSoft ? soft.Add(sheet.Id) : soft.Remove(sheet.Id))
            Raylib.SetTextureFilter(Texture(sheet), isSoft ? TextureFilter.Bilinear : TextureFilter.Point);
    }
}
