using System.ComponentModel;
using System.Diagnostics;
using System.Globalization;

namespace OSTREL.Common;

/// <summary>
/// Reminders that come though the game is closed. The desktop's session keeps them and asks the notification service at
/// their time; nothing of ours runs until then. They end with the session.
/// </summary>
public class SessionReminders
{
    const string Unit = "guild-of-six-reminder-";

    /// <summary>Longer than the session needs, and short enough for somebody who wants to close the window.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(2);

    /// <summary>Whether this desktop has somebody who keeps them.</summary>
    public virtual bool CanKeep =>
        Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") is { Length: > 0 } folder
        && File.Exists(Path.Combine(folder, "systemd", "private"));

    public virtual Task Keep(
        string title, string message, TimeSpan wait, LocalPushNotification.NortificationChannelId channel)
    {
        var due = (DateTime.UtcNow + wait).ToString("yyyy-MM-dd HH:mm:ss 'UTC'", CultureInfo.InvariantCulture);
        // By the calendar, for time in which the machine sleeps counts.
        return Run(
            "systemd-run", "--user", "--quiet", "--collect", $"--unit={Unit}{(int)channel}", $"--on-calendar={due}",
            "--timer-property=AccuracySec=1s",
            "busctl", "--user", "--", "call", DesktopNotifier.Service, DesktopNotifier.Place, DesktopNotifier.Service,
            "Notify", DesktopNotifier.Signature, GameStatus.GameName, "0", DesktopNotifier.Icon, title, message,
            "0", "0", "-1");
    }

    public virtual Task TakeBack() => Run("systemctl", "--user", "--quiet", "stop", $"{Unit}*.timer");

    async Task Run(string program, params string[] arguments)
    {
        if (!CanKeep)
            return;
        try
        {
            using var process = Process.Start(
                new ProcessStartInfo(program, arguments) { RedirectStandardError = true })!;
            var complaint = process.StandardError.ReadToEndAsync();
            await process.WaitForExitAsync().WaitAsync(Patience);
            if (process.ExitCode != 0)
                Log.Warning($"{program} has not kept a reminder: {(await complaint).Trim()}");
        }
        catch (Exception exception) when (exception is Win32Exception or TimeoutException)
        {
            Log.Warning($"No reminders while the game is closed: {exception.Message}");
        }
    }
}
