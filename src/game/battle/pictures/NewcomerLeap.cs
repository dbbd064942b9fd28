using System.Numerics;

namespace OSTREL.InGame;

/// <summary>
/// Somebody fights for the guild for the first time: he runs in, leaps over the others into a burst of light and dust,
/// and they cheer. There he stands before everybody until he has been seen, and then takes his place. The fight goes on
/// meanwhile.
/// </summary>
static class NewcomerLeap
{
    const float Running = 0.45f, Leaping = 0.55f, Shining = 1.4f, Settling = 0.6f;
    const float Far = 8, Near = 3.2f, Height = 2.4f;
    const int Puffs = 14;

    /// <summary>Until the others have cheered and his words have been begun.</summary>
    const float Presenting = 2.2f;

    const float Joining = 0.45f;

    /// <summary>Before the monster, and beside whoever of the party stands in front.</summary>
    static readonly Vector3 Front = new(1.5f, 0, 4.1f);

    static readonly Vector3 Gold = new(1, .82f, .4f), Dust = new(.75f, .65f, .5f);

    public static async Task Play(FightPicture fight, Actor actor)
    {
        const float seconds = Running + Leaping;
        // A chest waits there. Two behind each other would both be missed.
        var front = fight.Battle.Guests.Count > 0 ? actor.Home : Front;
        var height = MathF.Min(Height, fight.SkyOver(actor));
        actor.Do(Act.Trot, fight.Now);
        fight.Play(seconds, clock =>
        {
            actor.Shift = ShiftAt(clock, height) + Ahead(fight, actor, front);
            fight.Sparks.Add(new(actor.Home + actor.Shift + new Vector3(0, 1, -.4f), 3.6f, Gold, .5f));
            if (clock >= seconds)
                Land(fight, actor, front);
        });
        await Frames.Current.Delay(TimeSpan.FromSeconds(seconds));
    }

    /// <summary>From his place to the front. On the small stage all are seen where they stand.</summary>
    static Vector3 Ahead(FightPicture fight, Actor actor, Vector3 front) => fight.Openness * (front - actor.Home);

    /// <summary>The newcomer stands there, and then runs to his place. What lifts him off his feet goes on.</summary>
    static void Present(FightPicture fight, Actor actor, Vector3 front) => fight.Play(Presenting + Joining, clock =>
    {
        var part = Math.Clamp((clock - Presenting) / Joining, 0, 1);
        var act = part is > 0 and < 1 ? Act.Trot : Act.Idle;
        if (part > 0 && actor.Act != act)
            actor.Do(act, fight.Now);
        actor.Shift = (Ahead(fight, actor, front) * (1 - part)) with { Y = actor.Shift.Y };
    });

    static Vector3 ShiftAt(float clock, float height)
    {
        if (clock < Running)
            return new(-Far + (Far - Near) * clock / Running, 0, 0);
        var part = MathF.Min(1, (clock - Running) / Leaping);
        return new(-Near * (1 - part), height * Ease.Arch(part), 0);
    }

    static void Land(FightPicture fight, Actor actor, Vector3 front)
    {
        actor.Do(Act.Idle, fight.Now);
        SE.Play(SEType.GetAdventurer);
        Present(fight, actor, front);
        var foot = actor.Home + Ahead(fight, actor, front);
        var breast = foot + new Vector3(0, 1, -.4f);
        LightFan.Open(fight, breast, Gold, size: 9, Shining);
        Waves.Send(fight, breast, size: 6, Gold);
        fight.Shake(0.06f, 0.2f);
        fight.Play(Settling, clock => Scatter(fight, foot, clock / Settling));
        fight.Play(Shining, clock => Motes.Rise(fight, foot, 12, Gold, 1.2f * (1 - clock / Shining)));
        fight.After(0.15f, () => PartyLeaps.Cheer(fight));
    }

    /// <summary>Along the floor, to all sides.</summary>
    static void Scatter(FightPicture fight, Vector3 foot, float part)
    {
        for (var puff = 0; puff < Puffs; puff++)
        {
            var (sin, cos) = MathF.SinCos(puff * MathF.Tau / Puffs);
            var reach = (1 + .3f * (puff % 3)) * 1.5f * Ease.Out(part);
            fight.Sparks.Add(new(
                foot + new Vector3(cos * reach, .2f + .3f * part, .3f + sin * reach * .5f), .5f + .8f * part, Dust,
                .5f * (1 - part)));
        }
    }
}
