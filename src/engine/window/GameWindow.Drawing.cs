using System.Diagnostics;
using Raylib_cs;

namespace Engine;

/// <summary>When there is something new to see, and what of it.</summary>
public sealed partial class GameWindow
{
    /// <summary>In pixels. Of a smaller window one sees a part.</summary>
    const int Smallest = 100;

    readonly WindowPicture picture;
    bool hasNewStage;
    double lastFrame, lastDrawn, nextPicture;

    /// <summary>How long after the start of the program the player saw something.</summary>
    internal TimeSpan FirstFrame { get; private set; }

    /// <summary>As if the player had minimised it, for a screen that has no place for minimised windows.</summary>
    internal bool IsHidden { get; set; }

    /// <summary>The player has put it away; the game goes on.</summary>
    public bool IsMinimised => IsHidden || Raylib.IsWindowMinimized();

    /// <summary>Draws the fight as it is now, and what else is new.</summary>
    public void Draw()
    {
        hasNewStage = true;
        TimeDraw();
    }

    /// <summary>Draws a frame and returns how long our own part took, without OpenGL.</summary>
    public TimeSpan TimeDraw()
    {
        Raylib.BeginDrawing();
        var own = picture.Draw(Screen, Stage, hasNewStage);
        hasNewStage = false;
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
        // Views go on while the window is minimised, for the game waits for some of their motions. In sight, nothing
        // jumps after a hiccup.
        var seconds = Math.Min(IsMinimised ? 1 : 0.1, now - lastFrame);
        var isChanged = Screen.Step((float)seconds);
        Screen.HoldUp(now - lastFrame - seconds);
        lastFrame = now;
        Workshop.IsResting = IsMinimised;
        if (IsMinimised)
            return false;
        if (Stage is { Rate: > 0 } stage && now >= nextPicture)
        {
            nextPicture = Math.Max(nextPicture + 1.0 / stage.Rate, now);
            stage.Draw(Screen.ToPixels(stage.Area).Size, now);
            isChanged = hasNewStage = true;
        }
        // Another window may have wiped ours away, and nobody tells us; so now and then it gets its picture again.
        if (!isChanged && now - lastDrawn < 0.5)
            return false;
        lastDrawn = now;
        TimeDraw();
        return true;
    }

    void Resize()
    {
        // Tiling desktops make a mere strip of a window, in which icons would be smaller than a pixel.
        var size = new SKSizeI(
            Math.Max(Smallest, Raylib.GetRenderWidth()), Math.Max(Smallest, Raylib.GetRenderHeight()));
        Screen.Resize(size.Width, size.Height);
        picture.Resize(Screen, size);
        nextPicture = 0;
    }
}
