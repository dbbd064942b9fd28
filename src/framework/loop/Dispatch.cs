namespace Loomwork;

/// <summary>The ways in which a message can arise. Each is handled in the frame after it was sent.</summary>
public static class Dispatch
{
    public static Command Just<M>() where M : struct, IMessage => Just_<M>.Default;

    /// <summary>The message is built right after the handler, so it knows what the handler has changed.</summary>
    public static Command Just<M>(Func<ReadOnlyWorld, M> message) where M : struct, IMessage => new(context =>
    {
        context.Dispatch(message(context.ReadOnlyWorld));
        return Disposable.None;
    });

    /// <summary>The world may only be read before the first wait.</summary>
    public static Command FromTask<M>(Func<ReadOnlyWorld, CancellationToken, Task<M>> message)
        where M : struct, IMessage =>
        Command.FromTask(async (context, cancel) =>
            context.Dispatch(await message(context.ReadOnlyWorld, cancel)));

    /// <inheritdoc cref="Command.FromLoopTask"/>
    public static Command FromLoopTask<M>(Func<CancellationToken, Task<M>> message) where M : struct, IMessage =>
        Command.FromTask(async (context, cancel) =>
        {
            using var either = CancellationTokenSource.CreateLinkedTokenSource(cancel, context.CancellationToken);
            context.Dispatch(await message(either.Token));
        });

    public static Command Delay<M>(TimeSpan delay, Func<ReadOnlyWorld, M> message) where M : struct, IMessage =>
        Command.FromTask(async (context, cancel) =>
        {
            await context.Frames.Delay(delay, cancel);
            context.Dispatch(message(context.ReadOnlyWorld));
        });

    public static Command DelayUnscaled<M>(TimeSpan delay, Func<ReadOnlyWorld, M> message) where M : struct, IMessage =>
        Command.FromTask(async (context, cancel) =>
        {
            await context.Frames.RealDelay(delay, cancel);
            context.Dispatch(message(context.ReadOnlyWorld));
        });

    public static Command OnEveryFrame<M>(Func<float, ReadOnlyWorld, M> message) where M : struct, IMessage =>
        GameLoopContext.TickEveryFrame((deltaTime, context) =>
            context.Dispatch(message(deltaTime, context.ReadOnlyWorld)));

    public static Command OnEveryFrameIf<M>(Func<float, ReadOnlyWorld, Maybe<M>> message) where M : struct, IMessage =>
        GameLoopContext.TickEveryFrame((deltaTime, context) =>
            context.DispatchIf(message(deltaTime, context.ReadOnlyWorld)));

    public static Command OnChanged<T, M>(
        Func<ReadOnlyWorld, T> selector,
        Func<T, Maybe<T>, ReadOnlyWorld, M> message,
        IEqualityComparer<T>? comparer = null) where M : struct, IMessage =>
        OnChangedIf(selector, (current, previous, world) => Maybe.Just(message(current, previous, world)), comparer);

    public static Command OnChangedIf<T, M>(
        Func<ReadOnlyWorld, T> selector,
        Func<T, Maybe<T>, ReadOnlyWorld, Maybe<M>> message,
        IEqualityComparer<T>? comparer = null) where M : struct, IMessage => Change.Watch(
            GameLoopContext.TickEveryFrame, world => selector(world), Send(message), comparer);

    public static Command OnEvent<M>(Listenable<Unit> listenable, Func<ReadOnlyWorld, M> message)
        where M : struct, IMessage => OnEvent(listenable, (_, world) => message(world));

    public static Command OnEvent<T, M>(Listenable<T> listenable, Func<T, ReadOnlyWorld, M> message)
        where M : struct, IMessage =>
        new(context => listenable.Listen(value => context.Dispatch(message(value, context.ReadOnlyWorld))));

    /// <summary>For an event that outlives the loop: nobody hears it for a loop that has ended.</summary>
    public static Command OnLoopEvent<M>(Listenable<Unit> listenable, Func<ReadOnlyWorld, M> message)
        where M : struct, IMessage => OnLoopEvent(listenable, (_, world) => message(world));

    /// <inheritdoc cref="OnLoopEvent{M}"/>
    public static Command OnLoopEvent<T, M>(Listenable<T> listenable, Func<T, ReadOnlyWorld, M> message)
        where M : struct, IMessage => new(context =>
        {
            var listening = listenable.Listen(value => context.Dispatch(message(value, context.ReadOnlyWorld)));
            context.CancellationToken.Register(listening.Dispose);
            return listening;
        });

    public static Command OnEvent<T1, T2, M>(Listenable<(T1, T2)> listenable, Func<T1, T2, ReadOnlyWorld, M> message)
        where M : struct, IMessage =>
        OnEvent(listenable, (values, world) => message(values.Item1, values.Item2, world));

    public static Command OnEvent<T1, T2, T3, M>(
        Listenable<(T1, T2, T3)> listenable, Func<T1, T2, T3, ReadOnlyWorld, M> message) where M : struct, IMessage =>
        OnEvent(listenable, (values, world) => message(values.Item1, values.Item2, values.Item3, world));

    public static Command OnEvent<T1, T2, T3, T4, M>(
        Listenable<(T1, T2, T3, T4)> listenable, Func<T1, T2, T3, T4, ReadOnlyWorld, M> message)
        where M : struct, IMessage =>
        OnEvent(listenable, (values, world) => message(values.Item1, values.Item2, values.Item3, values.Item4, world));

    public static EntityDispatcher<S> WithEntity<S>(EntityId id) where S : struct, IState => new(id);

    static Action<T, Maybe<T>, GameLoopContext> Send<T, M>(Func<T, Maybe<T>, ReadOnlyWorld, Maybe<M>> message)
        where M : struct, IMessage =>
        (current, previous, context) => context.DispatchIf(message(current, previous, context.ReadOnlyWorld));

    static void DispatchIf<M>(this GameLoopContext context, Maybe<M> message) where M : struct, IMessage
    {
        if (message.TryGet(out var present))
            context.Dispatch(present);
    }

    static class Just_<M> where M : struct, IMessage
    {
        public static readonly Command Default = Just(_ => default(M));
    }

    public readonly struct EntityDispatcher<S> where S : struct, IState
    {
        readonly EntityId id;

        internal EntityDispatcher(EntityId id) => this.id = id;

        /// <summary>Looks after the messages of each frame, so the next frame handles what this one changed.</summary>
        public Command OnChanged<T, M>(
            Func<S, ReadOnlyWorld, T> selector,
            Func<T, Maybe<T>, ReadOnlyWorld, Maybe<M>> message,
            IEqualityComparer<T>? comparer = null) where M : struct, IMessage =>
            Change.Watch(id, selector, Send(message), comparer);
    }
}
