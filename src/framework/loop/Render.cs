namespace Loomwork;

/// <summary>Commands that show the world in views. They never change it.</summary>
public static partial class Render
{
    /// <summary>Called once, in the next update phase.</summary>
    public static Command Just(Action<ReadOnlyWorld> render) => new(context =>
    {
        context.Frames.Next(Phase.Update).OnCompleted(() => render(context.ReadOnlyWorld));
        return Disposable.None;
    });

    public static Command OnEveryFrame(Action<float, ReadOnlyWorld> render) =>
        GameLoopContext.RenderEveryFrame((deltaTime, context) => render(deltaTime, context.ReadOnlyWorld));

    public static Command OnChanged<T>(
        Func<ReadOnlyWorld, T> selector,
        Action<T, Maybe<T>, ReadOnlyWorld> render,
        IEqualityComparer<T>? comparer = null) => Change.Watch(
            GameLoopContext.RenderEveryFrame, world => selector(world), Show(render), comparer);

    public static Command OnEvent(Listenable<Unit> listenable, Action<ReadOnlyWorld> render) =>
        OnEvent(listenable, (world, _) => render(world));

    public static Command OnEvent<T>(Listenable<T> listenable, Action<ReadOnlyWorld, T> render) =>
        new(context => listenable.Listen(value => render(context.ReadOnlyWorld, value)));

    public static EntityRenderer<S> WithEntity<S>(EntityId id) where S : struct, IState => new(id);

    static Action<T, Maybe<T>, GameLoopContext> Show<T>(Action<T, Maybe<T>, ReadOnlyWorld> render) =>
        (current, previous, context) => render(current, previous, context.ReadOnlyWorld);

    public readonly struct EntityRenderer<S> where S : struct, IState
    {
        readonly EntityId id;

        internal EntityRenderer(EntityId id) => this.id = id;

        /// <summary>Rests while the entity is gone or without its component.</summary>
        public Command OnChanged<T>(
            Func<S, ReadOnlyWorld, T> selector,
            Action<T, Maybe<T>, ReadOnlyWorld> render,
            IEqualityComparer<T>? comparer = null) => Change.Watch(id, selector, Show(render), comparer);
    }
}
