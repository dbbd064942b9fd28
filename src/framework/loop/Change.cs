namespace Loomwork;

/// <summary>Looks at a value in every frame and tells of its changes.</summary>
static class Change
{
    /// <param name="everyFrame">The phase in which it looks.</param>
    /// <param name="select">While there is no value, nothing is compared and nothing forgotten.</param>
    public static Command Watch<T>(
        Func<Action<float, GameLoopContext>, Command> everyFrame,
        Func<ReadOnlyWorld, Maybe<T>> select,
        Action<T, Maybe<T>, GameLoopContext> tell,
        IEqualityComparer<T>? comparer) => Command.Defer(() =>
    {
        var comparerSafe = comparer ?? EqualityComparer<T>.Default;
        var previous = default(Maybe<T>);
        return everyFrame((_, context) =>
        {
            if (!select(context.ReadOnlyWorld).TryGet(out var current)
                || previous.TryGet(out var last) && comparerSafe.Equals(current, last))
                return;
            tell(current, previous, context);
            previous = current;
        });
    });

    /// <summary>The same for a component, also before its entity exists and after it has gone.</summary>
    public static Command Watch<S, T>(
        EntityId id,
        Func<S, ReadOnlyWorld, T> selector,
        Action<T, Maybe<T>, GameLoopContext> tell,
        IEqualityComparer<T>? comparer) where S : struct, IState => Watch(
            GameLoopContext.RenderEveryFrame,
            world => world.Entities.Get<S>(id).TryGet(out var state) ? selector(state, world) : default(Maybe<T>),
            tell, comparer);
}
