namespace Engine;

/// <summary>Pictures that are painted in the background.</summary>
interface IPictures : IDisposable
{
    /// <summary>Whether something can be shown.</summary>
    bool IsReady { get; }
    bool IsComplete { get; }

    /// <summary>The memory that is taken by what has been painted so far.</summary>
    long Bytes { get; }

    /// <summary>What was painted ahead is wanted now.</summary>
    void Hurry();
}

/// <summary>When pictures have to be painted anew, the old ones stay until all new ones are there.</summary>
sealed class Edition<T>(Func<T> paint) : IDisposable where T : IPictures
{
    T current = paint();
    T? next;

    public T Current
    {
        get
        {
            if (next is { IsComplete: true })
                Replace(next);
            return current;
        }
    }

    public bool IsReady => Current.IsReady;
    public bool IsComplete => Current.IsComplete && next is null;
    public long Bytes => Current.Bytes + (next?.Bytes ?? 0);

    public void Repaint()
    {
        next?.Dispose();
        next = paint();
        if (!current.IsReady)
            Replace(next);
    }

    public void Hurry()
    {
        current.Hurry();
        next?.Hurry();
    }

    public void Dispose()
    {
        current.Dispose();
        next?.Dispose();
    }

    void Replace(T edition)
    {
        current.Dispose();
        (current, next) = (edition, default);
    }
}
