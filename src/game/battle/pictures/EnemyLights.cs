using System.Numerics;
using static OSTREL.InGame.EnemyPicture;

namespace OSTREL.InGame;

/// <summary>The light that blows strike from the monster, and in which it ends.</summary>
sealed class EnemyLights(FightPicture fight)
{
    const float HitSeconds = 0.3f, CutSeconds = 0.25f;

    /// <summary>A blow that takes so much of the enemy shakes the room.</summary>
    const float Heavy = 0.04f;

    static readonly Vector3 Fire = new(1, .55f, .2f), Light = new(1, .92f, .7f), Hand = new(1, .68f, .28f);
    static readonly Vector3 Blade = new(.45f, .8f, 1), Wrath = new(1, .16f, .12f), Steel = new(.75f, .9f, 1);

    readonly Random dice = new();
    int hitsInSight, cuts;
    bool isHolding;

    /// <param name="weight">The part of the enemy that it has taken: the hand feels what it does.</param>
    public void ShowHit(EnemyHit hit, float weight)
    {
        Flash(hit, weight);
        if (weight > Heavy)
        {
            fight.Shake(.003f + .008f * weight, 0.16f);
            if (!hit.IsMirrorBlade)
                Waves.Send(fight, fight.Finger, 1.5f + 2 * MathF.Sqrt(weight), Hand);
        }
        if (hit.IsCrit)
            Cleave(hit);
    }

    void Flash(EnemyHit hit, float weight)
    {
        // Light adds up, and quick fingers would leave nothing else to be seen.
        var light = MathF.Pow(++hitsInSight, -0.8f);
        var place = Breast + new Vector3(Aside(.6f), Aside(.6f), 0);
        var (colour, size) = (
            light * (hit.IsMirrorBlade ? Blade : Hand), (hit.IsCrit ? 1.2f : .8f) + .5f * MathF.Sqrt(weight));
        fight.Play(HitSeconds, clock =>
        {
            if (clock >= HitSeconds)
            {
                hitsInSight--;
                return;
            }
            Blows.AddHit(fight.Sparks, place, clock, colour, size);
            for (var flame = 0; hit.IsBlazing && flame < 3; flame++)
                fight.Sparks.Add(new(
                    place + new Vector3(.4f * (flame - 1), clock * (2 + flame % 3), 0), .8f, Fire,
                    light * (1 - clock / HitSeconds), Glow.Flame));
        });
    }

    /// <summary>A cut right through it, and a red cross in the stance that makes such blows deadly.</summary>
    void Cleave(EnemyHit hit)
    {
        SE.Play(SEType.CriticalAttack);
        // Quick fingers would freeze the fight, and bury it in light.
        if (isHolding)
            return;
        isHolding = true;
        fight.After(0.05f, () => fight.Hold(0.1f));
        fight.After(0.5f, () => isHolding = false);
        // The first one is a surprise. While a skill brings one after the other, the enemy shall still be seen.
        var light = 0.7f * MathF.Pow(++cuts, -0.6f);
        fight.After(2, () => cuts--);
        var (colour, size, blades) = hit.IsFatal ? (Wrath, 6.4f, 2) : (hit.IsMirrorBlade ? Blade : Hand, 5, 1);
        var turn = Aside(20);
        Waves.Send(fight, Breast, size, colour);
        fight.Shake(hit.IsFatal ? .007f : .004f, 0.18f);
        fight.Play(CutSeconds, clock =>
        {
            var fade = light * (1 - MathF.Pow(clock / CutSeconds, 2));
            for (var cut = 0; cut < blades; cut++)
            {
                fight.Sparks.Add(new(Breast, size + 6 * clock, colour, fade, Glow.Blade, turn + 90 * cut));
                fight.Sparks.Add(new(Breast, .7f * size, Light, .35f * fade, Glow.Blade, turn + 90 * cut));
            }
        });
    }

    /// <summary>A blow that comes too early: cold sparks fly back to where it came from.</summary>
    public void GlanceOff(Actor monster) => fight.After(FightTaps.FlightSeconds, () => fight.Play(HitSeconds, clock =>
    {
        var (place, part, fade) = (Breast + monster.Shift, clock / HitSeconds, 1 - clock / HitSeconds);
        fight.Sparks.Add(new(place, 1 + part, Steel, fade * fade, Glow.Star, 45));
        for (var number = 0; number < 6; number++)
        {
            var (sin, cos) = MathF.SinCos(1.9f + number * 0.4f);
            var away = 0.4f + (1.3f + number % 3 * 0.4f) * Ease.Out(part);
            fight.Sparks.Add(new(place + away * new Vector3(cos, sin, 0), 0.2f, Steel, fade));
        }
    }));

    /// <summary>The last blow is the heaviest. A boss bursts in several places.</summary>
    public void Burst(bool isBoss)
    {
        Waves.Send(fight, Heart, isBoss ? 9 : 4.5f, Light);
        if (isBoss)
        {
            LightFan.Open(fight, Heart, Light, 11, 1.3f);
            fight.After(0.2f, () => Waves.Send(fight, Heart, 12, Fire));
        }
        for (var number = 0; number < (isBoss ? 5 : 1); number++)
        {
            var (place, size, colour) = number == 0
                ? (Breast, 1.7f, 0.4f * Light)
                : (Breast + new Vector3(Aside(1.1f), Aside(1.1f), 0), 1.2f, Fire);
            fight.After(number * 0.11f, () => fight.Play(
                0.3f, clock => Blows.AddHit(fight.Sparks, place, clock * 0.5f, colour, size)));
        }
    }

    /// <summary>Nobody could have stood that: the room feels it, and it ends as a star far away.</summary>
    public void Overwhelm(Actor monster)
    {
        fight.After(0.5f, () =>
        {
            var end = monster.Home + monster.Shift + Vector3.UnitY;
            fight.Play(0.3f, clock => fight.Sparks.Add(new(
                end, 2.4f * Ease.Arch(clock / 0.3f), Light, 1, Glow.Star, 200 * clock)));
        });
        fight.Shake(.006f, 0.25f);
        LightFan.Open(fight, Heart, Hand, 8, 0.5f);
        fight.Play(0.3f, clock =>
        {
            foreach (var turn in (ReadOnlySpan<float>)[-35, 145])
                fight.Sparks.Add(new(
                    Breast, 3.4f + 3 * clock, Hand, 0.6f * (1 - clock / 0.3f), Glow.Slash, turn));
        });
    }

    float Aside(float most) => (dice.NextSingle() * 2 - 1) * most;
}
