using System.Diagnostics;

namespace OSTREL.Common;

public class Browser
{
    /// <returns>Whether there is a browser.</returns>
    public virtual bool Open(string url)
    {
        try
        {
            using var _ = Process.Start(new ProcessStartInfo(url) { UseShellExecute = true });
            return true;
        }
        catch (Exception fault) when (fault is System.ComponentModel.Win32Exception or InvalidOperationException)
        {
            Log.Warning($"No browser came up. {fault.Message}");
            return false;
        }
    }
}
