namespace Bench;

/// <summary>
/// Marks a public static method that measures something and returns a <see cref="Figure"/>, or several with names of
/// their own.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class MeasureAttribute(string name) : Attribute
{
    public string Name => name;
}

public sealed record Figure(double Value, string Unit, string? Name = null);

public static class Measure
{
    /// <summary>The median of many runs, after enough of them that the compiler has done its best.</summary>
    public static Figure Time(Action run, int runs = 2000)
    {
        var times = new double[runs];
        for (var i = -runs; i < runs; i++)
        {
            var start = Stopwatch.GetTimestamp();
            run();
            if (i >= 0)
                times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        Array.Sort(times);
        return new(times[runs / 2], "ms");
    }

    /// <summary>What one run leaves to the garbage collector. The compiler's own leavings do not count.</summary>
    public static Figure Garbage(Action run, int runs = 2000)
    {
        var least = double.MaxValue;
        for (var batch = 0; batch < 5; batch++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < runs; i++)
                run();
            least = Math.Min(least, (GC.GetAllocatedBytesForCurrentThread() - before) / (double)runs);
        }
        return new(least, "bytes");
    }
}
