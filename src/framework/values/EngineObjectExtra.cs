namespace Loomwork;

/// <summary>Something in the engine's tree.</summary>
public interface IEngineObject
{
    IEngineObject? Parent { get; }
    IReadOnlyList<IEngineObject> Children { get; }
}

/// <summary>Turns what may be missing into a <see cref="Maybe{T}"/>.</summary>
public static class EngineObjectExtra
{
    public static Maybe<T> AsMaybe<T>(this T? obj) where T : class => obj is null ? default : Maybe.Just(obj);
    public static Maybe<T> AsMaybe<T>(this T? obj) where T : struct => obj is { } value ? value : default(Maybe<T>);

    public static Maybe<T> GetComponentMaybe<T>(this IEngineObject? obj) where T : class =>
        obj.AsMaybe().GetComponent<T>();

    public static Maybe<T> GetComponent<T>(this Maybe<IEngineObject> obj) where T : class =>
        obj.AndThen(found => (found as T).AsMaybe());

    public static Maybe<T> GetComponentInChildren<T>(this Maybe<IEngineObject> obj) where T : class
    {
        if (!obj.TryGet(out var found))
            return default;
        if (found is T component)
            return component;
        foreach (var child in found.Children)
            if (child.AsMaybe().GetComponentInChildren<T>().TryGet(out var below))
                return below;
        return default;
    }

    public static Maybe<T> GetComponentInParent<T>(this Maybe<IEngineObject> obj) where T : class =>
        obj.AndThen(found => found is T component ? component : found.Parent.AsMaybe().GetComponentInParent<T>());
}
