using System.Diagnostics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Engine;

/// <summary>Raylib and Skia take turns on one OpenGL context: first the fight, then the interface.</summary>
public sealed partial class GameWindow
{
    /// <summary>Milliseconds after which Skia forgets a picture that nobody has seen since.</summary>
    const int PictureLife = 30_000;

    /// <summary>Seconds between two looks for such pictures.</summary>
    const double TidyingRate = 5;

    readonly GRContext gpu;

    // A graphics card swaps two frames; the software renderer copies one, so that it still holds the last frame.
    readonly bool keepsFrame;

    GRBackendRenderTarget target = null!;
    SKSurface surface = null!;
    SKImage? surround;
    bool isNewSize;
    double lastFrame, lastDrawn, nextPicture, nextTidying;

    /// <summary>How long after the start of the program the player saw something.</summary>
    internal TimeSpan FirstFrame { get; private set; }

    /// <summary>As if the player had minimised it, for a screen that has no place for minimised windows.</summary>
    internal bool IsHidden { get; set; }

    /// <summary>The player has put it away; the game goes on.</summary>
    public bool IsMinimised => IsHidden || Raylib.IsWindowMinimized();

    /// <summary>Draws everything that is new.</summary>
    public void Draw() => TimeDraw();

    /// <summary>Draws a frame and returns how long our own part took, without OpenGL.</summary>
    public TimeSpan TimeDraw()
    {
        Raylib.BeginDrawing();
        ShowStage();
        var own = DrawScreen();
        Raylib.EndDrawing();
        if (FirstFrame == default)
            FirstFrame = DateTime.Now - Process.GetCurrentProcess().StartTime;
        return own;
    }

    /// <summary>What the window shows now.</summary>
    public byte[] Shoot()
    {
        var image = Raylib.LoadImageFromScreen();
        try
        {
            return Encode(image);
        }
        finally
        {
            Raylib.UnloadImage(image);
        }
    }

    static unsafe byte[] Encode(Image image)
    {
        var info = new SKImageInfo(image.Width, image.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        using var picture = SKImage.FromPixelCopy(info, (IntPtr)image.Data);
        using var data = picture.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    /// <summary>Moves the interface on and draws it if it has changed. Returns whether it did.</summary>
    bool Frame(double now)
    {
        // Views go on while the window is minimised, for the game waits for some of their motions.
        var isChanged = Screen.Step((float)Math.Min(0.1, now - lastFrame));
        lastFrame = now;
        Workshop.IsResting = IsMinimised;
        if (IsMinimised)
            return false;
        if (Stage is { Rate: > 0 } stage && now >= nextPicture)
        {
            nextPicture = Math.Max(nextPicture + 1.0 / stage.Rate, now);
            stage.Draw(Screen.ToPixels(stage.Area).Size, now);
            Screen.Damage(stage.Area);
            isChanged = true;
        }
        // Another window may have wiped ours away, and nobody tells us; so now and then it gets its picture again.
        if (!isChanged && now - lastDrawn < 0.5)
            return false;
        lastDrawn = now;
        Draw();
        if (now >= nextTidying)
        {
            nextTidying = now + TidyingRate;
            gpu.PurgeUnusedResources(PictureLife);
        }
        return true;
    }

    /// <summary>The interface over it must be drawn anew wherever the picture is copied.</summary>
    void ShowStage()
    {
        if (Stage is not { } stage || (keepsFrame && !Screen.IsChanged(stage.Area)))
            return;
        stage.Show(Screen.ToPixels(stage.Area), Raylib.GetRenderHeight());
        Screen.Damage(stage.Area);
    }

    TimeSpan DrawScreen()
    {
        Rlgl.DrawRenderBatchActive();
        gpu.ResetContext();
        if (isNewSize || !keepsFrame)
            DrawSurround();
        isNewSize = false;
        var start = Stopwatch.GetTimestamp();
        if (keepsFrame)
            Screen.DrawChanges(surface.Canvas);
        else
            Screen.Draw(surface.Canvas);
        var own = Stopwatch.GetElapsedTime(start);
        gpu.Flush();
        GiveBack();
        return own;
    }

    void DrawSurround()
    {
        var size = new SKSizeI(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        var game = Screen.ToPixels(SKRect.Create(Screen.Size));
        if (game.Contains(SKRectI.Create(size)))
            return;
        if (surround is null)
        {
            using var canvas = SKSurface.Create(new SKImageInfo(size.Width, size.Height));
            Surround.Draw(canvas.Canvas, Screen.Assets, size, game);
            surround = canvas.Snapshot();
        }
        surface.Canvas.Save();
        surface.Canvas.ClipRect(game, SKClipOperation.Difference);
        surface.Canvas.DrawImage(surround, 0, 0, new SKSamplingOptions(SKFilterMode.Nearest), null);
        surface.Canvas.Restore();
    }

    void Resize()
    {
        surface?.Dispose();
        target?.Dispose();
        surround?.Dispose();
        surround = null;
        var (width, height) = (Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        target = new(width, height, 0, 8, new GRGlFramebufferInfo(0, 0x8058));
        surface = SKSurface.Create(gpu, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        Screen.Resize(width, height);
        isNewSize = true;
        nextPicture = 0;
    }

    /// <summary>Raylib expects OpenGL as it left it.</summary>
    static void GiveBack()
    {
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        Rlgl.DisableScissorTest();
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.Additive);
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.ActiveTextureSlot(0);
        Rlgl.Viewport(0, 0, Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        Rlgl.EnableDepthMask();
    }

    static GRContext ConnectSkia()
    {
        var gl = GRGlInterface.Create() ?? (OperatingSystem.IsLinux() ? GRGlInterface.CreateOpenGl(FindGl) : null);
        return (gl is null ? null : GRContext.CreateGl(gl))
            ?? throw new InvalidOperationException("Skia cannot use this OpenGL context.");
    }

    static bool IsSoftware()
    {
        const int renderer = 0x1F01;
        if (!OperatingSystem.IsLinux())
            return false;
        var getName = Marshal.GetDelegateForFunctionPointer<GetName>(FindGl("glGetString"));
        return Marshal.PtrToStringAnsi(getName(renderer))?.Contains("llvmpipe") ?? false;
    }

    static IntPtr FindGl(string name)
    {
        var library = NativeLibrary.Load("libGL.so.1");
        return Marshal.GetDelegateForFunctionPointer<GetAddress>(
            NativeLibrary.GetExport(library, "glXGetProcAddressARB"))(name);
    }

    delegate IntPtr GetAddress(string name);
    delegate IntPtr GetName(int what);
}
