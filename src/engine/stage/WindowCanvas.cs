using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Engine;

/// <summary>
/// Draws the battle with OpenGL.
///
/// Software OpenGL has a route that is ten times faster than its usual one. It is taken when the target has no depth
/// buffer, target and textures are BGRA, and the shader only copies. So the battle is drawn into a texture of its own
/// and then copied to the window. The copy is a plain one if both have their first row at the same end; that is why
/// the texture stands on its head.
/// </summary>
public sealed unsafe class WindowCanvas : StageCanvas
{
    /// <summary>
    /// Beyond this width pictures cost much memory and gain little: they are shown larger than painted.
    /// </summary>
    const int MostPixels = 960;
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
                float left = texture(noise, fragTexCoord * size / max(size.x, size.y) * 2.5).r - burnt * 1.1 + 0.05;
                c = left < 0.0 ? vec4(0) : c + vec4(1.3, 0.95, 0.45, 0.0) * c.a * smoothstep(0.12, 0.0, left);
            }
            finalColor = c;
        }
        """;
    const string CopyShader = """
        #version 330
        in vec2 fragTexCoord;
        uniform sampler2D texture0;
        out vec4 finalColor;
        void main() { finalColor = texture(texture0, fragTexCoord); }
        """;
    const string LightShader = """
        #version 330
        in vec2 fragTexCoord;
        in vec4 fragColor;
        uniform sampler2D texture0;
        out vec4 finalColor;
        void main() { finalColor = texture(texture0, fragTexCoord) * fragColor * 1.15; }
        """;

    // raylib cannot upload BGRA, so this one function comes from OpenGL itself.
    static readonly delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void> texImage =
        (delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void>)
            NativeLibrary.GetExport(NativeLibrary.Load(Library()), "glTexImage2D");

    readonly Shader effects = Raylib.LoadShaderFromMemory(null, EffectsShader);
    readonly Shader copy = Raylib.LoadShaderFromMemory(null, CopyShader);
    readonly Shader light = Raylib.LoadShaderFromMemory(null, LightShader);
    readonly HashSet<uint> soft = [];
    readonly int noisePlace;
    readonly int sizePlace;
    readonly int flashPlace;
    readonly int burntPlace;
    readonly int glintPlace;
    readonly Sheet noise;
    readonly Sheet sprites;
    RenderTexture2D target;

    public WindowCanvas()
    {
        int Place(string name) => Raylib.GetShaderLocation(effects, name);
        (noisePlace, sizePlace, flashPlace) = (Place("noise"), Place("size"), Place("flash"));
        (burntPlace, glintPlace) = (Place("burnt"), Place("glint"));
        noise = Upload(SparkArt.Clouds);
        Raylib.SetTextureWrap(Texture(noise), TextureWrap.Repeat);
        sprites = Upload(SparkArt.Sprites);
        Soften(noise, isSoft: true);
        Soften(sprites, isSoft: true);
    }

    /// <summary>How much larger the battle is shown than it is painted.</summary>
    public float Magnification { get; private set; } = 1;

    public override void Resize(int width, int height)
    {
        Magnification = MathF.Max(1, (float)width / MostPixels);
        base.Resize((int)(width / Magnification), (int)(height / Magnification));
        // The panel moves often, so there is room for its lowest place from the start.
        if (target.Texture.Width == Width && target.Texture.Height >= Height)
            return;
        FreeTarget();
        var tall = Math.Max(Height, Battle.TallestFor(Width));
        target = new()
        {
            Id = Rlgl.LoadFramebuffer(),
            Texture = Texture(Upload(new(0, 0, Width, tall, new uint[Width * tall]))),
        };
        Rlgl.FramebufferAttach(
            target.Id, target.Texture.Id, FramebufferAttachType.ColorChannel0,
            FramebufferAttachTextureType.Texture2D, 0);
    }

    public override Sheet Upload(Painting painting) => Upload(painting, 0);

    /// <summary>Puts new pixels into a texture that exists already, or makes one.</summary>
    public static Sheet Upload(Painting painting, uint id)
    {
        var isNew = id == 0;
        if (isNew)
            id = Rlgl.LoadTexture(null, 1, 1, PixelFormat.UncompressedR8G8B8A8, 1);
        var sheet = new Sheet(id, painting.Width, painting.Height);
        Rlgl.EnableTexture(id);
        // GL_TEXTURE_2D, GL_RGBA, GL_BGRA, GL_UNSIGNED_BYTE
        fixed (uint* data = painting.Pixels)
            texImage(0x0DE1, 0, 0x1908, painting.Width, painting.Height, 0, 0x80E1, 0x1401, data);
        Rlgl.DisableTexture();
        if (isNew)
        {
            Raylib.SetTextureFilter(Texture(sheet), TextureFilter.Point);
            Raylib.SetTextureWrap(Texture(sheet), TextureWrap.Clamp);
        }
        return sheet;
    }

    public override Sheet Replace(Sheet old, Painting painting) => Upload(painting, old.Id);

    public override void Free(Sheet sheet)
    {
        soft.Remove(sheet.Id);
        Raylib.UnloadTexture(Texture(sheet));
    }

    public override void Begin()
    {
        Raylib.BeginTextureMode(target);
        Rlgl.MatrixMode(MatrixMode.Projection);
        Rlgl.LoadIdentity();
        Rlgl.Ortho(0, target.Texture.Width, 0, target.Texture.Height, 0, 1);
        Rlgl.MatrixMode(MatrixMode.ModelView);
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(0, 0, Width, Height);
        Rlgl.DisableBackfaceCulling();
        Raylib.BeginBlendMode(BlendMode.AlphaPremultiply);
        Raylib.BeginShaderMode(copy);
    }

    public override void End()
    {
        Raylib.EndShaderMode();
        Raylib.EndBlendMode();
        Rlgl.DisableScissorTest();
        Rlgl.EnableBackfaceCulling();
        Raylib.EndTextureMode();
    }

    public override void Clear() => Raylib.ClearBackground(Color.Black);

    /// <summary>Copies the battle to the window; its corner in pixels from the window's upper left one.</summary>
    public void Show(int windowHeight, int left = 0, int top = 0)
    {
        Rlgl.DrawRenderBatchActive();
        if (Magnification > 1)
        {
            Soften(new(target.Texture.Id, 0, 0), isSoft: true);
            var place = new Rectangle(left, top, Width * Magnification, Height * Magnification);
            Raylib.DrawTexturePro(target.Texture, new(0, 0, Width, Height), place, default, 0, Color.White);
            Rlgl.DrawRenderBatchActive();
            return;
        }
        // GL_READ_FRAMEBUFFER, GL_DRAW_FRAMEBUFFER
        Rlgl.BindFramebuffer(0x8CA8, target.Id);
        Rlgl.BindFramebuffer(0x8CA9, 0);
        var foot = windowHeight - top - Height;
        rlBlitFramebuffer(0, 0, Width, Height, left, foot + Height, left + Width, foot, 0x4000);
        Rlgl.BindFramebuffer(0x8CA8, 0);
    }

    public override void DrawBackdrop(Sheet sheet, float x, float y, float scale)
    {
        Rlgl.DrawRenderBatchActive();
        Rlgl.DisableColorBlend();
        Draw(sheet, x, y, scale);
        Rlgl.DrawRenderBatchActive();
        Rlgl.EnableColorBlend();
    }

    public override void Draw(Sheet sheet, float x, float y, float scale, Effects effect = default)
    {
        Soften(sheet, isSoft: scale != 1);
        var place = new Vector2(MathF.Round(x), MathF.Round(y));
        if (effect.IsNone)
        {
            Raylib.DrawTextureEx(Texture(sheet), place, 0, scale, Color.White);
            return;
        }
        Raylib.BeginShaderMode(effects);
        Set(sizePlace, new Vector2(sheet.Width, sheet.Height), ShaderUniformDataType.Vec2);
        Set(flashPlace, effect.Flash, ShaderUniformDataType.Float);
        Set(burntPlace, effect.Burnt, ShaderUniformDataType.Float);
        Set(glintPlace, effect.Glint, ShaderUniformDataType.Float);
        if (effect.Burnt > 0)
            Raylib.SetShaderValueTexture(effects, noisePlace, Texture(noise));
        Raylib.DrawTextureEx(Texture(sheet), place, 0, scale, Color.White);
        Raylib.BeginShaderMode(copy);

        void Set<T>(int uniform, T value, ShaderUniformDataType type) where T : unmanaged =>
            Raylib.SetShaderValue(effects, uniform, value, type);
    }

    public override void Dispose()
    {
        FreeTarget();
        Free(noise);
        Free(sprites);
        Raylib.UnloadShader(effects);
        Raylib.UnloadShader(copy);
        Raylib.UnloadShader(light);
    }

    protected override void BeginSprites(bool isLight) => Raylib.BeginShaderMode(isLight ? light : copy);

    protected override void DrawSprite(SKRect from, Vector2 middle, float size, float turn, Vector3 colour)
    {
        static byte Byte(float part) => (byte)Math.Min(part * 255, 255);
        // Light has no cover; the shader for coins does not look at the colour.
        Raylib.DrawTexturePro(
            Texture(sprites), new(from.Left, from.Top, from.Width, from.Height), new(middle.X, middle.Y, size, size),
            new(size / 2), turn, new(Byte(colour.X), Byte(colour.Y), Byte(colour.Z), (byte)0));
    }

    protected override void EndSprites() => Raylib.BeginShaderMode(copy);

    static string Library() =>
        OperatingSystem.IsWindows() ? "opengl32.dll"
        : OperatingSystem.IsMacOS() ? "/System/Library/Frameworks/OpenGL.framework/OpenGL"
        : "libGL.so.1";

    static Texture2D Texture(Sheet sheet) => new()
    {
        Id = sheet.Id, Width = sheet.Width, Height = sheet.Height, Mipmaps = 1,
        Format = PixelFormat.UncompressedR8G8B8A8,
    };

    [DllImport("raylib")]
    static extern void rlBlitFramebuffer(
        int fromX, int fromY, int fromRight, int fromBottom, int toX, int toY, int toRight, int toBottom, int mask);

    /// <summary>Pictures shown pixel by pixel take the fast route only without a filter.</summary>
    void Soften(Sheet sheet, bool isSoft)
    {
        if (isSoft ? soft.Add(sheet.Id) : soft.Remove(sheet.Id))
            Raylib.SetTextureFilter(Texture(sheet), isSoft ? TextureFilter.Bilinear : TextureFilter.Point);
    }

    void FreeTarget()
    {
        if (target.Id == 0)
            return;
        Free(new(target.Texture.Id, 0, 0));
        Rlgl.UnloadFramebuffer(target.Id);
    }
}
