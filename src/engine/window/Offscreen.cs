using System.Diagnostics.CodeAnalysis;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Engine;

/// <summary>
/// A texture to draw on. Software OpenGL has a route that is ten times faster than its usual one, and takes it when
/// the target has no depth buffer, target and textures are BGRA, and the shader only copies. Its first row is the upper
/// one, as in the memory of the window, so that the way there is a plain copy too.
/// </summary>
public sealed unsafe class Offscreen : IDisposable
{
    /// <summary>A shader that only copies, for the fast route.</summary>
    public const string CopyShader = """
        #version 330
        in vec2 fragTexCoord;
        uniform sampler2D texture0;
        out vec4 finalColor;
        void main() { finalColor = texture(texture0, fragTexCoord); }
        """;

    // raylib knows neither BGRA nor parts of textures, so these come from OpenGL itself.
    static readonly nint Library = NativeLibrary.Load(
        OperatingSystem.IsWindows() ? "opengl32.dll"
        : OperatingSystem.IsMacOS() ? "/System/Library/Frameworks/OpenGL.framework/OpenGL"
        : "libGL.so.1");
    static readonly delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void> TexImage =
        (delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void>)Find("glTexImage2D");
    static readonly delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void> TexSubImage =
        (delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void>)Find("glTexSubImage2D");

    const int Texture2D = 0x0DE1, Rgba = 0x1908, Bgra = 0x80E1, UnsignedByte = 0x1401;
    const uint ReadFrame = 0x8CA8, DrawFrame = 0x8CA9;
    const int ColourBuffer = 0x4000;

    readonly RenderTexture2D frame;

    public Offscreen(int width, int height)
    {
        var id = NewTexture();
        fixed (uint* pixels = new uint[width * height])
            Fill(id, width, height, pixels);
        frame = new()
        {
            Id = Rlgl.LoadFramebuffer(),
            Texture = new()
            {
                Id = id, Width = width, Height = height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8,
            },
        };
        Rlgl.FramebufferAttach(
            frame.Id, id, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
    }

    public Texture2D Texture => frame.Texture;
    public int Width => Texture.Width;
    public int Height => Texture.Height;

    /// <summary>
    /// Makes the texture large enough. Most players leave the panel where it is; for whoever moves it there is room for
    /// the lowest place at once.
    /// </summary>
    public static void Stretch([NotNull] ref Offscreen? known, int width, int height, int tallest)
    {
        if (known is not null && known.Width == width && known.Height >= height)
            return;
        var isMoved = known?.Width == width;
        known?.Dispose();
        known = new(width, isMoved ? tallest : height);
    }

    /// <summary>A function of OpenGL that raylib does not offer.</summary>
    internal static nint Find(string name) => NativeLibrary.GetExport(Library, name);

    /// <summary>Frees the compiler of OpenGL, which takes megabytes: nobody writes a program for it any more.</summary>
    public static void DismissCompiler()
    {
        if (NativeLibrary.TryGetExport(Library, "glReleaseShaderCompiler", out var release))
            ((delegate* unmanaged<void>)release)();
    }

    public static uint NewTexture()
    {
        var id = Rlgl.LoadTexture(null, 1, 1, PixelFormat.UncompressedR8G8B8A8, 1);
        var texture = new Texture2D { Id = id, Width = 1, Height = 1, Mipmaps = 1 };
        Raylib.SetTextureFilter(texture, TextureFilter.Point);
        Raylib.SetTextureWrap(texture, TextureWrap.Clamp);
        return id;
    }

    /// <summary>Gives a texture new pixels and a new size.</summary>
    public static void Fill(uint id, int width, int height, uint* pixels)
    {
        Rlgl.EnableTexture(id);
        TexImage(Texture2D, 0, Rgba, width, height, 0, Bgra, UnsignedByte, pixels);
        Rlgl.DisableTexture();
    }

    /// <summary>Gives a part of a texture new pixels.</summary>
    public static void Put(uint id, int left, int top, int width, int height, void* pixels)
    {
        Rlgl.EnableTexture(id);
        TexSubImage(Texture2D, 0, left, top, width, height, Bgra, UnsignedByte, pixels);
        Rlgl.DisableTexture();
    }

    /// <summary>Replaces whole rows.</summary>
    public void Write(int top, int height, void* pixels) => Put(Texture.Id, 0, top, Width, height, pixels);

    /// <summary>
    /// Until the end raylib draws here, in pixels from the upper left corner. All alpha is premultiplied.
    /// </summary>
    public void Begin(SKRectI clip)
    {
        Raylib.BeginTextureMode(frame);
        Rlgl.MatrixMode(MatrixMode.Projection);
        Rlgl.LoadIdentity();
        Rlgl.Ortho(0, Width, 0, Height, 0, 1);
        Rlgl.MatrixMode(MatrixMode.ModelView);
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(clip.Left, clip.Top, clip.Width, clip.Height);
        Rlgl.DisableBackfaceCulling();
        Raylib.BeginBlendMode(BlendMode.AlphaPremultiply);
    }

    public void End()
    {
        Raylib.EndBlendMode();
        Rlgl.DisableScissorTest();
        Rlgl.EnableBackfaceCulling();
        Raylib.EndTextureMode();
    }

    /// <summary>Copies a part to the same size somewhere else, beside the window or in it.</summary>
    public void Copy(SKRectI part, SKPointI corner, Offscreen? target)
    {
        Rlgl.DrawRenderBatchActive();
        Rlgl.BindFramebuffer(ReadFrame, frame.Id);
        Rlgl.BindFramebuffer(DrawFrame, target?.frame.Id ?? 0);
        var (first, last) = (corner.Y, corner.Y + part.Height);
        // The window's rows are counted from below.
        if (target is null)
            (first, last) = (Raylib.GetRenderHeight() - first, Raylib.GetRenderHeight() - last);
        rlBlitFramebuffer(
            part.Left, part.Top, part.Right, part.Bottom, corner.X, first, corner.X + part.Width, last, ColourBuffer);
        Rlgl.BindFramebuffer(ReadFrame, 0);
        Rlgl.BindFramebuffer(DrawFrame, 0);
    }

    public void Dispose()
    {
        Raylib.UnloadTexture(Texture);
        Rlgl.UnloadFramebuffer(frame.Id);
    }

    [DllImport("raylib")]
    static extern void rlBlitFramebuffer(
        int fromX, int fromY, int fromRight, int fromBottom, int toX, int toY, int toRight, int toBottom, int mask);
}
