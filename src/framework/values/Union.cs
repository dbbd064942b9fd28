/*
 * Wraps one reference whose type is tested when it is read, so no tag says which of the two it is.
 * From and the conversions accept null, which makes an empty union that Match sends to
 * caseNothing.
 */
using System.Diagnostics.CodeAnalysis;

namespace Loomwork;

/// <summary>An object of one of two types, or nothing.</summary>
public sealed class Union<T1, T2> : IEquatable<Union<T1, T2>> where T1 : class where T2 : class
{
    readonly object? value;

    Union(object? value) => this.value = value;

    public static Union<T1, T2> From(T1? value) => new(value);
    public static Union<T1, T2> From(T2? value) => new(value);

    public static implicit operator Union<T1, T2>(T1? value) => From(value);
    public static implicit operator Union<T1, T2>(T2? value) => From(value);

    public static bool operator ==(Union<T1, T2>? left, Union<T1, T2>? right) => Equals(left, right);
    public static bool operator !=(Union<T1, T2>? left, Union<T1, T2>? right) => !Equals(left, right);

    /// <summary>
    /// The first type is tested first: an object that fits both goes to caseValue1.
    /// </summary>
    public R Match<R>(Func<T1, R> caseValue1, Func<T2, R> caseValue2, Func<R> caseNothing) => value switch
    {
        T1 first => caseValue1(first),
        T2 second => caseValue2(second),
        _ => caseNothing(),
    };

    public bool Is([NotNullWhen(true)] out T1? result) => (result = value as T1) is not null;
    public bool Is([NotNullWhen(true)] out T2? result) => (result = value as T2) is not null;

    /// <summary>
    /// Compares the held objects by their own Equals. Two empty unions are equal, but an empty
    /// union differs from a null reference.
    /// </summary>
    public bool Equals(Union<T1, T2>? other) => other is not null && Equals(value, other.value);
    public override bool Equals(object? obj) => Equals(obj as Union<T1, T2>);
    public override int GetHashCode() => value?.GetHashCode() ?? 0;
}
