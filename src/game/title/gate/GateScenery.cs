using System.Numerics;

namespace OSTREL.Title;

/// <summary>The gate and the way to it, as long as the game runs: it shows between all scenes.</summary>
sealed class GateScenery
{
    /// <summary>Sees the arch as <see cref="GatePicture"/> hangs the lamps into it.</summary>
    static readonly View view = new(new(0, 3.6f, 13.13f), new(0, 3.6f, 0), 2888, new Vector2(720, 1105), 1440, 2560);

    Task<RestingPicture>? painted;
    int width;

    /// <summary>Painted in the background. The sky, and the way through the gate, are left out.</summary>
    public static Task<RestingPicture> Find(int width)
    {
        var scenery = GameContext.Current.GetOrAdd<GateScenery>();
        if (scenery.painted is null or { IsFaulted: true } || scenery.width != width)
            (scenery.painted, scenery.width) = (FilmSet.PaintToKeep("gate", "", view, width), width);
        return scenery.painted;
    }
}
