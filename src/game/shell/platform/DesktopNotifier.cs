using System.ComponentModel;
using System.Diagnostics;

namespace OSTREL.Common;

/// <summary>The notification service of the desktop, through its usual command.</summary>
public class DesktopNotifier
{
    public virtual void Show(string title, string message, LocalPushNotification.NortificationChannelId channel)
    {
        if (!OperatingSystem.IsLinux() || Environment.GetEnvironmentVariable("DBUS_SESSION_BUS_ADDRESS") is null)
            return;
        try
        {
            // Arguments are handed over one by one, so no text can become a command; "--" ends the options.
            using var _ = Process.Start(new ProcessStartInfo(
                "notify-send",
                ["-a", Game.Name, "-c", $"x-guild-of-six.{channel}".ToLowerInvariant(), "--", title, message]));
        }
        catch (Win32Exception)
        {
            // No such service on this desktop; the banner is shown all the same.
        }
    }
}
