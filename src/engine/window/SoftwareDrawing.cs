using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Where no graphics card helps, the processor does the work of OpenGL.</summary>
static class SoftwareDrawing
{
    const int MostThreads = 4;

    /// <summary>
    /// By itself software OpenGL takes a thread for every core, wakes all of them for every copy, and waits for the one
    /// whose core is painting a figure. Few do the same work with less ado. The limit is read when the window opens;
    /// what the player has set counts.
    /// </summary>
    public static void LimitThreads()
    {
        if (OperatingSystem.IsLinux())
            _ = setenv("LP_NUM_THREADS", $"{Math.Clamp(Environment.ProcessorCount / 2, 1, MostThreads)}", replaces: 0);
    }

    // .NET keeps a copy of its own, which OpenGL does not see.
    [DllImport("libc")]
    static extern int setenv(string name, string value, int replaces);
}
