using System.Numerics;

namespace Engine;

public enum Glow { Dot, Star, Slash, Flame, Shaft, Ring, Blade }

/// <summary>A soft sprite of light, added to the picture: sparks, flames, halos.</summary>
/// <param name="Size">In units of the stage.</param>
/// <param name="Turn">In degrees.</param>
public readonly record struct Spark(
    Vector3 At, float Size, Vector3 Colour, float Strength = 1, Glow Kind = Glow.Dot, float Turn = 0);
