namespace OSTREL.Common;

/// <summary>What must be saved before the window closes. It waits for all of it, up to its own patience.</summary>
public sealed class Closing
{
    readonly List<Func<Task>> tasks = [];

    /// <summary>Disposing the result takes the task back, for scenes that end before the game does.</summary>
    public IDisposable Before(Func<Task> task)
    {
        tasks.Add(task);
        return Disposable.Create(() => tasks.Remove(task));
    }

    internal Task Finish() => Task.WhenAll(tasks.Select(task => task()).ToList());
}
