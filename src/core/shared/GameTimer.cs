using System.Globalization;

namespace OSTREL.Common;

/// <summary>The clock of every rule with a date: the server's, in UTC.</summary>
public static class GameTimer
{
    public static DateTime Now => Clock.GetUtcNow().UtcDateTime;

    static TimeProvider Clock => Shared.GameContext.Current.Find<TimeProvider>() ?? TimeProvider.System;

    /// <summary>Follows what the server says. False for a text that is no time, which changes nothing.</summary>
    public static bool SetTime(string time)
    {
        if (!DateTimeOffset.TryParse(time, CultureInfo.InvariantCulture, out var now))
            return false;
        (Clock as ServerClock)?.Set(now);
        return true;
    }

    /// <summary>Such as 2024-01-05T03:04:05Z, for a time in UTC.</summary>
    public static string ToISOFormat(DateTime dateTime) =>
        dateTime.ToString("yyyy-MM-ddTHH:mm:ss'Z'", CultureInfo.InvariantCulture);
}
