using System.Collections;
using System.Runtime.CompilerServices;

namespace Loomwork;

/// <summary>
/// An array that never changes: each change gives a new one. So a holder can walk through it while others replace it. A
/// place outside of it is no error.
/// </summary>
[CollectionBuilder(typeof(ImmutableArray), nameof(ImmutableArray.Create))]
public readonly struct ImmutableArray<T> : IEnumerable<T>, IEquatable<ImmutableArray<T>>
{
    readonly ArraySegment<T> segment;

    internal ImmutableArray(ArraySegment<T> segment) => this.segment = segment;

    public static ImmutableArray<T> Empty { get; } = new(Array.Empty<T>());

    public int Count => segment.Count;

    public static ImmutableArray<T> Singleton(T value) => new(new T[] { value });

    public static ImmutableArray<T> Repeat(T value, int count)
    {
        var array = new T[checked((uint)count)];
        Array.Fill(array, value);
        return new(array);
    }

    public static ImmutableArray<T> FromArray(T[] array) => new((T[])array.Clone());

    public static bool operator ==(ImmutableArray<T> left, ImmutableArray<T> right) => left.Equals(right);
    public static bool operator !=(ImmutableArray<T> left, ImmutableArray<T> right) => !left.Equals(right);

    public Maybe<T> Get(int index) => Has(index) ? Maybe.Just(segment[index]) : default;
    public bool Contains(T value) => Position(value) >= 0;
    public Maybe<int> IndexOf(T value) => Found(Position(value));
    public Maybe<T> First(Func<T, bool> predicate) => Get(Position(predicate));
    public Maybe<int> FindIndex(Func<T, bool> predicate) => Found(Position(predicate));

    public Maybe<int> FindIndex<K>(Func<T, K> keySelector, K key, Func<K, K, bool> comparison) =>
        FindIndex(value => comparison(keySelector(value), key));

    public R FoldLeft<R>(R seed, Func<R, T, R> func)
    {
        foreach (var value in this)
            seed = func(seed, value);
        return seed;
    }

    public R FoldRight<R>(R seed, Func<R, T, R> func)
    {
        for (var i = Count - 1; i >= 0; i--)
            seed = func(seed, segment[i]);
        return seed;
    }

    public T[] ToArray() => AsSpan().ToArray();

    public ImmutableArray<T> Set(int index, T value)
    {
        if (!Has(index))
            return this;
        var array = ToArray();
        array[index] = value;
        return new(array);
    }

    public ImmutableArray<T> Add(T value) => new((T[])[.. AsSpan(), value]);

    public ImmutableArray<T> Append(ImmutableArray<T> other) => new((T[])[.. AsSpan(), .. other.AsSpan()]);

    /// <summary>A negative index counts from the end.</summary>
    public ImmutableArray<T> Slice(int index) => Slice(index, Count - index);

    public ImmutableArray<T> Slice(int index, int count)
    {
        if (Count == 0)
            return Empty;
        index = Math.Clamp(index < 0 ? index + Count : index, 0, Count);
        return new(segment.Slice(index, Math.Clamp(count, 0, Count - index)));
    }

    public ImmutableArray<T> RemoveAt(int index) =>
        !Has(index) ? this
        : index == 0 ? new(segment[1..])
        : index == Count - 1 ? new(segment[..index])
        : new((T[])[.. segment[..index], .. segment[(index + 1)..]]);

    public ImmutableArray<T> Remove(T value) => RemoveAt(Position(value));

    public ImmutableArray<R> Map<R>(Func<T, R> selector) => Map((value, _) => selector(value));

    public ImmutableArray<R> Map<R>(Func<T, int, R> selector)
    {
        if (Count == 0)
            return ImmutableArray<R>.Empty;
        var array = new R[Count];
        for (var i = 0; i < array.Length; i++)
            array[i] = selector(segment[i], i);
        return new(array);
    }

    public ImmutableArray<T> Filter(Func<T, bool> predicate)
    {
        if (Count == 0)
            return Empty;
        var (array, count) = (new T[Count], 0);
        foreach (var value in this)
            if (predicate(value))
                array[count++] = value;
        return new(new ArraySegment<T>(array, 0, count));
    }

    public ImmutableArray<T> Filter<K>(Func<T, K> keySelector, K key, Func<K, K, bool> comparison) =>
        Filter(value => comparison(keySelector(value), key));

    public bool Equals(ImmutableArray<T> other) => AsSpan().SequenceEqual(other.AsSpan());
    public override bool Equals(object? obj) => obj is ImmutableArray<T> other && Equals(other);

    public override int GetHashCode()
    {
        var hash = new HashCode();
        foreach (var value in this)
            hash.Add(value);
        return hash.ToHashCode();
    }

    public Enumerator GetEnumerator() => new(segment);
    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    ReadOnlySpan<T> AsSpan() => segment;

    bool Has(int index) => (uint)index < (uint)Count;

    static Maybe<int> Found(int position) => position >= 0 ? position : default(Maybe<int>);

    int Position(T value)
    {
        for (var i = 0; i < Count; i++)
            if (EqualityComparer<T>.Default.Equals(segment[i], value))
                return i;
        return -1;
    }

    int Position(Func<T, bool> predicate)
    {
        for (var i = 0; i < Count; i++)
            if (predicate(segment[i]))
                return i;
        return -1;
    }

    public struct Enumerator : IEnumerator<T>
    {
        readonly ArraySegment<T> segment;
        int index;

        internal Enumerator(ArraySegment<T> segment) => (this.segment, index) = (segment, -1);

        public readonly T Current => segment[index];
        readonly object? IEnumerator.Current => Current;

        public bool MoveNext() => ++index < segment.Count;
        public readonly void Reset() => throw new NotSupportedException();
        public readonly void Dispose() { }
    }
}

public static class ImmutableArray
{
    public static ImmutableArray<T> Create<T>(ReadOnlySpan<T> values) => new(values.ToArray());
    public static ImmutableArray<T> Empty<T>() => ImmutableArray<T>.Empty;
    public static ImmutableArray<T> Singleton<T>(T value) => ImmutableArray<T>.Singleton(value);
    public static ImmutableArray<T> Repeat<T>(T value, int count) => ImmutableArray<T>.Repeat(value, count);
    public static ImmutableArray<T> FromArray<T>(T[] array) => ImmutableArray<T>.FromArray(array);
    public static ImmutableArray<T> ToImmutableArray<T>(this IEnumerable<T> source) => new(source.ToArray());

    public static ImmutableArray<int> Range(int start, int count) =>
        Repeat(start, count).Map((first, index) => unchecked(first + index));
}
