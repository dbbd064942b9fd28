using System.Numerics;

namespace OSTREL.InGame;

/// <summary>
/// Beams that shoot out of one place to all sides and fade: something great has happened. They shine behind the
/// fighters, for light adds up and would hide them.
/// </summary>
static class LightFan
{
    const int Beams = 5;

    /// <summary>How far the back wall is from the camera.</summary>
    public const float Distance = 17.5f;

    /// <param name="place">What seems to shine.</param>
    public static void Open(FightPicture fight, Vector3 place, Vector3 colour, float size, float seconds) =>
        fight.Play(seconds, clock =>
        {
            var heart = fight.Locate(fight.Find(place), Distance);
            var part = clock / seconds;
            var reach = size * (.35f + .65f * Ease.Out(MathF.Min(1, part * 2.5f)));
            for (var beam = 0; beam < Beams; beam++)
            {
                var angle = (beam + .35f * part) * MathF.Tau / Beams;
                var (up, right) = MathF.SinCos(angle);
                var length = reach * (beam % 2 == 0 ? 1 : .8f);
                // A beam is brightest at its top, which belongs into the heart.
                fight.Sparks.Add(new(
                    heart + new Vector3(right, up, 0) * length * .46f, length, colour, .36f * (1 - part),
                    Glow.Shaft, -90 - angle * 180 / MathF.PI));
            }
            fight.Sparks.Add(new(heart, size * .8f, colour, .25f * (1 - part)));
        });
}
