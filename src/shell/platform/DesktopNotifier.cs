using Tmds.DBus.Protocol;

namespace OSTREL.Common;

/// <summary>The notification service that Linux desktops have in common.</summary>
public class DesktopNotifier
{
    internal const string
        Service = "org.freedesktop.Notifications", Place = "/org/freedesktop/Notifications",
        Signature = "susssasa{sv}i";

    internal static string Icon => Path.Combine(AppContext.BaseDirectory, "content/icons/emblem.svg");

    /// <summary>The service decides how long a notification stays.</summary>
    const int UsualTime = -1;

    /// <summary>Nobody waits for it: the library comes from the disk first, and the service may be slow.</summary>
    public virtual void Show(string title, string message, LocalPushNotification.NortificationChannelId channel)
    {
        if (OperatingSystem.IsLinux())
            _ = Task.Run(() => TrySend(DBusAddress.Session, title, message));
    }

    /// <returns>Whether the desktop has taken it. Without such a service the game's own banner has to do.</returns>
    internal static async Task<bool> TrySend(string? address, string title, string message)
    {
        if (string.IsNullOrEmpty(address))
            return false;
        try
        {
            using var desktop = new DBusConnection(address);
            await desktop.ConnectAsync();
            await desktop.CallMethodAsync(Write(desktop, title, message));
            return true;
        }
        catch (DBusExceptionBase)
        {
            return false;
        }
    }

    static MessageBuffer Write(DBusConnection desktop, string title, string message)
    {
        using var writer = desktop.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, Place, Service, "Notify", Signature, MessageFlags.None);
        writer.WriteString(GameStatus.GameName);
        writer.WriteUInt32(0); // replaces none
        writer.WriteString(Icon);
        writer.WriteString(title);
        writer.WriteString(message);
        writer.WriteArray(Array.Empty<string>()); // no buttons
        writer.WriteDictionary(new Dictionary<string, VariantValue>());
        writer.WriteInt32(UsualTime);
        return writer.CreateMessage();
    }
}
