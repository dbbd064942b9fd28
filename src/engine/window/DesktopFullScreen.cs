using System.Runtime.InteropServices;
using Raylib_cs;
using static Engine.X11;

namespace Engine;

/// <summary>
/// Raylib makes the window as large as the monitor and keeps it above all others, so whoever turns to another program
/// would still see the game. The desktop itself lets that program come forward, and hides its own bars for ours.
/// </summary>
static unsafe class DesktopFullScreen
{
    const int ClientMessage = 33, Format = 32, FromProgram = 1;

    /// <summary>Messages to the window manager go to whoever manages the children of the root.</summary>
    const nint ToManager = 1 << 19 | 1 << 20;

    /// <summary>For the window that has the keyboard, which is ours when the player asks for it.</summary>
    public static void Ask(bool isFull)
    {
        Raylib.ClearWindowState(ConfigFlags.TopmostWindow);
        var display = OperatingSystem.IsLinux() ? XOpenDisplay(null) : 0;
        if (display == 0)
            return;
        _ = XGetInputFocus(display, out var window, out _);
        var message = new Event
        {
            Type = ClientMessage, Window = window, Message = XInternAtom(display, "_NET_WM_STATE", 0), Format = Format,
            IsOn = isFull ? 1 : 0, State = XInternAtom(display, "_NET_WM_STATE_FULLSCREEN", 0), Source = FromProgram,
        };
        _ = XSendEvent(display, XDefaultRootWindow(display), 0, ToManager, &message);
        _ = XCloseDisplay(display);
    }

    [StructLayout(LayoutKind.Explicit, Size = 192)]
    struct Event
    {
        [FieldOffset(0)] public int Type;
        [FieldOffset(32)] public nint Window;
        [FieldOffset(40)] public nint Message;
        [FieldOffset(48)] public int Format;
        [FieldOffset(56)] public nint IsOn;
        [FieldOffset(64)] public nint State;
        [FieldOffset(80)] public nint Source;
    }

    [DllImport("libX11.so.6")]
    static extern nint XInternAtom(nint display, string name, int onlyKnown);

    [DllImport("libX11.so.6")]
    static extern int XGetInputFocus(nint display, out nint window, out int revertsTo);

    [DllImport("libX11.so.6")]
    static extern int XSendEvent(nint display, nint window, int propagates, nint mask, Event* message);
}
