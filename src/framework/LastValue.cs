namespace Loomwork;

/// <summary>Notices changes of a value that is looked at in every frame.</summary>
sealed class LastValue<T>(IEqualityComparer<T>? comparer)
{
    readonly IEqualityComparer<T> comparer = comparer ?? EqualityComparer<T>.Default;
    Maybe<T> last;

    public bool Changes(T current, out Maybe<T> previous)
    {
        previous = last;
        if (previous.TryGet(out var value) && comparer.Equals(current, value))
            return false;
        last = current;
        return true;
    }
}
