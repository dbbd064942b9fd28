namespace Loomwork;

/// <summary>
/// An effect that a handler wants. The loop starts it right after the handler; ending it is up to whoever executed it.
/// </summary>
public sealed class Command
{
    readonly Func<GameLoopContext, IDisposable> execute;

    internal Command(Func<GameLoopContext, IDisposable> execute) => this.execute = execute;

    public static Command None { get; } = new(_ => Disposable.None);

    public static Command Just(Func<IDisposable> execute) => new(_ => execute());

    /// <summary>The task goes on when the loop has ended. Disposing the command cancels it.</summary>
    public static Command FromTask(Func<CancellationToken, Task> task) => FromTask((_, cancel) => task(cancel));

    /// <summary>A task that is cancelled with the loop, for work that makes no sense without it.</summary>
    public static Command FromLoopTask(Func<CancellationToken, Task> task) => FromTask(async (context, cancel) =>
    {
        using var either = CancellationTokenSource.CreateLinkedTokenSource(cancel, context.CancellationToken);
        await task(either.Token);
    });

    public static Command Batch(params IEnumerable<Command> commands)
    {
        var all = commands.ToArray();
        return new(context =>
        {
            var started = new IDisposable[all.Length];
            for (var i = 0; i < all.Length; i++)
                started[i] = all[i].Execute(context);
            return Disposable.Batch(started);
        });
    }

    /// <summary>Builds the command anew at each execution.</summary>
    public static Command Defer(Func<Command> command) => Defer(_ => command());

    internal static Command Defer(Func<GameLoopContext, Command> command) =>
        new(context => command(context).Execute(context));

    internal static Command FromTask(Func<GameLoopContext, CancellationToken, Task> task) => new(context =>
    {
        var cancellation = new CancellationTokenSource();
        context.Frames.Forget(() => task(context, cancellation.Token));
        return Disposable.Create(cancellation.Cancel);
    });

    internal IDisposable Execute(GameLoopContext context) => execute(context);
}
