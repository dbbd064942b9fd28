using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>The clock of every rule with a date: the server's, in UTC.</summary>
public static class GameTimer
{
    public static DateTime Now => (GameContext.Current.Find<TimeProvider>() ?? TimeProvider.System).GetUtcNow().UtcDateTime;
}
