using System.Numerics;

namespace Engine;

/// <summary>Somebody on the stage. The game says what they do; everything else follows from it.</summary>
public sealed class Actor
{
    readonly Func<Edition<Flipbook>> role;

    internal Actor(Func<Edition<Flipbook>> role, Vector3 home) =>
        (this.role, Home, Rhythm) = (role, home, home.X * .7f + home.Z * .4f);

    internal Edition<Flipbook> Role => role();

    /// <summary>The art file of a monster.</summary>
    internal string Model { get; init; } = "";

    /// <summary>Where they stand while nothing happens.</summary>
    public Vector3 Home { get; internal set; }

    /// <summary>Everybody breathes and blinks in their own time.</summary>
    internal float Rhythm { get; }

    /// <summary>A shift in the world, for entrances.</summary>
    public Vector3 Shift { get; set; }

    public Act Act { get; private set; }

    /// <summary>When the act began, on the clock that <see cref="Battle.Draw"/> gets.</summary>
    public float Since { get; private set; }

    /// <summary>
    /// Since when somebody is out of action: they sit while all others stand, and slide along while all others walk.
    /// </summary>
    public float? OutSince { get; set; }

    /// <summary>White from a blow, 0 to 1. A flinch flashes by itself.</summary>
    public float Flash { get; set; }

    /// <summary>Burning away, 0 to 1.</summary>
    public float Burnt { get; set; }

    /// <summary>Top rarity: a light sweeps over it.</summary>
    public bool IsShiny { get; init; }

    /// <summary>How they attack.</summary>
    public Act Attack { get; init; }

    /// <summary>What their blows leave in the air, and in which colour.</summary>
    internal Glow Trail { get; init; } = Glow.Slash;
    internal Vector3 Tint { get; init; } = Vector3.One;

    /// <summary>Whether there is a picture yet.</summary>
    public bool IsReady => Role.IsReady;

    /// <summary>Acts that do not repeat end by themselves.</summary>
    public void Do(Act act, float now) => (Act, Since) = (act, now);

    internal (Act Act, float Clock) At(float now)
    {
        var clock = now - Since;
        var isOver = Act is not (Act.Idle or Act.Trot or Act.Open) && clock >= Animation.Seconds(Act);
        var isResting = isOver || Act == Act.Idle || (Act == Act.Trot && OutSince is not null);
        return !isResting ? (Act, clock)
            : OutSince is { } since ? (Act.Sit, now - since)
            : (Act.Idle, now + Rhythm);
    }
}
