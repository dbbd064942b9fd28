namespace Loomwork;

/// <summary>The value of events that only say that they happened.</summary>
public readonly struct Unit : IEquatable<Unit>
{
    public static Unit Default => default;

    public static bool operator ==(Unit left, Unit right) => true;
    public static bool operator !=(Unit left, Unit right) => false;

    public bool Equals(Unit other) => true;
    public override bool Equals(object? obj) => obj is Unit;
    public override int GetHashCode() => 0;
    public override string ToString() => "()";
}
