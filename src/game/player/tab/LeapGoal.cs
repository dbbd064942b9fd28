namespace OSTREL.InGame;

/// <summary>
/// The level to which one press takes the guild master. More gold would reach further in every other second, and
/// whoever has read 190 wants neither 205 nor its price.
/// </summary>
sealed class LeapGoal
{
    static readonly TimeSpan TimeToStand = TimeSpan.FromSeconds(10);

    uint from, level;
    TimeSpan until;

    /// <param name="now">The guild master's own level.</param>
    /// <param name="best">That the gold reaches.</param>
    public uint At(uint now, uint best, TimeSpan time)
    {
        if (now != from || best < level || time >= until)
            (from, level, until) = (now, best, time + TimeToStand);
        return level;
    }
}
