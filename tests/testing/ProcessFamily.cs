namespace Testing;

/// <summary>What Linux tells of a process and all that it has started.</summary>
static class ProcessFamily
{
    /// <summary>The time on all cores since each of them started.</summary>
    public static TimeSpan ProcessorTime(int process) =>
        All(process).Aggregate(TimeSpan.Zero, (sum, member) => sum + ProcessorTimeOf(member));

    /// <summary>In bytes: what they alone hold, as a task manager counts it, and all with shared libraries.</summary>
    public static (long Own, long All) Memory(int process)
    {
        var lines = All(process).SelectMany(member => File.ReadLines($"/proc/{member}/smaps_rollup")).ToArray();
        long Sum(string name) => lines.Where(line => line.StartsWith(name)).Sum(
            line => 1024 * long.Parse(line.Split(' ', StringSplitOptions.RemoveEmptyEntries)[1]));
        return (Sum("Private_"), Sum("Rss:"));
    }

    /// <summary>Itself, and whatever it has started.</summary>
    public static IEnumerable<int> All(int process) => Directory.GetDirectories($"/proc/{process}/task")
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
