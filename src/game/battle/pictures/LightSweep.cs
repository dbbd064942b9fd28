using System.Numerics;

namespace OSTREL.InGame;

/// <summary>Beams that run through the room behind the fighters, from their side to the enemy's.</summary>
static class LightSweep
{
    const int Beams = 4;
    const float Seconds = 0.55f;

    public static void Run(FightPicture fight, Vector3 colour)
    {
        if (!fight.IsCalm)
            fight.Play(Seconds, clock =>
            {
                var part = clock / Seconds;
                for (var beam = 0; beam < Beams; beam++)
                {
                    var point = new SKPoint(2400 * Ease.OutSine(part) - 300 - 190 * beam, fight.Area.MidY);
                    fight.Sparks.Add(new(
                        fight.Locate(point, LightFan.Distance), 17 - 2 * beam, colour,
                        (0.55f - 0.12f * beam) * Ease.Arch(part), Glow.Shaft, 18));
                }
            });
    }
}
