namespace Testing;

/// <summary>What Linux tells of a process and all that it has started.</summary>
static class ProcessFamily
{
    /// <summary>The time on all cores since each of them started.</summary>
    public static TimeSpan ProcessorTime(int process) =>
        All(process).Aggregate(TimeSpan.Zero, (sum, member) => sum + ProcessorTimeOf(member));

    /// <summary>In bytes, shared libraries included.</summary>
    public static long Memory(int process) => All(process).Sum(member => File.ReadLines($"/proc/{member}/status")
        .Where(line => line.StartsWith("VmRSS:")).Sum(line => 1024 * long.Parse(line.Split(' ')[^2])));

    static IEnumerable<int> All(int process) => Directory.GetDirectories($"/proc/{process}/task")
        .SelectMany(thread => File.ReadAllText($"{thread}/children").Split(' ', StringSplitOptions.RemoveEmptyEntries))
        .SelectMany(child => All(int.Parse(child))).Prepend(process);

    static TimeSpan ProcessorTimeOf(int process)
    {
        // The name in brackets may hold anything; 14th and 15th come the hundredths of a second.
        var figures = File.ReadAllText($"/proc/{process}/stat").Split(')')[^1]
            .Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return TimeSpan.FromMilliseconds(10 * (long.Parse(figures[11]) + long.Parse(figures[12])));
    }
}
