using System.Diagnostics.CodeAnalysis;

namespace Loomwork;

/// <summary>A value, or the reason why there is none.</summary>
public readonly struct Result<T, E> : IEquatable<Result<T, E>>
{
    readonly T value;
    readonly E error;
    readonly bool isOk;

    Result(T value, E error, bool isOk) => (this.value, this.error, this.isOk) = (value, error, isOk);

    public static Result<T, E> Ok(T value) => new(value, default!, true);
    public static Result<T, E> Error(E error) => new(default!, error, false);

    public static Result<T, E> FromMaybe(Maybe<T> maybe, Func<E> error) =>
        maybe.TryGet(out var value) ? Ok(value) : Error(error());

    public static implicit operator Result<T, E>(T value) => Ok(value);
    public static implicit operator Result<T, E>(ResultOk<T> ok) => Ok(ok.Value);
    public static implicit operator Result<T, E>(ResultError<E> error) => Error(error.Error);

    public static bool operator true(Result<T, E> result) => result.isOk;
    public static bool operator false(Result<T, E> result) => !result.isOk;
    public static Result<T, E> operator |(Result<T, E> left, Result<T, E> right) => left.isOk ? left : right;
    public static bool operator ==(Result<T, E> left, Result<T, E> right) => left.Equals(right);
    public static bool operator !=(Result<T, E> left, Result<T, E> right) => !left.Equals(right);

    public bool IsOk() => isOk;
    public bool IsError() => !isOk;

    public T WithDefault(T defaultValue) => isOk ? value : defaultValue;
    public T WithDefaultLazy(Func<T> defaultValue) => isOk ? value : defaultValue();

    public Result<R, E> Map<R>(Func<T, R> selector) =>
        isOk ? Result<R, E>.Ok(selector(value)) : Result<R, E>.Error(error);

    public Result<T, F> MapError<F>(Func<E, F> selector) =>
        isOk ? Result<T, F>.Ok(value) : Result<T, F>.Error(selector(error));

    public Result<R, F> MapBoth<R, F>(Func<T, R> selector, Func<E, F> errorSelector) =>
        isOk ? Result<R, F>.Ok(selector(value)) : Result<R, F>.Error(errorSelector(error));

    public R Unwrap<R>(Func<T, R> selector, R defaultValue) => isOk ? selector(value) : defaultValue;
    public R Unpack<R>(Func<T, R> selector, Func<E, R> defaultValue) => isOk ? selector(value) : defaultValue(error);
    public T Extract(Func<E, T> errorSelector) => isOk ? value : errorSelector(error);
    public Maybe<T> ToMaybe() => isOk ? Maybe.Just(value) : default;
    public Maybe<E> Error() => isOk ? default : Maybe.Just(error);

    public bool TryGet([MaybeNullWhen(false)] out T value, [MaybeNullWhen(true)] out E error)
    {
        (value, error) = (this.value, this.error);
        return isOk;
    }

    public bool TryGetValue([MaybeNullWhen(false)] out T value) => TryGet(out value, out _);

    public bool TryGetError([MaybeNullWhen(false)] out E error)
    {
        error = this.error;
        return !isOk;
    }

    public bool Equals(Result<T, E> other) =>
        isOk == other.isOk
        && (isOk
            ? EqualityComparer<T>.Default.Equals(value, other.value)
            : EqualityComparer<E>.Default.Equals(error, other.error));

    public override bool Equals(object? obj) => obj is Result<T, E> other && Equals(other);
    public override int GetHashCode() => HashCode.Combine(value, error, isOk);
    public override string ToString() => isOk ? $"Ok({value})" : $"Error({error})";
}

/// <summary>A value that fits every result, whatever its error would be.</summary>
public readonly struct ResultOk<T>(T value)
{
    public T Value { get; } = value;
}

/// <summary>An error that fits every result, whatever its value would be.</summary>
public readonly struct ResultError<E>(E error)
{
    public E Error { get; } = error;
}

public static class Result
{
    public static ResultOk<T> Ok<T>(T value) => new(value);
    public static Result<T, E> Ok<T, E>(T value) => Result<T, E>.Ok(value);
    public static ResultError<E> Error<E>(E error) => new(error);
    public static Result<T, E> Error<T, E>(E error) => Result<T, E>.Error(error);

    public static Result<T, E> FromMaybe<T, E>(Maybe<T> maybe, Func<E> error) => Result<T, E>.FromMaybe(maybe, error);

    public static Result<T, E> Join<T, E>(Result<Result<T, E>, E> result) => result.Extract(Result<T, E>.Error);

    public static Result<R, E> AndThen<T, E, R>(this Result<T, E> result, Func<T, Result<R, E>> selector) =>
        Join(result.Map(selector));

    public static Result<R, E> Map<T1, T2, E, R>(
        Result<T1, E> result1, Result<T2, E> result2, Func<T1, T2, R> selector) =>
        result1.AndThen(a => result2.Map(b => selector(a, b)));

    public static Result<R, E> Map<T1, T2, T3, E, R>(
        Result<T1, E> result1, Result<T2, E> result2, Result<T3, E> result3, Func<T1, T2, T3, R> selector) =>
        result1.AndThen(a => Map(result2, result3, (b, c) => selector(a, b, c)));

    public static Result<R, E> Map<T1, T2, T3, T4, E, R>(
        Result<T1, E> result1, Result<T2, E> result2, Result<T3, E> result3, Result<T4, E> result4,
        Func<T1, T2, T3, T4, R> selector) =>
        result1.AndThen(a => Map(result2, result3, result4, (b, c, d) => selector(a, b, c, d)));
}
