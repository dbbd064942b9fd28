using System.Numerics;

namespace OSTREL.InGame;

/// <summary>Small lights that come and go by the fight's clock, each in its own time.</summary>
static class Motes
{
    /// <summary>Lights that climb or fall around somebody.</summary>
    public static void Rise(
        FightPicture fight, Vector3 foot, int count, Vector3 colour, float strength, int up = 1)
    {
        for (var i = 0; i < count; i++)
        {
            var (turn, part) = Beat(fight, i, count, seconds: 1.6f);
            var (sin, cos) = MathF.SinCos(turn * 1.7f + i * 2.4f);
            var height = 2.4f * (up > 0 ? part : 1 - part);
            fight.Sparks.Add(new(
                foot + new Vector3(cos * .8f, height, .3f + sin * .6f), i % 3 == 0 ? .8f : .34f, colour,
                Ease.Arch(part) * strength, i % 3 == 0 ? Glow.Star : Glow.Dot));
        }
    }

    /// <summary>A glow, and stars that shoot up around somebody, once.</summary>
    /// <param name="part">How much of it is over.</param>
    public static void Gush(FightPicture fight, Vector3 foot, float part, Vector3 colour)
    {
        const int stars = 7;
        fight.Sparks.Add(new(foot + new Vector3(0, .9f, -.4f), 3.2f, colour, .5f * Ease.Arch(MathF.Sqrt(part))));
        for (var star = 0; star < stars; star++)
        {
            var (sin, cos) = MathF.SinCos(star * MathF.Tau / stars);
            var height = .3f + (1.7f + .5f * (star % 3)) * Ease.Out(part);
            fight.Sparks.Add(new(
                foot + new Vector3(cos * .7f, height, .6f + sin * .5f), star % 2 == 0 ? .8f : .5f, colour,
                1.5f * (1 - part), Glow.Star));
        }
    }

    /// <summary>Returns how often a light has begun anew, and how far it is.</summary>
    public static (float Turn, float Part) Beat(FightPicture fight, int number, int count, float seconds)
    {
        var beats = fight.Now / seconds + (float)number / count;
        return (MathF.Floor(beats), beats - MathF.Floor(beats));
    }
}
