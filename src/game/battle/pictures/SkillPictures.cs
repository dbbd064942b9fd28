using System.Numerics;
using Engine;
using OSTREL.Database.Master;

namespace OSTREL.InGame;

/// <summary>Lights in the air for as long as a skill runs, each in a manner of its own.</summary>
public sealed class SkillPictures(FightPicture fight) : ISkillEffects
{
    static readonly Vector3 Red = new(1, .25f, .3f), Gold = new(1, .8f, .3f), Fire = new(1, .5f, .15f),
        Green = new(.55f, 1, .6f), Blue = new(.45f, .8f, 1);

    /// <summary>Before the monster, and far enough from the edge of the picture.</summary>
    static readonly Vector3 Heart = Battle.MonsterPlace + new Vector3(-.6f, 1.5f, 1.4f);

    readonly HashSet<ActiveSkillType> running = [];

    /// <summary>
    /// Light adds up. Of five skills together each shines less, so that the monster can still be seen.
    /// </summary>
    float Strength => MathF.Pow(Math.Max(running.Count, 1), -0.7f);

    public void Show(ActiveSkillType skill, bool isRunning)
    {
        if (!isRunning)
            running.Remove(skill);
        else if (running.Add(skill))
            Shine(skill);
    }

    /// <summary>A second, and the next one if it still runs.</summary>
    void Shine(ActiveSkillType skill) => fight.Play(1, clock =>
    {
        switch (skill)
        {
            case ActiveSkillType.FatalAssault:
                Glints(5, Red, 1.1f);
                break;
            case ActiveSkillType.GoldenTouch:
                Glints(3, Gold, .9f);
                Motes.Rise(fight, Battle.MonsterPlace, 10, Gold, Strength, up: -1);
                break;
            case ActiveSkillType.Blaze:
                Flames();
                break;
            case ActiveSkillType.Rally:
                foreach (var hero in fight.Battle.Heroes)
                    if (hero is not null)
                        Motes.Rise(fight, hero.Home, 5, Green, Strength);
                break;
            case ActiveSkillType.MirrorBlade:
                Circle();
                break;
        }
        if (clock >= 1 && running.Contains(skill))
            Shine(skill);
    });

    /// <summary>Stars that flare up here and there before the monster.</summary>
    void Glints(int count, Vector3 colour, float size)
    {
        for (var i = 0; i < count; i++)
        {
            var (turn, part) = Motes.Beat(fight, i, count, seconds: 0.9f);
            var (sin, cos) = MathF.SinCos(turn * 2.4f + i * 1.3f);
            fight.Sparks.Add(new(
                Heart + new Vector3(cos * 1.1f, sin, 0), size, colour, Ease.Arch(part) * Strength,
                Glow.Star, part * 60));
        }
    }

    void Flames()
    {
        for (var i = 0; i < 9; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 9);
            var flicker = 1 + .25f * MathF.Sin(fight.Now * 13 + i * 2.1f);
            fight.Sparks.Add(new(
                Battle.MonsterPlace + new Vector3(cos * 1.6f, .35f * flicker, sin * 1.1f), 1.1f * flicker, Fire,
                .5f * Strength,
                Glow.Flame));
        }
    }

    /// <summary>A blade of light that runs around before the monster.</summary>
    void Circle()
    {
        for (var tail = 0; tail < 6; tail++)
        {
            var (sin, cos) = MathF.SinCos(fight.Now * 5 - tail * .16f);
            var at = Heart + new Vector3(cos * 1.3f, sin, 0);
            fight.Sparks.Add(tail == 0
                ? new(at, 1.6f, Blue, Strength, Glow.Star)
                : new(at, .8f, Blue, (1 - tail / 6f) * Strength, Glow.Dot));
        }
    }
}
