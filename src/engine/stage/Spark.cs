using System.Numerics;

namespace Engine;

/// <summary>A soft sprite of light, added to the picture: sparks, flames, halos.</summary>
record struct Spark(Vector3 At, float Size, Vector3 Colour, float Strength = 1, Glow Kind = Glow.Dot, float Turn = 0);
