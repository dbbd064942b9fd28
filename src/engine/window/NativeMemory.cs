using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// What OpenGL in software and Skia take beside .NET: nearly all of it for pictures, large and soon replaced.
/// </summary>
static class NativeMemory
{
    const int TrimThreshold = -1, MapThreshold = -3, Arenas = -8;

    /// <summary>
    /// Gives a picture's memory back as soon as the picture has gone. Without this the C library raises its limits with
    /// every large picture, and keeps their room for ever.
    /// </summary>
    public static void Economise()
    {
        if (!OperatingSystem.IsLinux())
            return;
        mallopt(MapThreshold, 128 << 10);
        mallopt(TrimThreshold, 128 << 10);
        mallopt(Arenas, 2);
    }

    public static void Trim()
    {
        if (OperatingSystem.IsLinux())
            malloc_trim(0);
    }

    [DllImport("libc")]
    static extern int mallopt(int what, int value);

    [DllImport("libc")]
    static extern int malloc_trim(nint rest);
}
