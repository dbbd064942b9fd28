using System.Numerics;

namespace OSTREL.InGame;

/// <summary>The power of a blow that an enemy has called: it gathers before him, and breaks over the party.</summary>
static class CalledBlow
{
    const int Sparks = 18;

    static readonly Vector3 Wrath = new(1, .2f, .1f), Core = new(1, .75f, .45f);

    /// <param name="part">From 0 to 1, when he strikes.</param>
    public static void Gather(FightPicture fight, Vector3 heart, float part)
    {
        // It beats faster and faster.
        var beat = 1 + .18f * MathF.Sin(part * part * 60);
        fight.Sparks.Add(new(heart, (1 + 3 * part) * beat, Wrath, .35f + .55f * part));
        fight.Sparks.Add(new(heart, (.3f + 1.1f * part) * beat, Core, .5f + .5f * part));
        for (var number = 0; number < Sparks; number++)
        {
            var (turn, way) = Motes.Beat(fight, number, Sparks, seconds: 0.8f);
            var (sin, cos) = MathF.SinCos(turn * 1.9f + number * 2.4f);
            fight.Sparks.Add(new(
                heart + new Vector3(cos, sin, 0) * (2.6f * (1 - way * way)), .16f + .3f * part, Core, way * part,
                Glow.Dot));
        }
    }

    public static void Release(FightPicture fight, Vector3 heart)
    {
        fight.Shake(.012f, 0.5f);
        PartyLeaps.Toss(fight, 0.35f);
        Waves.Send(fight, heart, 10, Core);
        fight.After(0.08f, () => Waves.Send(fight, heart, 16, Wrath));
    }
}
