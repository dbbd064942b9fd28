using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The way to the display of a Linux desktop, for what raylib does not offer.</summary>
static class X11
{
    [DllImport("libX11.so.6")]
    public static extern nint XOpenDisplay(string? name);

    [DllImport("libX11.so.6")]
    public static extern int XCloseDisplay(nint display);

    [DllImport("libX11.so.6")]
    public static extern nint XDefaultRootWindow(nint display);
}
