using System.Numerics;

namespace OSTREL.InGame;

/// <summary>
/// A skill begins in one great moment: the room goes dark in its colour, the party leans in, and its sign breaks out at
/// the back wall. As long as it runs, a small light of its own plays around whom it strikes or helps, and hides nobody.
/// </summary>
public sealed class SkillPictures(FightPicture fight) : ISkillEffects
{
    const float FlashSeconds = 0.9f, FadeSeconds = 0.6f;

    /// <summary>How strongly a skill's colour covers the room when it begins.</summary>
    const float Tint = 0.6f;

    /// <summary>The same while the skill runs. The room can still be seen.</summary>
    const float Shade = 0.14f;

    /// <summary>The time in which a sign falls into its place, and how much larger it is at first.</summary>
    const float StampSeconds = 0.3f, Stamp = 1.6f;

    static readonly Vector3 Red = new(1, .16f, .12f), Gold = new(1, .8f, .3f), Fire = new(1, .34f, .06f),
        Green = new(.55f, 1, .6f), Blue = new(.45f, .8f, 1), Core = new(1, .8f, .35f);

    /// <summary>Before the monster, and far enough from the edge of the picture.</summary>
    static readonly Vector3 Heart = Battle.MonsterPlace + new Vector3(-.6f, 1.5f, 1.4f);

    static readonly Vector3 Party = new(-1.5f, 1.4f, 1.5f);

    readonly HashSet<ActiveSkillType> running = [];

    public void Show(ActiveSkillType skill, bool isRunning)
    {
        if (!isRunning && running.Remove(skill))
            fight.Play(FadeSeconds, clock => Draw(skill, 1 - clock / FadeSeconds));
        else if (isRunning && running.Add(skill))
        {
            Flash(skill);
            Shine(skill);
        }
    }

    void Flash(ActiveSkillType skill)
    {
        var (place, colour) = (skill == ActiveSkillType.Rally ? Party : Heart, ColourOf(skill));
        // The room holds its breath, and then the light breaks out.
        fight.Shake(.006f, 0.4f);
        fight.Hold(0.1f);
        PartyLeaps.Lean(fight);
        Waves.Send(fight, place, 6, colour);
        fight.After(0.12f, () => Waves.Send(fight, place, 9, colour));
        fight.Play(FlashSeconds, clock =>
        {
            Dye(skill, Tint * (1 - clock / FlashSeconds));
            Burst(skill, place, clock);
            var way = Math.Min(clock / StampSeconds, 1);
            DrawSign(skill, way * (1 - clock / FlashSeconds), size: 1 + Stamp * (1 - Ease.Out(way)));
        });
    }

    static Vector3 ColourOf(ActiveSkillType skill) => skill switch
    {
        ActiveSkillType.FatalAssault => Red,
        ActiveSkillType.GoldenTouch => Gold,
        ActiveSkillType.Blaze => Fire,
        ActiveSkillType.Rally => Green,
        _ => Blue,
    };

    /// <summary>Deep enough that those who fight stand out before it. Only gold has to shine.</summary>
    void Dye(ActiveSkillType skill, float cover)
    {
        var (colour, light) = (ColourOf(skill), skill == ActiveSkillType.GoldenTouch ? 0.95f : 0.35f);
        fight.Haze = fight.Haze.Behind(new(light * colour * colour, cover));
    }

    /// <summary>What each of them throws into the air when it begins.</summary>
    void Burst(ActiveSkillType skill, Vector3 place, float clock)
    {
        var fade = 1 - clock / FlashSeconds;
        switch (skill)
        {
            case ActiveSkillType.GoldenTouch:
                fight.Coins.AddRange(Coins.Burst(place, clock, 36, 1));
                break;
            case ActiveSkillType.Blaze:
                for (var flame = 0; flame < 9; flame++)
                    fight.Sparks.Add(new(
                        place + new Vector3((flame - 4) * .42f, 4 * clock * (1 + flame * 5 % 3 * .4f) - 1.2f, 0),
                        1.9f, Fire, .5f * fade, Glow.Flame));
                break;
            case ActiveSkillType.Rally:
                foreach (var hero in fight.Battle.Heroes.OfType<Actor>())
                    hero.Flash = 0.35f * fade;
                break;
        }
    }

    /// <summary>A cut of light: there at once, gone in a blink.</summary>
    void Cut(Vector3 place, float since, float size, float turn, Vector3 colour, float light)
    {
        const float seconds = 0.22f;
        if (since is >= 0 and < seconds)
            fight.Sparks.Add(new(
                place, size * (.8f + since), colour, light * (1 - since / seconds), Glow.Slash, turn - since * 160));
    }

    /// <summary>A second, and the next one if it still runs.</summary>
    void Shine(ActiveSkillType skill) => fight.Play(1, clock =>
    {
        if (!running.Contains(skill))
            return;
        if (clock < 1)
            Draw(skill, light: 1);
        else
            Shine(skill);
    });

    void Draw(ActiveSkillType skill, float light)
    {
        Dye(skill, Shade * light / MathF.Max(running.Count, 1));
        // Light adds up. Of five skills together each shines less, so that the monster can still be seen.
        light *= MathF.Pow(Math.Max(running.Count, 1), -0.7f);
        if (skill != ActiveSkillType.Rally)
            light *= Presence;
        switch (skill)
        {
            case ActiveSkillType.FatalAssault:
                Cuts(light);
                break;
            case ActiveSkillType.GoldenTouch:
                Glints(3, Gold, .9f, light);
                Motes.Rise(fight, Battle.MonsterPlace, 10, Gold, light, up: -1);
                break;
            case ActiveSkillType.Blaze:
                Flames(light);
                break;
            case ActiveSkillType.Rally:
                foreach (var hero in fight.Battle.Heroes)
                    if (hero is not null)
                        Motes.Rise(fight, hero.Home, 5, Green, light);
                break;
            case ActiveSkillType.MirrorBlade:
                Circle(light);
                break;
        }
    }

    /// <summary>Crossed blades, a crown of stars, a wreath of swords: shapes can be told apart, all at once.</summary>
    void DrawSign(ActiveSkillType skill, float light, float size)
    {
        var heart = OnWall(Heart);
        switch (skill)
        {
            case ActiveSkillType.FatalAssault:
                foreach (var turn in (ReadOnlySpan<float>)[0, 90])
                    fight.Sparks.Add(new(heart, 7.4f * size, Red, light, Glow.Blade, turn));
                break;
            case ActiveSkillType.GoldenTouch:
                fight.Sparks.Add(new(heart, 6.6f * size, Gold, light, Glow.Ring));
                for (var star = 0; star < 8; star++)
                    AddAround(heart, star / 8f + .03f * fight.Now, 3.1f * size, 1.5f * size, Gold, light, Glow.Star);
                break;
            case ActiveSkillType.MirrorBlade:
                for (var blade = 0; blade < 7; blade++)
                    AddAround(heart, blade / 7f - .05f * fight.Now, 3 * size, 2.2f * size, Blue, light, Glow.Blade, 45);
                break;
            case ActiveSkillType.Rally:
                foreach (var hero in fight.Battle.Heroes.OfType<Actor>())
                    fight.Sparks.Add(new(
                        OnWall(hero.Home + Vector3.UnitY * 1.5f), 4.4f * size, Green, .5f * light, Glow.Flame));
                break;
        }
    }

    /// <summary>At the same point of the picture, behind everybody.</summary>
    Vector3 OnWall(Vector3 place) => fight.Locate(fight.Find(place), LightFan.Distance);

    /// <param name="way">Once around is 1.</param>
    /// <param name="lean">So far its sprite has to turn until it points to the right.</param>
    void AddAround(
        Vector3 heart, float way, float far, float size, Vector3 colour, float light, Glow kind, float lean = 0)
    {
        var (sin, cos) = MathF.SinCos(way * MathF.Tau);
        fight.Sparks.Add(new(heart + new Vector3(cos, sin, 0) * far, size, colour, light, kind, lean - way * 360));
    }

    /// <summary>How much of the monster is there, from 0 to 1: around none of it the air is clear.</summary>
    float Presence => fight.Battle.Monster is { } monster
        ? (1 - monster.Burnt) * Math.Clamp(1.5f - Math.Abs(monster.Shift.X), 0, 1)
        : 0;

    /// <summary>One after the other, from all sides.</summary>
    void Cuts(float light)
    {
        const float pause = 0.45f;
        var number = MathF.Floor(fight.Now / pause);
        var (sin, cos) = MathF.SinCos(number * 2.4f);
        Cut(Heart + new Vector3(cos * .5f, sin * .4f, 0), fight.Now - number * pause, 2.4f, number * 137, Red, light);
        Motes.Rise(fight, Battle.MonsterPlace, 5, Red, light);
    }

    /// <summary>Stars that flare up here and there before the monster.</summary>
    void Glints(int count, Vector3 colour, float size, float light)
    {
        for (var i = 0; i < count; i++)
        {
            var (turn, part) = Motes.Beat(fight, i, count, seconds: 0.9f);
            var (sin, cos) = MathF.SinCos(turn * 2.4f + i * 1.3f);
            fight.Sparks.Add(new(
                Heart + new Vector3(cos * 1.1f, sin, 0), size, colour, Ease.Arch(part) * light, Glow.Star, part * 60));
        }
    }

    /// <summary>
    /// Flames lick upwards behind the monster, yellow at the heart. Before it they stay at its feet, and hide no face.
    /// </summary>
    void Flames(float light)
    {
        for (var i = 0; i < 11; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 11);
            var (_, part) = Motes.Beat(fight, i * 7 % 11, 11, seconds: 0.55f);
            var foot = Battle.MonsterPlace + new Vector3(cos * 1.7f, .35f, sin * 1.2f);
            var size = (1.5f - .5f * part) * (sin > 0 ? .5f : 1.8f);
            var fade = light * MathF.Min(1, 2.4f * (1 - part));
            fight.Sparks.Add(new(foot + new Vector3(0, .8f * part, 0), size, Fire, fade, Glow.Flame));
            fight.Sparks.Add(new(foot + new Vector3(0, .5f * part - .1f, .01f), size * .55f, Core, fade, Glow.Flame));
        }
    }

    /// <summary>A blade of light that runs around before the monster.</summary>
    void Circle(float light)
    {
        for (var tail = 0; tail < 6; tail++)
        {
            var (sin, cos) = MathF.SinCos(fight.Now * 5 - tail * .16f);
            var at = Heart + new Vector3(cos * 1.3f, sin, 0);
            fight.Sparks.Add(tail == 0
                ? new(at, 1.6f, Blue, light, Glow.Star)
                : new(at, .8f, Blue, (1 - tail / 6f) * light, Glow.Dot));
        }
    }
}
