namespace Loomwork;

/// <summary>Produces one value that takes time.</summary>
public interface ILoadable<T>
{
    Task<T> Load(ReadOnlyWorld world, CancellationToken cancellationToken);
}

public static class Loadable
{
    public static ILoadable<T> Create<T>(Func<ReadOnlyWorld, CancellationToken, Task<T>> load) => new Function<T>(load);

    /// <summary>Loads a template, which is a function that makes a view, and makes one.</summary>
    public static ILoadable<T> FromTemplate<T>(Func<CancellationToken, Task<Func<T>>> template) =>
        Create(async (_, cancel) => (await template(cancel))());

    sealed class Function<T>(Func<ReadOnlyWorld, CancellationToken, Task<T>> load) : ILoadable<T>
    {
        public Task<T> Load(ReadOnlyWorld world, CancellationToken cancellationToken) => load(world, cancellationToken);
    }
}

public static class Loadable<T>
{
    public static ILoadable<T> FromTemplate<P>(Func<CancellationToken, Task<Func<P>>> template) where P : T =>
        Loadable.Create<T>(async (_, cancel) => (await template(cancel))());
}
