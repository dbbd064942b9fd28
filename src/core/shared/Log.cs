using OSTREL.Shared;

namespace OSTREL.Common;

[Flags]
public enum LogChannel : uint { General = 1, Multiplayer = 2, API = 4, Ads = 8, KPI = 16, UI = 32, AI = 64 }

public enum LogLevel { Info, Warning, Error }

/// <summary>
/// The game's diary: to the console while developing, and to a rolling file in the data folder. Nothing secret goes in.
/// </summary>
public static class Log
{
    public const LogChannel AllChannels = (LogChannel)uint.MaxValue;

    static readonly LogWriter Nowhere = new();

    static LogWriter Writer => GameContext.IsRunning ? GameContext.Current.Find<LogWriter>() ?? Nowhere : Nowhere;

    public static void SetChannels(LogChannel channels) => Writer.Channels = channels;
    public static bool IsChannelEnabled(LogChannel channel) => (Writer.Channels & channel) == channel;

    public static void Print(LogLevel level, LogChannel channel, string message)
    {
        if (IsChannelEnabled(channel))
            Writer.Write(level, channel, message);
    }

    public static void Info(object message) => Print(LogLevel.Info, LogChannel.General, $"{message}");
    public static void Warning(object message) => Print(LogLevel.Warning, LogChannel.General, $"{message}");
    public static void Error(object message) => Print(LogLevel.Error, LogChannel.General, $"{message}");

    public static void KPIInfo(string message) => Print(LogLevel.Info, LogChannel.KPI, message);
    public static void APIInfo(string message) => Print(LogLevel.Info, LogChannel.API, message);
    public static void APIWarning(string message) => Print(LogLevel.Warning, LogChannel.API, message);
    public static void APIError(string message) => Print(LogLevel.Error, LogChannel.API, message);

    /// <summary>Written whatever the channels say.</summary>
    public static void ReleaseInfo(object message) => Writer.Write(LogLevel.Info, LogChannel.General, $"{message}");

    /// <summary>Deletes all that was written.</summary>
    public static void Forget() => Writer.Forget();

    public static void Assert(bool condition, string message = "")
    {
        if (!condition)
            Error($"Assertion failed. {message}");
    }
}
