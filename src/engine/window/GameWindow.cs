using System.Diagnostics;
using System.Runtime.InteropServices;
using Raylib_cs;
using Key = Engine.Key;

namespace Engine;

/// <summary>A raylib window whose OpenGL context Skia draws on. It hands the player's input to the screen.</summary>
public sealed class GameWindow : IDisposable
{
    static readonly (KeyboardKey Raw, Key Key, bool WithControl)[] Keys =
    [
        (KeyboardKey.Tab, Key.Tab, false), (KeyboardKey.Enter, Key.Enter, false),
        (KeyboardKey.Escape, Key.Escape, false),
        (KeyboardKey.Left, Key.Left, false), (KeyboardKey.Right, Key.Right, false), (KeyboardKey.Home, Key.Home, false),
        (KeyboardKey.End, Key.End, false), (KeyboardKey.Backspace, Key.Backspace, false),
        (KeyboardKey.Delete, Key.Delete, false),
        (KeyboardKey.A, Key.SelectAll, true), (KeyboardKey.C, Key.Copy, true), (KeyboardKey.X, Key.Cut, true),
        (KeyboardKey.V, Key.Paste, true),
    ];

    readonly GRContext gpu;
    readonly bool keepsFrame;
    bool isNewSize = true;
    GRBackendRenderTarget target = null!;
    SKSurface surface = null!;

    public GameWindow(Assets assets, string title, int width, int height)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow);
        Raylib.InitWindow(width, height, title);
        Raylib.SetExitKey(KeyboardKey.Null);
        var gl = GRGlInterface.Create() ?? GRGlInterface.CreateOpenGl(FindGl);
        gpu = GRContext.CreateGl(gl) ?? throw new InvalidOperationException("Skia cannot use this OpenGL context.");
        // A graphics card swaps two frames; the software renderer copies one, so that it still holds the last frame.
        var getName = Marshal.GetDelegateForFunctionPointer<GetName>(FindGl("glGetString"));
        keepsFrame = Marshal.PtrToStringAnsi(getName(0x1F01))!.Contains("llvmpipe");
        Screen = new(assets, gpu)
        {
            Clipboard = (Raylib.GetClipboardText_, text => Raylib.SetClipboardText(text)),
        };
        Resize();
    }

    public Screen Screen { get; }

    public void Run()
    {
        Raylib.SetTargetFPS(60);
        var (lastStep, lastFrame) = (Raylib.GetTime(), 0.0);
        while (!Raylib.WindowShouldClose())
        {
            if (Raylib.IsWindowResized())
                Resize();
            ReadInput();
            // Another window may have wiped ours away, and nobody tells us; so now and then it gets its picture again.
            var now = Raylib.GetTime();
            var passed = (float)Math.Min(0.1, now - lastStep);
            lastStep = now;
            if (Screen.Step(passed) || now - lastFrame > 0.5)
            {
                Draw();
                lastFrame = now;
                continue;
            }
            Raylib.WaitTime(1.0 / 60);
            Raylib.PollInputEvents();
        }
    }

    /// <summary>
    /// Draws a view that the player never sees, while a title or loading screen stands still: OpenGL prepares each kind of
    /// drawing when it first meets it, and that takes longer than a frame.
    /// </summary>
    public void WarmUp(params ReadOnlySpan<Node> views)
    {
        foreach (var view in views)
        {
            (view.IsLayer, view.Scale) = (true, 0.9f);
            Screen.Content = view;
            Screen.Step(0);
            DrawScreen();
        }
        Screen.Content = null;
    }

    public void Draw() => TimeDraw();

    /// <summary>Draws a frame and returns how long our own part took, without OpenGL.</summary>
    public TimeSpan TimeDraw()
    {
        Raylib.BeginDrawing();
        if (!keepsFrame || isNewSize)
            Raylib.ClearBackground(new(Skin.Deep.Red, Skin.Deep.Green, Skin.Deep.Blue, (byte)255));
        isNewSize = false;
        var own = DrawScreen();
        Raylib.EndDrawing();
        return own;
    }

    /// <summary>
    /// In the game the 3D stage is drawn before this, and its area reported with <see cref="Engine.Screen.Damage"/>.
    /// </summary>
    TimeSpan DrawScreen()
    {
        Rlgl.DrawRenderBatchActive();
        gpu.ResetContext();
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

    /// <summary>Plays a second, then saves what the window shows.</summary>
    public void Shoot(string file)
    {
        for (var i = 0; i < 60; i++)
        {
            Screen.Step(1 / 60f);
            Draw();
        }
        Raylib.TakeScreenshot(file);
    }

    public void Dispose()
    {
        Screen.Dispose();
        surface.Dispose();
        target.Dispose();
        gpu.Dispose();
        Raylib.CloseWindow();
    }

    void Resize()
    {
        surface?.Dispose();
        target?.Dispose();
        var (width, height) = (Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        target = new(width, height, 0, 8, new GRGlFramebufferInfo(0, 0x8058));
        surface = SKSurface.Create(gpu, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        Screen.Resize(width, height);
        isNewSize = true;
    }

    void ReadInput()
    {
        var mouse = Raylib.GetMousePosition();
        Screen.Point(new(mouse.X, mouse.Y), Raylib.IsMouseButtonDown(MouseButton.Left));
        if (Raylib.GetMouseWheelMove() is var notches && notches != 0)
            Screen.Wheel(notches);
        var isControl = Raylib.IsKeyDown(KeyboardKey.LeftControl) || Raylib.IsKeyDown(KeyboardKey.RightControl);
        var isShift = Raylib.IsKeyDown(KeyboardKey.LeftShift) || Raylib.IsKeyDown(KeyboardKey.RightShift);
        foreach (var (raw, key, withControl) in Keys)
            if (withControl == isControl && (Raylib.IsKeyPressed(raw) || Raylib.IsKeyPressedRepeat(raw)))
                Screen.PressKey(key, isShift);
        while (Raylib.GetCharPressed() is var letter && letter != 0)
            Screen.Type(char.ConvertFromUtf32(letter));
    }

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

    static IntPtr FindGl(string name) => getAddress(name);

    static readonly GetAddress getAddress = Marshal.GetDelegateForFunctionPointer<GetAddress>(
        NativeLibrary.GetExport(NativeLibrary.Load("libGL.so.1"), "glXGetProcAddressARB"));

    delegate IntPtr GetAddress(string name);
    delegate IntPtr GetName(int what);
}
