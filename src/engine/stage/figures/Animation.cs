using System.Numerics;

namespace Engine;

/// <summary>All animation is code: each kind of joint has its movement, for monsters and heroes alike.</summary>
static partial class Animation
{
    /// <summary>Attack timing in seconds: wind up, strike, hold, recover.</summary>
    public const float WindUp = .22f;
    public const float Strike = .07f;
    public const float Hold = .10f;
    public const float Recover = .26f;
    public const float Total = WindUp + Strike + Hold + Recover;

    // Idle movements run at whole multiples of this, so that they form a loop.
    const float Breath = 2.6f;

    /// <summary>How fast legs go while trotting.</summary>
    const float Pace = 14;

    /// <summary>How long an act lasts; idling and trotting repeat.</summary>
    public static float Seconds(Act act) =>
        act switch
        {
            Act.Idle => MathF.Tau / Breath,
            Act.Trot => MathF.Tau / Pace,
            Act.Hurt => .36f,
            Act.Open => .5f,
            Act.Greet => 1.5f,
            Act.Sit => .4f,
            _ => Total,
        };

    public static float Ease(float x)
    {
        x = Math.Clamp(x, 0, 1);
        return x * x * (3 - 2 * x);
    }

    /// <summary>-1 fully wound up … +1 fully struck … 0 at rest</summary>
    public static float Blow(float t)
    {
        if (t < WindUp)
            return -Ease(t / WindUp);
        t -= WindUp;
        if (t < Strike)
            return -1 + 2 * Ease(t / Strike);
        t -= Strike;
        if (t < Hold)
            return 1;
        return 1 - Ease((t - Hold) / Recover);
    }

    /// <summary>A flinch: there at once, gone slowly.</summary>
    public static float Flinch(float t) => Ease(t / .05f) * (1 - Ease((t - .09f) / .27f));

    /// <summary>How a joint stands at this moment of an act. A joint of another name keeps still.</summary>
    /// <param name="weight">From 0 to 1: whoever is heavy hardly flinches.</param>
    public static JointMove Of(string joint, Act act, float clock, float weight = 0)
    {
        var now = new Moment(act, clock, joint.EndsWith('R') ? -1 : 1, weight);
        return joint.TrimEnd('L', 'R') switch
        {
            "body" => Body(now),
            "head" => Turned(Head(now)),
            "arm" => Turned(Arm(now)),
            "hand" => Turned(Hand(now), 0, 0),
            "leg" => new(new(Leg(now), 0, 0), new(0, -.12f * now.Down, 0), Vector3.One),
            "cape" or "scarf" => Turned(4 + 4 * now.Lag + 24 * now.Hit + 10 * now.Back, 0, 0),
            "tail" => Turned(3 * now.Lag, 14 * now.Breath, 0),
            "wing" => Turned(0, now.Side * (10 + 16 * now.Wave(2)), now.Side * 10 * now.Wave(2, -.6f)),
            "lid" => Turned(Lid(now), 0, 0),
            "tip" => Tip(now),
            "jaw" => Turned(6 + 5 * now.Breath + 20 * now.Hit + 14 * now.Ouch, 0, 0),
            "float" => Float(now),
            "hop" => Hop(now),
            "flap" => Flap(now),
            "rattle" => Rattle(now),
            "swing" => Turned(-50 * now.Hit, 0, 20 * now.Breath),
            "spin" => Turned(0, clock * Breath * 180 / MathF.PI, 0),
            "squash" => Squash(now),
            _ => Turned(Vector3.Zero),
        };
    }
}
