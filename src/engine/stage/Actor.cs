using System.Numerics;

namespace Engine;

/// <summary>Somebody on the stage. The game sets what he does; everything else follows from it.</summary>
sealed class Actor(Flipbook book, Vector3 home)
{
    public readonly Flipbook Book = book;
    public readonly Vector3 Home = home;

    // What he does, and since when.
    public Act Act;
    public float Clock;

    // A shift in the world, for entrances.
    public bool Blink;
    public Vector3 Shift;

    // White when hit, burning away: both 0 … 1.
    public float Flash;

    public float Dissolve;

    // Top rarity.
    public bool Shiny;
}
