namespace Loomwork;

/// <summary>
/// Loads values one after the other and then starts the command made from them, which ends with the loader's own.
/// Nothing unloads the values.
/// </summary>
public static class Loader
{
    public static Command Load<T>(ILoadable<T> loadable, Func<ReadOnlyWorld, T, Command> command) =>
        Run(async load =>
        {
            var a = await load.Value(loadable);
            return world => command(world, a);
        });

    public static Command Load<T1, T2>(
        ILoadable<T1> loadable1, ILoadable<T2> loadable2, Func<ReadOnlyWorld, T1, T2, Command> command) =>
        Run(async load =>
        {
            var (a, b) = (await load.Value(loadable1), await load.Value(loadable2));
            return world => command(world, a, b);
        });

    public static Command Load<T1, T2, T3>(
        ILoadable<T1> loadable1, ILoadable<T2> loadable2, ILoadable<T3> loadable3,
        Func<ReadOnlyWorld, T1, T2, T3, Command> command) =>
        Run(async load =>
        {
            var (a, b, c) = (await load.Value(loadable1), await load.Value(loadable2), await load.Value(loadable3));
            return world => command(world, a, b, c);
        });

    public static Command Load<T1, T2, T3, T4>(
        ILoadable<T1> loadable1, ILoadable<T2> loadable2, ILoadable<T3> loadable3, ILoadable<T4> loadable4,
        Func<ReadOnlyWorld, T1, T2, T3, T4, Command> command) =>
        Run(async load =>
        {
            var (a, b) = (await load.Value(loadable1), await load.Value(loadable2));
            var (c, d) = (await load.Value(loadable3), await load.Value(loadable4));
            return world => command(world, a, b, c, d);
        });

    public static Command Load<T1, T2, T3, T4, T5>(
        ILoadable<T1> loadable1, ILoadable<T2> loadable2, ILoadable<T3> loadable3, ILoadable<T4> loadable4,
        ILoadable<T5> loadable5, Func<ReadOnlyWorld, T1, T2, T3, T4, T5, Command> command) =>
        Run(async load =>
        {
            var (a, b) = (await load.Value(loadable1), await load.Value(loadable2));
            var (c, d) = (await load.Value(loadable3), await load.Value(loadable4));
            var e = await load.Value(loadable5);
            return world => command(world, a, b, c, d, e);
        });

    public static Command Load<T1, T2, T3, T4, T5, T6>(
        ILoadable<T1> loadable1, ILoadable<T2> loadable2, ILoadable<T3> loadable3, ILoadable<T4> loadable4,
        ILoadable<T5> loadable5, ILoadable<T6> loadable6,
        Func<ReadOnlyWorld, T1, T2, T3, T4, T5, T6, Command> command) =>
        Run(async load =>
        {
            var (a, b) = (await load.Value(loadable1), await load.Value(loadable2));
            var (c, d) = (await load.Value(loadable3), await load.Value(loadable4));
            var (e, f) = (await load.Value(loadable5), await load.Value(loadable6));
            return world => command(world, a, b, c, d, e, f);
        });

    public static Command Load<T1, T2, T3, T4, T5, T6, T7>(
        ILoadable<T1> loadable1, ILoadable<T2> loadable2, ILoadable<T3> loadable3, ILoadable<T4> loadable4,
        ILoadable<T5> loadable5, ILoadable<T6> loadable6, ILoadable<T7> loadable7,
        Func<ReadOnlyWorld, T1, T2, T3, T4, T5, T6, T7, Command> command) =>
        Run(async load =>
        {
            var (a, b) = (await load.Value(loadable1), await load.Value(loadable2));
            var (c, d) = (await load.Value(loadable3), await load.Value(loadable4));
            var (e, f) = (await load.Value(loadable5), await load.Value(loadable6));
            var g = await load.Value(loadable7);
            return world => command(world, a, b, c, d, e, f, g);
        });

    public static Command Load<T1, T2, T3, T4, T5, T6, T7, T8>(
        ILoadable<T1> loadable1, ILoadable<T2> loadable2, ILoadable<T3> loadable3, ILoadable<T4> loadable4,
        ILoadable<T5> loadable5, ILoadable<T6> loadable6, ILoadable<T7> loadable7, ILoadable<T8> loadable8,
        Func<ReadOnlyWorld, T1, T2, T3, T4, T5, T6, T7, T8, Command> command) =>
        Run(async load =>
        {
            var (a, b) = (await load.Value(loadable1), await load.Value(loadable2));
            var (c, d) = (await load.Value(loadable3), await load.Value(loadable4));
            var (e, f) = (await load.Value(loadable5), await load.Value(loadable6));
            var (g, h) = (await load.Value(loadable7), await load.Value(loadable8));
            return world => command(world, a, b, c, d, e, f, g, h);
        });

    static Command Run(Func<Loading, Task<Func<ReadOnlyWorld, Command>>> load) =>
        Command.FromTask(async (context, cancel) =>
        {
            var command = await load(new(context, cancel));
            var started = command(context.ReadOnlyWorld).Execute(context);
            var cancelled = new TaskCompletionSource();
            using var registration = cancel.Register(cancelled.SetResult);
            await cancelled.Task;
            started.Dispose();
        });

    readonly record struct Loading(GameLoopContext Context, CancellationToken Cancel)
    {
        public Task<T> Value<T>(ILoadable<T> loadable) => loadable.Load(Context.ReadOnlyWorld, Cancel);
    }
}
