using System.Diagnostics.CodeAnalysis;

namespace Loomwork;

/// <summary>A value that may be missing. Nobody can read it without saying what happens then.</summary>
public readonly struct Maybe<T> : IEquatable<Maybe<T>>
{
    readonly T value;
    readonly bool isJust;

    Maybe(T value) => (this.value, isJust) = (value, true);

    public static Maybe<T> Nothing => default;

    public static Maybe<T> Just(T value) => new(value);

    public static implicit operator Maybe<T>(T value) => new(value);
    public static implicit operator Maybe<T>(MaybeNothing _) => default;

    public static bool operator true(Maybe<T> maybe) => maybe.isJust;
    public static bool operator false(Maybe<T> maybe) => !maybe.isJust;
    public static Maybe<T> operator |(Maybe<T> left, Maybe<T> right) => left.isJust ? left : right;
    public static bool operator ==(Maybe<T> left, Maybe<T> right) => left.Equals(right);
    public static bool operator !=(Maybe<T> left, Maybe<T> right) => !left.Equals(right);

    public T WithDefault(T defaultValue) => isJust ? value : defaultValue;
    public T WithDefaultLazy(Func<T> defaultValue) => isJust ? value : defaultValue();
    public Maybe<R> Map<R>(Func<T, R> selector) => isJust ? Maybe<R>.Just(selector(value)) : default;
    public Maybe<T> Filter(Func<T, bool> predicate) => isJust && predicate(value) ? this : default;
    public R Unwrap<R>(Func<T, R> selector, R defaultValue) => isJust ? selector(value) : defaultValue;
    public R Unpack<R>(Func<T, R> selector, Func<R> defaultValue) => isJust ? selector(value) : defaultValue();

    public bool TryGet([MaybeNullWhen(false)] out T result)
    {
        result = value;
        return isJust;
    }

    public bool Equals(Maybe<T> other) =>
        isJust == other.isJust && (!isJust || EqualityComparer<T>.Default.Equals(value, other.value));

    public override bool Equals(object? obj) => obj is Maybe<T> other && Equals(other);
    public override int GetHashCode() => HashCode.Combine(value, isJust);
    public override string ToString() => isJust ? $"Just({value})" : "Nothing";
}

/// <summary>The missing value of every type.</summary>
public readonly struct MaybeNothing;

public static class Maybe
{
    public static MaybeNothing Nothing => default;

    public static Maybe<T> Just<T>(T value) => Maybe<T>.Just(value);

    public static Maybe<T> Join<T>(Maybe<Maybe<T>> maybe) => maybe.TryGet(out var inner) ? inner : default;

    public static Maybe<R> Map<T1, T2, R>(Maybe<T1> maybe1, Maybe<T2> maybe2, Func<T1, T2, R> selector) =>
        maybe1.TryGet(out var a) && maybe2.TryGet(out var b) ? Just(selector(a, b)) : default;

    public static Maybe<R> Map<T1, T2, T3, R>(
        Maybe<T1> maybe1, Maybe<T2> maybe2, Maybe<T3> maybe3, Func<T1, T2, T3, R> selector) =>
        maybe1.TryGet(out var a) && maybe2.TryGet(out var b) && maybe3.TryGet(out var c)
            ? Just(selector(a, b, c))
            : default;

    public static Maybe<R> Map<T1, T2, T3, T4, R>(
        Maybe<T1> maybe1, Maybe<T2> maybe2, Maybe<T3> maybe3, Maybe<T4> maybe4, Func<T1, T2, T3, T4, R> selector) =>
        maybe1.TryGet(out var a) && maybe2.TryGet(out var b) && maybe3.TryGet(out var c) && maybe4.TryGet(out var d)
            ? Just(selector(a, b, c, d))
            : default;

    public static Maybe<R> Map<T1, T2, R>((Maybe<T1>, Maybe<T2>) maybes, Func<T1, T2, R> selector) =>
        Map(maybes.Item1, maybes.Item2, selector);

    public static Maybe<R> Map<T1, T2, T3, R>(
        (Maybe<T1>, Maybe<T2>, Maybe<T3>) maybes, Func<T1, T2, T3, R> selector) =>
        Map(maybes.Item1, maybes.Item2, maybes.Item3, selector);

    public static Maybe<R> Map<T1, T2, T3, T4, R>(
        (Maybe<T1>, Maybe<T2>, Maybe<T3>, Maybe<T4>) maybes, Func<T1, T2, T3, T4, R> selector) =>
        Map(maybes.Item1, maybes.Item2, maybes.Item3, maybes.Item4, selector);

    public static Maybe<R> AndThen<T, R>(this Maybe<T> maybe, Func<T, Maybe<R>> selector) => Join(maybe.Map(selector));

    public static Maybe<R> AndThen<T1, T2, R>(
        Maybe<T1> maybe1, Maybe<T2> maybe2, Func<T1, T2, Maybe<R>> selector) => Join(Map(maybe1, maybe2, selector));

    public static Maybe<R> AndThen<T1, T2, T3, R>(
        Maybe<T1> maybe1, Maybe<T2> maybe2, Maybe<T3> maybe3, Func<T1, T2, T3, Maybe<R>> selector) =>
        Join(Map(maybe1, maybe2, maybe3, selector));

    public static Maybe<R> AndThen<T1, T2, T3, T4, R>(
        Maybe<T1> maybe1, Maybe<T2> maybe2, Maybe<T3> maybe3, Maybe<T4> maybe4,
        Func<T1, T2, T3, T4, Maybe<R>> selector) =>
        Join(Map(maybe1, maybe2, maybe3, maybe4, selector));
}
