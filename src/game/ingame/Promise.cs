namespace OSTREL.InGame;

/// <summary>What a button offers.</summary>
/// <param name="Before">What it has offered before, which a hand may still mean.</param>
/// <param name="Until">So long it may, in seconds.</param>
readonly record struct Promise<T>(T Now, T Before, double Until)
{
    const double Glance = 1;

    public Promise(T now) : this(now, now, Until: 0)
    {
    }

    /// <summary>Whoever presses gets what he has had time to read.</summary>
    public T ReadAt(double time) => time < Until ? Before : Now;

    public Promise<T> Change(T next, double time) => new(next, ReadAt(time), time + Glance);
}
