namespace Loomwork;

/// <summary>
/// An event for its owner, who alone can raise it. Who subscribes or leaves while it is raised does so from the next
/// time on.
/// </summary>
public sealed class Emitter<T>
{
    readonly Listenable<T> listenable;
    ImmutableArray<Action<T>> listeners = ImmutableArray<Action<T>>.Empty;

    public Emitter() => listenable = new(listener =>
    {
        listeners = listeners.Add(listener);
        return Disposable.Create(() => listeners = listeners.Remove(listener));
    });

    public static implicit operator Listenable<T>(Emitter<T> emitter) => emitter.listenable;

    /// <summary>Removes all listeners.</summary>
    public void Clear() => listeners = ImmutableArray<Action<T>>.Empty;

    public void Emit(T value)
    {
        foreach (var listener in listeners)
            listener(value);
    }
}

public static class Emitter
{
    public static void Emit(this Emitter<Unit> emitter) => emitter.Emit(Unit.Default);
}
