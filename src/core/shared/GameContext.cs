namespace OSTREL.Shared;

/// <summary>
/// All that belongs to one running game. Static names such as ApiList read it and hold nothing themselves, so tests run
/// side by side and two players never mix.
/// </summary>
public sealed class GameContext
{
    static readonly AsyncLocal<GameContext?> Running = new();
    static int kinds;

    // One place for each kind of part, so that the look-ups in every hit cost an array access.
    object?[] parts = new object?[32];

    public GameContext(params object[] parts)
    {
        foreach (var part in parts)
            typeof(GameContext).GetMethod(nameof(Set))!.MakeGenericMethod(part.GetType()).Invoke(this, [part]);
    }

    public static GameContext Current
    {
        get => Running.Value ?? throw new InvalidOperationException("No game is running here.");
        set => Running.Value = value;
    }

    public static bool IsRunning => Running.Value is not null;

    public T Get<T>() where T : class =>
        Find<T>() ?? throw new InvalidOperationException($"This game has no {typeof(T).Name}.");

    public T? Find<T>() where T : class => Place<T>.Index < parts.Length ? (T?)parts[Place<T>.Index] : null;

    /// <summary>The part, made at its first use.</summary>
    public T GetOrAdd<T>() where T : class, new() => Find<T>() ?? Set(new T());

    /// <summary>A game that begins with the same parts and then goes its own way.</summary>
    public GameContext Copy() => new() { parts = [.. parts] };

    /// <summary>Puts a part under the type it is asked for by, which may be one of its bases.</summary>
    public T Set<T>(T part) where T : class
    {
        if (Place<T>.Index >= parts.Length)
            Array.Resize(ref parts, Place<T>.Index * 2);
        parts[Place<T>.Index] = part;
        return part;
    }

    static class Place<T>
    {
        public static readonly int Index = Interlocked.Increment(ref kinds) - 1;
    }
}
