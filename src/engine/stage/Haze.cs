using System.Numerics;

namespace Engine;

/// <summary>Coloured air that lies over the room and behind all who fight in it.</summary>
/// <param name="Cover">0 to 1, where nothing is left of the room.</param>
public readonly record struct Haze(Vector3 Colour, float Cover)
{
    /// <summary>One haze that looks like this one behind the other.</summary>
    public Haze Behind(Haze other)
    {
        var cover = 1 - (1 - Cover) * (1 - other.Cover);
        return cover <= 0 ? default : new(
            (Colour * Cover * (1 - other.Cover) + other.Colour * other.Cover) / cover, cover);
    }
}
