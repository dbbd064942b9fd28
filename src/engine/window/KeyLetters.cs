using System.Runtime.InteropServices;
using Raylib_cs;
using static Engine.X11;

namespace Engine;

/// <summary>
/// Raylib calls a key by the letter that an American keyboard has in its place. On a French one the player who selects
/// all with Control and A presses another.
/// </summary>
static unsafe class KeyLetters
{
    const uint AnyKeyboard = 0x100;
    const int StateSize = 18;

    /// <summary>The rows of letters as raylib calls them, and the number of each row's first key on Linux.</summary>
    static readonly (string Letters, int First)[] Rows = [("QWERTYUIOP", 24), ("ASDFGHJKL;", 38), ("ZXCVBNM,./", 52)];

    /// <summary>The key that has this one's letter on an American keyboard.</summary>
    public static KeyboardKey Of(KeyboardKey key)
    {
        var (letters, first) = Array.Find(Rows, row => row.Letters.Contains((char)key));
        var display = letters is not null && OperatingSystem.IsLinux() ? XOpenDisplay(null) : 0;
        if (display == 0)
            return key;
        // Its first byte is the layout that the player has chosen among his own.
        var state = stackalloc byte[StateSize];
        _ = XkbGetState(display, AnyKeyboard, state);
        var letter = XkbKeycodeToKeysym(display, (byte)(first + letters!.IndexOf((char)key)), state[0], 0);
        _ = XCloseDisplay(display);
        // A Greek or Russian keyboard has other letters, and their places count.
        return letter is > 0 and < 128 ? (KeyboardKey)char.ToUpperInvariant((char)letter) : key;
    }

    [DllImport("libX11.so.6")]
    static extern int XkbGetState(nint display, uint device, byte* state);

    [DllImport("libX11.so.6")]
    static extern nint XkbKeycodeToKeysym(nint display, byte key, int layout, int level);
}
