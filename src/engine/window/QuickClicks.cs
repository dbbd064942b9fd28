using System.Runtime.InteropServices;
using static Engine.X11;

namespace Engine;

/// <summary>
/// Raylib asks for the state of the mouse button, so it never sees a click that begins and ends between two questions:
/// those of touchpads, remote desktops and programs that play for a player. On X11 we hear of them here.
/// </summary>
sealed unsafe class QuickClicks : IDisposable
{
    const int AllMasterDevices = 1, RawButtonPress = 15, LeftButton = 1, GenericEvent = 35;

    /// <summary>Raylib gets the same click over another connection, perhaps so many looks at the mouse later.</summary>
    const int Patience = 2;

    readonly IntPtr display;
    int questionsLeft;

    public QuickClicks()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            display = XOpenDisplay(null);
            var (major, minor) = (2, 0);
            if (display == 0 || XIQueryVersion(display, ref major, ref minor) != 0)
                return;
            var bits = stackalloc byte[4];
            bits[RawButtonPress >> 3] = 1 << (RawButtonPress & 7);
            var mask = new EventMask { Device = AllMasterDevices, Length = 4, Bits = bits };
            _ = XISelectEvents(display, XDefaultRootWindow(display), &mask, 1);
            _ = XFlush(display);
        }
        catch (DllNotFoundException)
        {
            // Without these libraries there is no X11, and slow clicks still count.
        }
    }

    /// <summary>Whether there is a display. Without one, raylib would take the program down with it.</summary>
    public bool HasDisplay => display != 0 || !OperatingSystem.IsLinux();

    /// <summary>Ask once after each look at the mouse. True: the button was pressed and released unnoticed.</summary>
    public bool HasMissed(bool isDown)
    {
        if (display == 0)
            return false;
        var isDue = questionsLeft == 1 && !isDown;
        questionsLeft = isDown ? 0 : Math.Max(0, questionsLeft - 1);
        if (HasPress() && !isDown)
            questionsLeft = Patience;
        return isDue;
    }

    public void Dispose()
    {
        if (display != 0)
            _ = XCloseDisplay(display);
    }

    bool HasPress()
    {
        var hasPress = false;
        Event next;
        while (XPending(display) > 0)
        {
            _ = XNextEvent(display, &next);
            if (next.Type != GenericEvent || XGetEventData(display, &next) == 0)
                continue;
            hasPress |= next.Kind == RawButtonPress && next.Data->Button == LeftButton;
            XFreeEventData(display, &next);
        }
        return hasPress;
    }

    [StructLayout(LayoutKind.Sequential)]
    struct EventMask
    {
        public int Device, Length;
        public byte* Bits;
    }

    [StructLayout(LayoutKind.Explicit, Size = 192)]
    struct Event
    {
        [FieldOffset(0)] public int Type;
        [FieldOffset(36)] public int Kind;
        [FieldOffset(48)] public RawEvent* Data;
    }

    [StructLayout(LayoutKind.Explicit)]
    struct RawEvent
    {
        [FieldOffset(56)] public int Button;
    }

    [DllImport("libX11.so.6")]
    static extern int XFlush(IntPtr display);

    [DllImport("libX11.so.6")]
    static extern int XPending(IntPtr display);

    [DllImport("libX11.so.6")]
    static extern int XNextEvent(IntPtr display, Event* next);

    [DllImport("libX11.so.6")]
    static extern int XGetEventData(IntPtr display, Event* next);

    [DllImport("libX11.so.6")]
    static extern void XFreeEventData(IntPtr display, Event* next);

    [DllImport("libXi.so.6")]
    static extern int XIQueryVersion(IntPtr display, ref int major, ref int minor);

    [DllImport("libXi.so.6")]
    static extern int XISelectEvents(IntPtr display, IntPtr window, EventMask* masks, int count);
}
