using System.Numerics;

namespace Engine;

/// <summary>All animation is code: angles (degrees), shifts and scales per joint name.</summary>
static class Animation
{
    /// <summary>Attack timing in seconds: wind up, strike, hold, recover.</summary>
    public const float WindUp = .22f;
    public const float Strike = .07f;
    public const float Hold = .10f;
    public const float Recover = .26f;
    public const float Total = WindUp + Strike + Hold + Recover;

    // Idle movements run at whole multiples of this, so that they form a loop.
    const float Breath = 2.6f;

    /// <summary>How long an act lasts; idling and trotting repeat.</summary>
    public static float Seconds(Act act) =>
        act switch
        {
            Act.Idle => MathF.Tau / Breath,
            Act.Trot => MathF.Tau / 14,
            Act.Hurt => .36f,
            Act.Open => .5f,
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

    public static (Vector3 Turn, Vector3 Shift, Vector3 Scale) Of(string joint, Act act, float clock)
    {
        Vector3 turn = default;
        Vector3 shift = default;
        Vector3 scale = Vector3.One;
        var t = clock;
        var breath = MathF.Sin(t * Breath);
        var lag = MathF.Sin(t * Breath - .7f);
        var blow = act is Act.Swing or Act.Throw or Act.Cast ? Blow(clock) : 0;
        var back = MathF.Max(-blow, 0);
        var hit = MathF.Max(blow, 0);
        var ouch = act == Act.Hurt ? Flinch(clock) : 0;
        var name = joint.TrimEnd('L', 'R');
        float side = joint.EndsWith('R') ? -1 : 1;
        switch (name)
        {
            case "body":
                scale = new(1 - .012f * breath, 1 + .022f * breath, 1 - .012f * breath);
                turn = act switch
                {
                    Act.Cast => new(-12 * back + 7 * hit, -10 * back + 14 * hit, 0),
                    Act.Throw => new(-8 * back + 20 * hit, -46 * back + 34 * hit, 0),
                    _ => new(-10 * back + 16 * hit, -34 * back + 8 * hit, 0),
                };
                // A spell lifts its caster.
                shift = new(0, act == Act.Cast ? .16f * back + .05f * hit : 0, -.08f * back + .22f * hit);
                if (act == Act.Trot)
                {
                    shift.Y += MathF.Abs(MathF.Sin(t * 14)) * .12f;
                    turn = new(7, 0, 6 * MathF.Sin(t * 14));
                }
                turn += new Vector3(-13, 7, 4) * ouch;
                shift.Z -= .2f * ouch;
                scale *= Vector3.One + new Vector3(.1f, -.13f, .1f) * ouch;
                break;
            case "head":
                turn = new(2.5f * lag - 8 * back - 8 * hit, 16 * back - 16 * hit, 1.5f * MathF.Sin(t * Breath + 1.1f));
                // Eyes stay on the target.
                if (act == Act.Throw)
                    turn = new(-4 * back - 10 * hit, 34 * back - 26 * hit, 0);
                if (act == Act.Cast)
                    turn = new(-12 * back - 9 * hit, 6 * back - 10 * hit, 0);
                turn += new Vector3(-12, -10, -9) * ouch;
                break;
            case "arm":
                turn = new(4 * lag - 6, 0, side * (10 + 3 * breath));
                if (side < 0 && act == Act.Swing)
                    turn += new Vector3(-150 * back - 70 * hit, 0, -24 * back);
                if (side > 0 && act == Act.Swing)
                    turn += new Vector3(26 * hit - 14 * back, 0, 16 * (hit + back));
                // From behind the ear across the chest.
                if (side < 0 && act == Act.Throw)
                    turn += new Vector3(-165 * back - 78 * hit, 0, -38 * back + 26 * hit);
                // The other hand takes aim.
                if (side > 0 && act == Act.Throw)
                    turn += new Vector3(-74 * back + 34 * hit, 0, 12 * back + 26 * hit);
                // Staff up, then at the enemy.
                if (side < 0 && act == Act.Cast)
                    turn += new Vector3(-138 * back - 82 * hit, 0, -16 * back - 30 * hit);
                if (side > 0 && act == Act.Cast)
                    turn += new Vector3(-96 * back - 62 * hit, 0, 34 * back + 30 * hit);
                turn += new Vector3(-30, 0, side * 16) * ouch;
                break;
            case "hand":
                if (side < 0 && act == Act.Swing)
                    turn = new(70 * back + 122 * hit, 0, 0);
                if (side < 0 && act == Act.Cast)
                    turn = new(122 * back + 118 * hit, 0, 0);
                break;
            case "leg":
                turn = new(act == Act.Trot ? side * 34 * MathF.Sin(t * 14) : side * -16 * hit + side * 8 * back, 0, 0);
                if (act == Act.Throw)
                    turn.X = side * -30 * hit + side * 14 * back;
                if (act == Act.Cast)
                    turn.X = 12 * back;
                turn.X -= side * 12 * ouch;
                break;
            case "cape":
                turn = new(4 + 4 * lag + 24 * hit + 10 * back, 0, 0);
                break;
            case "tail":
                turn = new(3 * lag, 14 * MathF.Sin(t * Breath), 0);
                break;
            case "wing":
                turn = new(
                    0,
                    side * (10 + 16 * MathF.Sin(t * Breath * 2)),
                    side * 10 * MathF.Sin(t * Breath * 2 - .6f)
                );
                break;
            case "lid": // springs open with an overshoot, otherwise peeks
                var open = Math.Clamp(clock / .28f, 0, 1);
                turn = new(
                    act == Act.Open ? -74 * (1 - MathF.Exp(-6 * open) * MathF.Cos(9 * open))
                        : act == Act.Trot ? -10 - 8 * MathF.Abs(MathF.Sin(t * 14))
                        : -3 - 3 * breath - 34 * hit - 20 * ouch,
                    0,
                    0
                );
                break;
            case "jaw":
                turn = new(6 + 5 * breath + 20 * hit + 14 * ouch, 0, 0);
                break;
            case "float":
                shift = new(0, .07f * breath, -.1f * back + .25f * hit - .15f * ouch);
                turn = new(-10 * back + 14 * hit - 14 * ouch, 0, 3 * lag);
                break;
            case "hop":
                var air = MathF.Abs(breath);
                scale = new(1.05f - .07f * air, .93f + .1f * air, 1.05f - .07f * air);
                shift = new(0, .17f * air + .2f * back, .5f * hit - .15f * ouch);
                turn = new(-14 * back + 24 * hit - 16 * ouch, 0, 4 * lag);
                break;
            // Flies open for a blow.
            case "flap":
                scale = new(1 + .04f * lag + .55f * hit - .12f * back, 1 - .2f * hit + .06f * back, 1);
                scale.Z = scale.X;
                break;
            case "rattle":
                shift = new(0, .07f * MathF.Abs(MathF.Sin(t * Breath * 2)) + .12f * hit + .1f * ouch, 0);
                turn = new(0, 0, 7 * MathF.Sin(t * Breath * 2) + 10 * ouch);
                break;
            case "swing":
                turn = new(-50 * hit, 0, 20 * breath);
                break;
            case "spin":
                turn = new(0, t * Breath * 180 / MathF.PI, 0);
                break;
            case "squash":
                scale = new(1 - .05f * breath, 1 + .06f * breath, 1 - .05f * breath);
                scale *=
                    Vector3.One + new Vector3(.14f, -.2f, .14f) * (back + ouch) + new Vector3(-.1f, .2f, -.1f) * hit;
                shift = new(0, 0, .2f * hit);
                break;
        }
        return (turn, shift, scale);
    }
}
