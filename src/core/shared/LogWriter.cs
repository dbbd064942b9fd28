using System.Globalization;

namespace OSTREL.Common;

/// <summary>Writes lines to a file that starts anew when it has grown large, keeping the one before.</summary>
public sealed class LogWriter : IDisposable
{
    const long Largest = 2_000_000;

    readonly Lock gate = new();
    readonly string? path;
    readonly Action<string>? echo;
    StreamWriter? file;

    /// <param name="path">Without a file the lines only reach <paramref name="echo"/>.</param>
    public LogWriter(string? path = null, Action<string>? echo = null) => (this.path, this.echo) = (path, echo);

    public LogChannel Channels { get; set; } = Log.AllChannels;

    public void Write(LogLevel level, LogChannel channel, string message)
    {
        var line = string.Create(
            CultureInfo.InvariantCulture,
            $"{DateTime.UtcNow:yyyy-MM-dd HH:mm:ss.fff} {level,-7} {channel,-8} {message}");
        lock (gate)
        {
            Try(() => echo?.Invoke(line));
            if (!Try(() => Open()?.WriteLine(line)))
                Dispose();
        }
    }

    /// <summary>Begins a new file, and keeps none before it.</summary>
    public void Forget()
    {
        lock (gate)
        {
            Dispose();
            if (path is not null)
                Try(() =>
                {
                    File.Delete(path);
                    File.Delete(path + ".old");
                });
        }
    }

    /// <summary>Closes the file. Whatever is written later opens it again.</summary>
    public void Dispose()
    {
        lock (gate)
        {
            Try(() => file?.Dispose());
            file = null;
        }
    }

    /// <summary>A full disk must not end the game; the next line tries again.</summary>
    static bool Try(Action write)
    {
        try
        {
            write();
            return true;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    StreamWriter? Open()
    {
        if (path is null)
            return null;
        if (file?.BaseStream.Length > Largest)
        {
            Dispose();
            File.Move(path, path + ".old", overwrite: true);
        }
        return file ??= new(File.Open(path, FileMode.Append, FileAccess.Write, FileShare.ReadWrite))
        {
            AutoFlush = true,
        };
    }
}
