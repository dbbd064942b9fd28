namespace OSTREL.Common;

/// <summary>Knows what the server last said about an open transaction.</summary>
public sealed class RetryableTransactionManager
{
    readonly Emitter<RetryableTransaction> changed = new();
    RetryableTransaction current = new();

    public static RetryableTransactionManager Instance => GameContext.Current.GetOrAdd<RetryableTransactionManager>();

    public Listenable<RetryableTransaction> OnTransactionChanged => changed;

    public RetryableTransaction GetCurrentTransaction() => current;

    public void UpdateFromHeaders(IReadOnlyDictionary<string, string> headers)
    {
        var next = current.UpdateFromHeaders(headers);
        if (next == current)
            return;
        current = next;
        changed.Emit(next);
    }
}
