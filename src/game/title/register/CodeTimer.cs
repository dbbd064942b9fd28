namespace OSTREL.Title;

/// <summary>How long the player has to wait before he may ask for another code.</summary>
static class CodeTimer
{
    /// <param name="sentAt">By the server's clock; nothing if no code is on its way.</param>
    public static int SecondsLeft(DateTime? sentAt)
    {
        if (sentAt is not { } start)
            return 0;
        var passed = WholeSecond(GameTimer.Now) - WholeSecond(start);
        return Math.Max(0, InGameContents.CODE_LIMIT_TIMER - (int)passed.TotalSeconds);
    }

    static DateTime WholeSecond(DateTime time) => time.AddTicks(-(time.Ticks % TimeSpan.TicksPerSecond));
}
