namespace OSTREL.Common;

/// <summary>
/// Follows the server: each answer sets it, and in between it runs with the game's own real time. Before the first
/// answer it is this computer's clock.
/// </summary>
/// <param name="realTime">Since the start of the game.</param>
public sealed class ServerClock(Func<TimeSpan> realTime) : TimeProvider
{
    (DateTimeOffset Time, TimeSpan At)? told;

    public override DateTimeOffset GetUtcNow() =>
        told is { } last ? last.Time + (realTime() - last.At) : base.GetUtcNow();

    public void Set(DateTimeOffset now) => told = (now, realTime());
}
