using System.Numerics;

namespace Engine;

/// <summary>
/// Light of a room (or of the portrait studio). Colours are linear light, so values above 1 are fine.
/// </summary>
sealed class Mood
{
    public Vector3 KeyDir = Vector3.Normalize(new(-.45f, .8f, .55f));
    public Vector3 Key = new(1.38f, 1.14f, .90f);
    public Vector3 Sky = new(.30f, .36f, .56f);
    public Vector3 Ground = new(.17f, .12f, .21f);
    public Vector3 Rim = new(.35f, .5f, .8f);
    public Vector3 Fog = new(.03f, .03f, .07f);
    public Vector2 FogRange = new(90, 100);
    public readonly List<(Vector3 At, float Reach, Vector3 Colour)> Lamps = [];

    // Soft contact shadows, for pictures in one piece.
    public readonly List<(Vector3 At, float Radius)> Feet = [];

    // The key light fades out between these distances from the middle.
    public Vector2 Spot = new(90, 100);

    /// <summary>
    /// The same for the party, which carries a lantern: hair and faces keep their colours, however dark and blue the
    /// room is. Its rim still shines on them, and a part of all other light.
    /// </summary>
    public Mood WithLantern()
    {
        var lit = new Mood
        {
            KeyDir = KeyDir, Key = Vector3.Lerp(Key, new(1.38f, 1.14f, .90f), .6f),
            Sky = Vector3.Lerp(Sky, new(.52f, .50f, .56f), .7f),
            Ground = Vector3.Lerp(Ground, new(.34f, .29f, .33f), .7f), Rim = Rim, Fog = Fog,
        };
        // So far before the stage that it reaches everybody alike, also under the brim of a hat.
        lit.Lamps.Add((new(30, 30, 100), 400, new(.42f, .37f, .33f)));
        return lit;
    }
}
