using System.Numerics;

namespace Engine;

/// <summary>The light that blows, bolts and blades leave in the air: a pure function of time.</summary>
public static class Blows
{
    /// <summary>From the beginning of an attack until it hurts.</summary>
    public const float UntilHit = Animation.WindUp + Animation.Strike;
    public const float UntilDistantHit = UntilHit + Flight;

    /// <summary>How long a whole attack takes.</summary>
    public const float AttackSeconds = Animation.Total;

    const float Flight = .14f;
    const float Fading = .16f;

    static readonly Vector3 Wrath = new(1, .42f, .3f);

    /// <summary>Leads away from the camera, to what the picture shows at the same place.</summary>
    static readonly Vector3 Behind = new(0, -.92f, -2);

    /// <summary>
    /// A star that bursts where something was hit. Its glow lies behind whoever that is: light adds up, and many blows
    /// would leave nothing else to be seen.
    /// </summary>
    public static void AddHit(List<Spark> sparks, Vector3 at, float since, Vector3 colour, float size = 1)
    {
        if (since is < 0 or >= Fading)
            return;
        var fade = 1 - since / Fading;
        sparks.Add(new(at, 1.2f * size, colour, fade, Glow.Star, 20));
        sparks.Add(new(at + Behind, 3.4f * size, colour, .28f * fade));
        for (var i = 0; i < 12; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            var away = size * (.3f + (i % 4 * .2f + .3f) * (.3f + since * 5));
            sparks.Add(new(at + new Vector3(cos * away, sin * away, 0), (.12f + i % 3 * .07f) * size, colour, fade));
        }
    }

    /// <summary>Something bright flies over and bursts.</summary>
    /// <param name="since">The burst, in seconds; it flies before.</param>
    public static void AddBolt(List<Spark> sparks, Vector3 from, Vector3 to, float since, Vector3 colour)
    {
        if (since is > -Flight and < 0)
            AddFlight(sparks, from, to, 1 + since / Flight, colour, since * 200);
        AddHit(sparks, to, since, colour, 1.6f);
    }

    /// <summary>All that a hero's attack adds to the picture at this moment.</summary>
    internal static void Add(List<Spark> sparks, Actor hero, Act act, float clock, Vector3 chest)
    {
        var (since, home, colour) = (clock - UntilHit, hero.Home, hero.Tint);
        if (act == Act.Swing && since is > -.05f and < Fading)
        {
            var fade = MathF.Sqrt(1 - MathF.Max(since, 0) / Fading);
            var flank = Battle.MonsterPlace with { X = Battle.MonsterPlace.X - .6f, Z = home.Z * .76f };
            var arc = flank + new Vector3(0, 1, .5f);
            sparks.Add(hero.Trail == Glow.Slash
                ? new(arc, 2.5f + since * 2, colour, fade, Glow.Slash, -70 - since * 260)
                : new(arc, 2.5f + since * 5, colour, fade, hero.Trail, 35));
            AddHit(sparks, flank + new Vector3(.3f, 1.25f, 0), since, colour);
        }
        else if (act is Act.Cast or Act.Throw && since is > -.02f and < Flight + Fading)
        {
            var hand = home + new Vector3(.8f, act == Act.Cast ? 2 : 1.3f, .5f);
            AddFlight(sparks, hand, chest, since / Flight, colour, clock * 200);
            AddHit(sparks, chest, since - Flight, colour);
        }
    }

    /// <summary>
    /// A monster strikes back. It stops short of the party, so that all faces are seen, and this light goes the rest of
    /// the way.
    /// </summary>
    internal static void AddCounter(List<Spark> sparks, Vector3 victim, float clock)
    {
        var since = clock - UntilHit;
        if (since is > -.05f and < Fading)
            sparks.Add(new(
                victim + new Vector3(.9f - since * 3, 1, .5f), 2.2f + since * 2, Wrath,
                MathF.Sqrt(1 - MathF.Max(since, 0) / Fading), Glow.Slash, 110 + since * 260));
        AddHit(sparks, victim + new Vector3(.35f, 1.1f, .4f), since, Wrath);
    }

    /// <summary>A bolt or a blade with its tail.</summary>
    static void AddFlight(List<Spark> sparks, Vector3 from, Vector3 to, float way, Vector3 colour, float turn)
    {
        if (way >= 1)
            return;
        way = MathF.Max(way, 0);
        Vector3 At(float part) => Vector3.Lerp(from, to, part) + new Vector3(0, MathF.Sin(part * MathF.PI) * .8f, 0);
        for (var i = 0; i < 16; i++)
            sparks.Add(new(At(way * i / 15), .1f + i * i * .002f, colour, .2f + i * .03f));
        sparks.Add(new(At(way), 1.25f, colour, 1, Glow.Star, turn));
        sparks.Add(new(At(way), .6f, Vector3.One));
    }
}
