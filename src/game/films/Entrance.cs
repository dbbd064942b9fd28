namespace OSTREL.Films;

/// <summary>Whence somebody comes to the guild.</summary>
public enum Entrance
{
    Gate,

    /// <summary>Through the gate too, for his name stood on a list.</summary>
    List,

    /// <summary>Out of the hearth, where his ember was kept.</summary>
    Fire,
}
