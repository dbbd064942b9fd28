namespace OSTREL.InGame;

/// <summary>The gold for which a price has been worked out.</summary>
/// <param name="Before">That of the price before it, which a hand may still mean.</param>
/// <param name="Until">So long it may, in seconds.</param>
readonly record struct PricedGold(LargeNumber Now, LargeNumber Before = default, double Until = 0)
{
    const double Glance = 0.6;

    /// <summary>Whoever presses pays what he has had time to read.</summary>
    public LargeNumber ReadAt(double time) => time < Until && Before < Now ? Before : Now;

    /// <summary>More has come in, and another price stands there.</summary>
    public PricedGold Rise(LargeNumber gold, double time) => new(gold, ReadAt(time), time + Glance);
}
