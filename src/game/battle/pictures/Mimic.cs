using System.Numerics;

namespace OSTREL.InGame;

/// <summary>A chest on legs, and its way through the room: it comes in, waits to be tapped, and runs off.</summary>
sealed class Mimic(Actor actor, string image)
{
    const float ArrivalSeconds = 5, WaitSeconds = 15, EscapeSeconds = 5;
    public const float StaySeconds = ArrivalSeconds + WaitSeconds + EscapeSeconds;

    const float Outside = 7;

    /// <summary>Where one waits: before everybody, or before the monster's feet above the high panel.</summary>
    static readonly Vector3 LowPlace = new(2.2f, 0, 4.7f), HighPlace = new(4.45f, 0, .6f);

    public static readonly Vector3 Gleam = new(1, .9f, .55f);
    static readonly Vector3 Dust = new(.8f, .75f, .9f);

    public Actor Actor => actor;
    public string Image => image;
    public bool IsTapped { get; set; }

    /// <summary>It has been seen, and the player knows of it.</summary>
    public bool IsCalled { get; set; }

    /// <summary>How far it is on its way through the room, in seconds.</summary>
    public float Clock { get; private set; }

    /// <summary>Its patience is at an end.</summary>
    public bool IsLeaving => Clock > ArrivalSeconds + WaitSeconds;

    /// <summary>Counts how often it has set out. What began before the last time is void.</summary>
    public int Walk { get; set; }

    /// <summary>Whoever comes back finds it waiting, with all its patience.</summary>
    public void Rest(FightPicture fight)
    {
        Clock = MathF.Min(Clock, ArrivalSeconds);
        actor.Do(Act.Idle, fight.Now);
    }

    /// <summary>It runs out of the room, and will come in anew.</summary>
    public void StepAside(FightPicture fight)
    {
        const float seconds = 0.8f;
        var (walk, from) = (Walk, actor.Shift.X);
        (Clock, IsCalled) = (0, false);
        actor.Do(Act.Trot, fight.Now);
        fight.Play(seconds, clock =>
        {
            if (Walk == walk)
                actor.Shift = actor.Shift with { X = float.Lerp(from, Outside, clock / seconds) };
        });
    }

    public void MoveOn(float clock, FightPicture fight, bool isPanelLow)
    {
        Clock = clock;
        // It hops in from the monster's side: on the other one are the party, and the list of blows.
        var place = isPanelLow ? LowPlace : HighPlace;
        var arrival = Math.Clamp(clock / ArrivalSeconds, 0, 1);
        var escape = Math.Max(clock - ArrivalSeconds - WaitSeconds, 0) / EscapeSeconds;
        escape *= escape; // slow at first: a last chance
        var act = escape > 0 ? Act.Trot : Act.Idle;
        if (actor.Act != act)
            actor.Do(act, fight.Now);
        // Somebody hops up and down who wants to be tapped.
        var hop = act == Act.Idle ? 0.35f * Math.Max(0, MathF.Sin(clock * 5.5f)) : 0;
        actor.Shift = new(
            float.Lerp(Outside, place.X, arrival) + (Outside - place.X) * escape, hop, place.Z);
        if (!actor.IsReady)
            return;
        if (act == Act.Idle)
            Motes.Rise(fight, actor.Shift, count: 5, Gleam, strength: 0.9f);
        else
            RaiseDust(fight);
    }

    /// <summary>Behind its heels, so that everybody sees it run.</summary>
    void RaiseDust(FightPicture fight)
    {
        for (var puff = 0; puff < 4; puff++)
        {
            var (_, part) = Motes.Beat(fight, puff, 4, seconds: 0.6f);
            fight.Sparks.Add(new(
                actor.Shift + new Vector3(-.4f - 1.2f * part, .15f + .4f * part, 0), .5f + .7f * part, Dust,
                .4f * (1 - part)));
        }
    }

    /// <summary>Caught at the side of the picture, it leaps back into it.</summary>
    public Vector3 StopInSight(FightPicture fight, bool isPanelLow)
    {
        const float seconds = 0.15f;
        var (from, side) = (actor.Shift, (isPanelLow ? LowPlace : HighPlace).X);
        var to = new Vector3(Math.Clamp(from.X, -side, side), 0, from.Z);
        fight.Play(seconds, clock => actor.Shift = Vector3.Lerp(from, to, clock / seconds));
        return to;
    }
}
