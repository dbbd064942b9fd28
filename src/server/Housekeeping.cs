using System.Runtime.InteropServices;

namespace OSTREL.Server;

/// <summary>
/// The server runs all day and does little. What it needed once, to start and for first answers, is a third of its
/// memory, and nothing would ever make it give that back.
/// </summary>
static class Housekeeping
{
    static readonly TimeSpan Pause = TimeSpan.FromMinutes(5);

    public static async Task Run()
    {
        while (true)
        {
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
            if (OperatingSystem.IsLinux())
                malloc_trim(0);
            await Task.Delay(Pause);
        }
    }

    [DllImport("libc")]
    static extern int malloc_trim(nint rest);
}
