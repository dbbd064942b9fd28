namespace Engine;

/// <summary>
/// A number to be shown. Games count further than a double does: then it is the figures of a power of ten.
/// </summary>
/// <param name="Exponent">0 for everything that a double can hold.</param>
public readonly record struct Amount(double Figures, long Exponent = 0)
{
    public static implicit operator Amount(double value) => new(value);

    /// <summary>On the way from one to the other.</summary>
    public static Amount Between(Amount from, Amount to, float part) =>
        part >= 1 || from.Exponent + to.Exponent > 0 ? to : from.Figures + (to.Figures - from.Figures) * part;

    /// <summary>How many times the other one it is.</summary>
    public double Over(Amount other) => other.Figures > 0
        ? Figures / other.Figures * Math.Pow(10, Exponent - other.Exponent)
        : 0;
}
