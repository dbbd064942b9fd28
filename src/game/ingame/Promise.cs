namespace OSTREL.InGame;

/// <summary>What a button offers.</summary>
/// <param name="Before">What it offered a moment ago, which a finger on its way still means.</param>
/// <param name="Until">Up to this time, in seconds, a press gets Before.</param>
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
