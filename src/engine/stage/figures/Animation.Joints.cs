using System.Numerics;

namespace Engine;

static partial class Animation
{
    /// <summary>What moves a joint, each from -1 or 0 to 1.</summary>
    /// <param name="Side">1 for what is on the left, -1 on the right, where the weapon is.</param>
    readonly record struct Moment(Act Act, float Clock, float Side, float Weight)
    {
        readonly float blow = Act is Act.Swing or Act.Throw or Act.Cast ? Blow(Clock) : 0;

        public float Breath => Wave(1);

        /// <summary>The breath of what hangs loose.</summary>
        public float Lag => Wave(1, -.7f);

        public float Back => MathF.Max(-blow, 0);
        public float Hit => MathF.Max(blow, 0);
        public float Ouch { get; } = Act == Act.Hurt ? Flinch(Clock) * (1 - Weight) : 0;

        /// <summary>Up, a while, and down again.</summary>
        public float Hello { get; } = Act == Act.Greet ? Ease(Clock / .3f) * (1 - Ease((Clock - 1.1f) / .4f)) : 0;

        /// <summary>On the floor, and there they stay.</summary>
        public float Down { get; } = Act == Act.Sit ? Ease(Clock / .33f) : 0;

        public float Step => MathF.Sin(Clock * Pace);
        public bool IsArmed => Side < 0;

        public float Wave(float speed, float shift = 0) => MathF.Sin(Clock * Animation.Breath * speed + shift);
    }

    static JointMove Turned(Vector3 turn) => new(turn, Vector3.Zero, Vector3.One);
    static JointMove Turned(float x, float y, float z) => Turned(new(x, y, z));

    static JointMove Body(Moment now)
    {
        var (back, hit, ouch) = (now.Back, now.Hit, now.Ouch);
        var turn = now.Act switch
        {
            Act.Trot => new(7, 0, 6 * now.Step),
            Act.Cast => new(-12 * back + 7 * hit, -10 * back + 14 * hit, 0),
            Act.Throw => new(-8 * back + 20 * hit, -46 * back + 34 * hit, 0),
            _ => new Vector3(-10 * back + 16 * hit, -34 * back + 8 * hit, 0),
        };
        var lift = now.Act switch
        {
            Act.Trot => MathF.Abs(now.Step) * .12f,
            Act.Cast => .16f * back + .05f * hit, // a spell lifts its caster
            _ => 0,
        };
        return new(
            turn + new Vector3(-13, 7, 4) * ouch + new Vector3(0, 0, 4 * now.Wave(5)) * now.Hello
                + new Vector3(-9, 0, 5) * now.Down,
            new(
                0, lift + .09f * now.Hello * MathF.Abs(now.Wave(3.5f)) - .1f * now.Down,
                -.08f * back + .22f * hit - .2f * ouch),
            new Vector3(1 - .012f * now.Breath, 1 + .022f * now.Breath, 1 - .012f * now.Breath)
                * (Vector3.One + new Vector3(.1f, -.13f, .1f) * (ouch + now.Down)));
    }

    /// <summary>Eyes stay on the target.</summary>
    static Vector3 Head(Moment now)
    {
        var (back, hit) = (now.Back, now.Hit);
        var turn = now.Act switch
        {
            Act.Throw => new(-4 * back - 10 * hit, 34 * back - 26 * hit, 0),
            Act.Cast => new(-12 * back - 9 * hit, 6 * back - 10 * hit, 0),
            _ => new Vector3(2.5f * now.Lag - 8 * back - 8 * hit, 16 * back - 16 * hit, 1.5f * now.Wave(1, 1.1f)),
        };
        return turn + new Vector3(-12, -10, -9) * now.Ouch + new Vector3(-13, 0, 7) * now.Hello
            + new Vector3(6, 0, 13) * now.Down;
    }

    static Vector3 Arm(Moment now)
    {
        var (back, hit) = (now.Back, now.Hit);
        var attack = (now.Act, now.IsArmed) switch
        {
            (Act.Swing, true) => new(-150 * back - 70 * hit, 0, -24 * back),
            (Act.Swing, false) => new(26 * hit - 14 * back, 0, 16 * (hit + back)),
            // From behind the ear across the chest, while the other hand takes aim.
            (Act.Throw, true) => new(-165 * back - 78 * hit, 0, -38 * back + 26 * hit),
            (Act.Throw, false) => new(-74 * back + 34 * hit, 0, 12 * back + 26 * hit),
            // Staff up, then at the enemy.
            (Act.Cast, true) => new(-138 * back - 82 * hit, 0, -16 * back - 30 * hit),
            (Act.Cast, false) => new(-96 * back - 62 * hit, 0, 34 * back + 30 * hit),
            _ => Vector3.Zero,
        };
        return new Vector3(4 * now.Lag - 6, 0, now.Side * (10 + 3 * now.Breath)) + attack
            + new Vector3(-30, 0, now.Side * 16) * now.Ouch
            // The free hand waves.
            + (now.IsArmed ? Vector3.Zero : new Vector3(-24, 0, 104 + 20 * now.Wave(6)) * now.Hello);
    }

    static float Hand(Moment now) => (now.Act, now.IsArmed) switch
    {
        (Act.Swing, true) => 70 * now.Back + 122 * now.Hit,
        (Act.Cast, true) => 122 * now.Back + 118 * now.Hit,
        _ => 0,
    };

    static float Leg(Moment now) => now.Act switch
    {
        Act.Trot => now.Side * 34 * now.Step,
        Act.Throw => now.Side * -30 * now.Hit + now.Side * 14 * now.Back,
        Act.Cast => 12 * now.Back,
        _ => now.Side * -16 * now.Hit + now.Side * 8 * now.Back,
    } - now.Side * 12 * now.Ouch - 78 * now.Down;

    /// <summary>Springs open with an overshoot, otherwise peeks.</summary>
    static float Lid(Moment now)
    {
        var open = Math.Clamp(now.Clock / .28f, 0, 1);
        return now.Act switch
        {
            Act.Open => -74 * (1 - MathF.Exp(-6 * open) * MathF.Cos(9 * open)),
            Act.Trot => -10 - 8 * MathF.Abs(now.Step),
            _ => -3 - 3 * now.Breath - 34 * now.Hit - 20 * now.Ouch,
        };
    }

    /// <summary>Somebody lifts one side to look below, and moves it back a little.</summary>
    static JointMove Tip(Moment now)
    {
        var open = Lid(now) / -74;
        return new(new(0, 0, -35 * open), new Vector3(-.05f, .02f, -.4f) * open, Vector3.One);
    }

    static JointMove Float(Moment now) => new(
        new(-10 * now.Back + 14 * now.Hit - 14 * now.Ouch, 0, 3 * now.Lag),
        new(0, .07f * now.Breath, -.1f * now.Back + .25f * now.Hit - .15f * now.Ouch),
        Vector3.One);

    static JointMove Hop(Moment now)
    {
        var air = MathF.Abs(now.Breath);
        return new(
            new(-14 * now.Back + 24 * now.Hit - 16 * now.Ouch, 0, 4 * now.Lag),
            new(0, .17f * air + .2f * now.Back, .5f * now.Hit - .15f * now.Ouch),
            new(1.05f - .07f * air, .93f + .1f * air, 1.05f - .07f * air));
    }

    /// <summary>Flies open for a blow.</summary>
    static JointMove Flap(Moment now)
    {
        var width = 1 + .04f * now.Lag + .55f * now.Hit - .12f * now.Back;
        return new(Vector3.Zero, Vector3.Zero, new(width, 1 - .2f * now.Hit + .06f * now.Back, width));
    }

    static JointMove Rattle(Moment now) => new(
        new(0, 0, 7 * now.Wave(2) + 10 * now.Ouch),
        new(0, .07f * MathF.Abs(now.Wave(2)) + .12f * now.Hit + .1f * now.Ouch, 0),
        Vector3.One);

    static JointMove Squash(Moment now) => new(
        Vector3.Zero,
        new(0, 0, .2f * now.Hit),
        new Vector3(1 - .05f * now.Breath, 1 + .06f * now.Breath, 1 - .05f * now.Breath)
            * (Vector3.One + new Vector3(.14f, -.2f, .14f) * (now.Back + now.Ouch)
                + new Vector3(-.1f, .2f, -.1f) * now.Hit));
}
