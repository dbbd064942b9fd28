namespace Engine;

/// <summary>Pictures that are painted in the background and handed to a canvas bit by bit.</summary>
interface IPictures : IDisposable
{
    /// <summary>Something can be shown.</summary>
    bool IsReady { get; }
    bool IsComplete { get; }
    long Bytes { get; }

    void Upload(Func<bool> isEnough);

    /// <summary>What has been painted ahead is wanted now.</summary>
    void Hurry();
}

/// <summary>When pictures have to be painted anew, the old ones stay until all new ones are there.</summary>
sealed class Edition<T>(Func<T> paint) : IDisposable where T : IPictures
{
    T? next;

    public T Current { get; private set; } = paint();
    public bool IsReady => Current.IsReady;
    public bool IsComplete => next is null && Current.IsComplete;
    public long Bytes => Current.Bytes + (next?.Bytes ?? 0);

    public void Repaint()
    {
        next?.Dispose();
        next = paint();
        if (!Current.IsReady)
            Replace(next);
    }

    public void Upload(Func<bool> isEnough)
    {
        Current.Upload(isEnough);
        next?.Upload(isEnough);
        if (next is { IsComplete: true })
            Replace(next);
    }

    public void Hurry()
    {
        Current.Hurry();
        next?.Hurry();
    }

    public void Dispose()
    {
        Current.Dispose();
        next?.Dispose();
    }

    void Replace(T edition)
    {
        Current.Dispose();
        (Current, next) = (edition, default);
    }
}
