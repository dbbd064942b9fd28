using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>Eight numbers that are calculated at once. Comparisons give masks for Pick().</summary>
readonly struct F(Vector256<float> v)
{
    public readonly Vector256<float> V = v;
    const MethodImplOptions Fast = MethodImplOptions.AggressiveInlining;

    [MethodImpl(Fast)]
    public static implicit operator F(float f) => new(Vector256.Create(f));

    [MethodImpl(Fast)]
    public static F operator +(F a, F b) => new(a.V + b.V);

    [MethodImpl(Fast)]
    public static F operator -(F a, F b) => new(a.V - b.V);

    [MethodImpl(Fast)]
    public static F operator -(F a) => new(-a.V);

    [MethodImpl(Fast)]
    public static F operator *(F a, F b) => new(a.V * b.V);

    [MethodImpl(Fast)]
    public static F operator /(F a, F b) => new(a.V / b.V);

    [MethodImpl(Fast)]
    public static F operator <(F a, F b) => new(Vector256.LessThan(a.V, b.V));

    [MethodImpl(Fast)]
    public static F operator >(F a, F b) => new(Vector256.GreaterThan(a.V, b.V));

    [MethodImpl(Fast)]
    public static F operator &(F a, F b) => new(a.V & b.V);

    [MethodImpl(Fast)]
    public static F operator |(F a, F b) => new(a.V | b.V);

    [MethodImpl(Fast)]
    public static F operator ^(F a, F b) => new(a.V ^ b.V);

    [MethodImpl(Fast)]
    public static F operator ~(F a) => new(~a.V);

    public bool Any
    {
        [MethodImpl(Fast)]
        get => V.ExtractMostSignificantBits() != 0;
    }
    public float this[int lane] => V.GetElement(lane);
}

/// <summary>Eight points, directions or colours.</summary>
readonly struct F3(F x, F y, F z)
{
    public readonly F X = x;
    public readonly F Y = y;
    public readonly F Z = z;
    const MethodImplOptions Fast = MethodImplOptions.AggressiveInlining;

    [MethodImpl(Fast)]
    public static implicit operator F3(Vector3 v) => new(v.X, v.Y, v.Z);

    [MethodImpl(Fast)]
    public static implicit operator F3(F f) => new(f, f, f);

    [MethodImpl(Fast)]
    public static F3 operator +(F3 a, F3 b) => new(a.X + b.X, a.Y + b.Y, a.Z + b.Z);

    [MethodImpl(Fast)]
    public static F3 operator -(F3 a, F3 b) => new(a.X - b.X, a.Y - b.Y, a.Z - b.Z);

    [MethodImpl(Fast)]
    public static F3 operator *(F3 a, F3 b) => new(a.X * b.X, a.Y * b.Y, a.Z * b.Z);

    [MethodImpl(Fast)]
    public static F3 operator *(F3 a, F b) => new(a.X * b, a.Y * b, a.Z * b);

    [MethodImpl(Fast)]
    public static F3 operator /(F3 a, F3 b) => new(a.X / b.X, a.Y / b.Y, a.Z / b.Z);

    public Vector3 this[int lane] => new(X[lane], Y[lane], Z[lane]);

    /// <summary>Eight points from a list; the last one fills the rest.</summary>
    public static F3 Read(ReadOnlySpan<Vector3> p)
    {
        Span<float> x = stackalloc float[24];
        for (var i = 0; i < 8; i++)
        {
            var q = p[Math.Min(i, p.Length - 1)];
            x[i] = q.X;
            x[i + 8] = q.Y;
            x[i + 16] = q.Z;
        }
        return new(
            new(Vector256.Create<float>(x)),
            new(Vector256.Create<float>(x[8..])),
            new(Vector256.Create<float>(x[16..])));
    }

    public void Write(Span<Vector3> p)
    {
        for (var i = 0; i < Math.Min(8, p.Length); i++)
            p[i] = this[i];
    }
}

/// <summary>The functions that shader languages have, for eight numbers at once.</summary>
static class Wide
{
    const MethodImplOptions Fast = MethodImplOptions.AggressiveInlining;

    [MethodImpl(Fast)]
    public static F Min(F a, F b) => new(Vector256.MinNative(a.V, b.V));

    [MethodImpl(Fast)]
    public static F Max(F a, F b) => new(Vector256.MaxNative(a.V, b.V));

    [MethodImpl(Fast)]
    public static F Abs(F a) => new(Vector256.Abs(a.V));

    [MethodImpl(Fast)]
    public static F Sqrt(F a) => new(Vector256.Sqrt(a.V));

    [MethodImpl(Fast)]
    public static F Floor(F a) => new(Vector256.Floor(a.V));

    public static F Sin(F a) => new(Vector256.Sin(a.V));

    [MethodImpl(Fast)]
    public static F Pick(F mask, F yes, F no) => new(Vector256.ConditionalSelect(mask.V, yes.V, no.V));

    [MethodImpl(Fast)]
    public static F3 Pick(F mask, F3 yes, F3 no) =>
        new(Pick(mask, yes.X, no.X), Pick(mask, yes.Y, no.Y), Pick(mask, yes.Z, no.Z));

    [MethodImpl(Fast)]
    public static F Clamp(F a) => Min(Max(a, 0), 1);

    [MethodImpl(Fast)]
    public static F Mix(F a, F b, F t) => a + (b - a) * t;

    [MethodImpl(Fast)]
    public static F3 Mix(F3 a, F3 b, F t) => a + (b - a) * t;

    [MethodImpl(Fast)]
    public static F Smooth(float from, float to, F x)
    {
        var t = Clamp((x - from) * (1 / (to - from)));
        return t * t * (3 - 2 * t);
    }

    [MethodImpl(Fast)]
    public static F Dot(F3 a, F3 b) => a.X * b.X + a.Y * b.Y + a.Z * b.Z;

    [MethodImpl(Fast)]
    public static F Length(F3 a) => Sqrt(Dot(a, a));

    [MethodImpl(Fast)]
    public static F Length(F a, F b) => Sqrt(a * a + b * b);

    [MethodImpl(Fast)]
    public static F3 Normalize(F3 a) => a * (1 / Sqrt(Max(Dot(a, a), 1e-20f)));
}
