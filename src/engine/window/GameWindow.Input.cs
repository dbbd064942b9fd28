using System.Text;
using Raylib_cs;

namespace Engine;

/// <summary>What the player does with mouse and keyboard goes to the screen.</summary>
public sealed partial class GameWindow
{
    static readonly (KeyboardKey Raw, Key Key, bool WithControl)[] Keys =
    [
        (KeyboardKey.Tab, Key.Tab, false), (KeyboardKey.Enter, Key.Enter, false),
        (KeyboardKey.KpEnter, Key.Enter, false), (KeyboardKey.Escape, Key.Escape, false),
        (KeyboardKey.Left, Key.Left, false), (KeyboardKey.Right, Key.Right, false), (KeyboardKey.Home, Key.Home, false),
        (KeyboardKey.End, Key.End, false), (KeyboardKey.Backspace, Key.Backspace, false),
        (KeyboardKey.Delete, Key.Delete, false),
        (KeyboardKey.A, Key.SelectAll, true), (KeyboardKey.C, Key.Copy, true), (KeyboardKey.X, Key.Cut, true),
        (KeyboardKey.V, Key.Paste, true),
    ];

    readonly QuickClicks quickClicks = new();
    MouseCursor cursor = MouseCursor.Default;

    /// <summary>Takes the place of the mouse while somebody else plays, as the driver of the tests does.</summary>
    internal (SKPoint Pixel, bool IsDown)? Finger { get; set; }

    void ReadInput()
    {
        if (Raylib.IsWindowResized())
            Resize();
        if (clock.Elapsed > nextLook)
            RememberPlace();

        var mouse = Raylib.GetMousePosition() * Raylib.GetRenderWidth() / Math.Max(1, Raylib.GetScreenWidth());
        var (pixel, isDown) = Finger ?? (new(mouse.X, mouse.Y), Raylib.IsMouseButtonDown(MouseButton.Left));
        if (quickClicks.HasMissed(isDown) && Finger is null && Raylib.IsCursorOnScreen())
            Screen.Point(pixel, isNowDown: true);
        Screen.Point(pixel, isDown);
        ShowCursor();
        if (Raylib.GetMouseWheelMove() is var notches && notches != 0)
            Screen.Wheel(notches);

        var isControl = IsDown(KeyboardKey.LeftControl, KeyboardKey.RightControl)
            || IsDown(KeyboardKey.LeftSuper, KeyboardKey.RightSuper);
        var isShift = IsDown(KeyboardKey.LeftShift, KeyboardKey.RightShift);
        // The queue also holds keys that are up again.
        while (Raylib.GetKeyPressed() is var pressed && pressed != 0)
            Press((KeyboardKey)pressed, isControl, isShift);
        foreach (var (raw, _, _) in Keys)
            if (Raylib.IsKeyPressedRepeat(raw))
                Press(raw, isControl, isShift);
        // Remote keyboards send an emoji as two halves, and neither is a letter.
        while (Raylib.GetCharPressed() is var letter && letter != 0)
            if (Rune.IsValid(letter))
                Screen.Type(char.ConvertFromUtf32(letter));
    }

    void Press(KeyboardKey pressed, bool isControl, bool isShift)
    {
        if (pressed == KeyboardKey.F11)
            ToggleFullScreen();
        if (isControl)
            pressed = KeyLetters.Of(pressed);
        foreach (var (raw, key, withControl) in Keys)
            if (raw == pressed && withControl == isControl)
                Screen.PressKey(key, isShift);
    }

    static bool IsDown(KeyboardKey one, KeyboardKey other) => Raylib.IsKeyDown(one) || Raylib.IsKeyDown(other);

    void ShowCursor()
    {
        var wanted = Screen.Hovered switch
        {
            { TakesKeys: true } => MouseCursor.IBeam,
            { IsOff: false } => MouseCursor.PointingHand,
            _ => MouseCursor.Default,
        };
        if (wanted != cursor)
            Raylib.SetMouseCursor(cursor = wanted);
    }
}
