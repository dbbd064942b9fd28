namespace Engine;

/// <summary>A picture that is painted once: some time ahead, or at once when somebody wants to see it before.</summary>
public sealed class Commission<T>(Func<T> paint)
{
    readonly TaskCompletionSource<T> result = new(TaskCreationOptions.RunContinuationsAsynchronously);
    int urgency = int.MaxValue;
    int isBegun;

    public bool HasFailed => result.Task.IsFaulted;

    /// <param name="isAhead">Nobody waits for it yet.</param>
    public Task<T> Order(bool isAhead = false) => Order(isAhead ? Workshop.Ahead : Workshop.Asked);

    internal Task<T> Order(int how)
    {
        if (how < urgency && !result.Task.IsCompleted)
            Workshop.Add(urgency = how, Paint);
        return result.Task;
    }

    void Paint()
    {
        // A more urgent order has put the same job into the queue a second time.
        if (Interlocked.Exchange(ref isBegun, 1) != 0)
            return;
        try
        {
            result.SetResult(paint());
        }
        catch (Exception fault)
        {
            result.SetException(fault);
        }
    }
}
