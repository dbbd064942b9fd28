using System.Numerics;

namespace OSTREL.InGame;

/// <summary>A ring of light that a heavy blow sends through the room.</summary>
static class Waves
{
    const float Seconds = 0.28f;

    public static void Send(FightPicture fight, Vector3 from, float size, Vector3 colour) =>
        fight.Play(Seconds, clock =>
        {
            var part = clock / Seconds;
            fight.Sparks.Add(new(from, size * (.2f + .8f * Ease.Out(part)), colour, 0.8f * (1 - part), Glow.Ring));
        });
}
