using System.Numerics;
using System.Runtime.CompilerServices;
using static Engine.Wide;

namespace Engine;

/// <summary>
/// How surfaces take light, for eight points at once. The parts are separate methods because the compiler keeps only
/// small ones in registers.
/// </summary>
sealed partial class ScenePainter
{
    const MethodImplOptions Apart = MethodImplOptions.NoInlining;

    /// <summary>Eight points of one item.</summary>
    struct Dabs
    {
        public F3 At;
        public F3 Normal;
        public F3 Tone;
        public F Open;
        public F Height;
        public F Finish;
        public F Shadow;
        public F Face;
    }

    [MethodImpl(Apart)]
    F3 Light(in Dabs p, Subject item)
    {
        var actor = item.Ink > 0;
        var n = p.Normal;
        var v = Normalize((F3)view.Eye - p.At);
        var isFace = p.Face > .5f;
        var gloss = Abs(p.Finish - 3) < .5f;
        var tint = Pick(gloss, .90f + .16f * p.Height, .70f + .42f * p.Height);
        if (!actor)
            tint *= .90f + .2f * Blotch(p.At * new F3(3.1f, 4.3f, 3.1f));
        var paint = p.Tone * Pick(isFace, 1, tint);
        var ao = p.Open;
        var grounded = mood.Feet.Count > 0 ? Grounded(p.At, n) : 1;
        ao *= grounded;
        // Faces must read: shadows on them are light.
        var shade = Pick(isFace, .6f + .4f * p.Shadow, p.Shadow);
        var light = Daylight(p, ao, shade * grounded, isFace);
        if (mood.Lamps.Count > 0)
            light += Lamps(p.At, n, ao);
        // Actors get more light than scenery.
        if (actor)
            light = light * 1.32f;
        var c = Finish(p, paint, light, v, ao, shade);
        if (item.Shine > 0)
            c += Rainbow(p, paint, v) * item.Shine;
        if (mood.FogRange.X < 50)
            c = Mix(c, mood.Fog, Smooth(mood.FogRange.X, mood.FogRange.Y, Length((F3)view.Eye - p.At)) * .92f);
        return new(Shoulder(c.X), Shoulder(c.Y), Shoulder(c.Z));
    }

    // Lights never clip hard.
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static F Shoulder(F x) => Min(Sqrt(Max(x, 0) / (1 + Max(x - .62f, 0) * .75f)), 1);

    /// <summary>The key light and the glow of the surroundings.</summary>
    [MethodImpl(Apart)]
    F3 Daylight(in Dabs p, F ao, F shade, F isFace)
    {
        var key =
            Smooth(-.08f, .42f, Dot(p.Normal, mood.KeyDir))
            * shade
            * Smooth(mood.Spot.Y, mood.Spot.X, Length(p.At.X, p.At.Z));
        return Mix(mood.Ground, (F3)mood.Sky, p.Normal.Y * .5f + .5f) * ((.25f + .75f * ao) * Pick(isFace, 1.25f, 1))
            + (F3)mood.Key * (key * (.55f + .45f * ao));
    }

    [MethodImpl(Apart)]
    F Grounded(F3 at, F3 n)
    {
        F dark = 1;
        foreach (var (foot, radius) in mood.Feet)
            dark *= 1 - .72f * Smooth(1, .25f, Length((at - foot) * new F3(1, 3, 1)) * (1 / radius));
        return Pick(n.Y > .6f, dark, 1);
    }

    [MethodImpl(Apart)]
    F3 Lamps(F3 at, F3 n, F ao)
    {
        F3 sum = (F)0;
        foreach (var (lamp, reach, colour) in mood.Lamps)
        {
            var to = (F3)lamp - at;
            var far = Length(to);
            var d = far * (1 / reach);
            var fade = Max(1 - d * d, 0);
            if ((fade > 0).Any)
                sum += (F3)colour * (fade * fade * Clamp(Dot(n, to) / far * .65f + .35f));
        }
        return sum * (.4f + .6f * ao);
    }

    [MethodImpl(Apart)]
    F3 Finish(in Dabs p, F3 paint, F3 light, F3 v, F ao, F shade)
    {
        var c = paint * light;
        var n = p.Normal;
        var toEye = Dot(n, v);
        var edge = 1 - Max(toEye, 0);
        var metal = Abs(p.Finish - 1) < .5f;
        var glow = Abs(p.Finish - 2) < .5f;
        var gloss = Abs(p.Finish - 3) < .5f;
        var silk = Abs(p.Finish - 4) < .5f;
        var liquid = p.Finish > 4.5f;
        if (metal.Any)
            c = Pick(metal, Metal(n, v, toEye, paint, light, ao, shade), c);
        if (gloss.Any)
            c = Pick(gloss, c + Gloss(n, v, paint, ao, shade), c);
        if (silk.Any)
            c = Pick(silk, c + Silk(n, toEye, paint, ao), c);
        if (glow.Any)
            c = Pick(glow, paint * (1.5f + .8f * (1 - edge)), c);
        if (liquid.Any)
            c = Pick(liquid, Liquid(p, paint, c, edge), c);
        return (edge > .55f).Any ? c + (F3)mood.Rim * Pick(glow | liquid, 0, Rim(n, edge, ao)) : c;
    }

    /// <summary>Cold light from behind.</summary>
    [MethodImpl(Apart)]
    static F Rim(F3 n, F edge, F ao) =>
        Smooth(.55f, .80f, edge)
        * Smooth(-.2f, .5f, n.Y + n.X * .3f - n.Z * .5f)
        * Smooth(.99f, .88f, n.Y)
        * (.3f + .7f * ao);

    /// <summary>Hair, fur: a bright band that follows the light's height, as drawn hair has.</summary>
    [MethodImpl(Apart)]
    F3 Silk(F3 n, F toEye, F3 paint, F ao) =>
        (paint * .75f + (F3)(F).015f)
        * (F3)mood.Key
        * (Smooth(.34f, .50f, n.Y) * Smooth(.72f, .60f, n.Y) * Smooth(.15f, .6f, toEye) * .8f * ao);

    /// <summary>A painted reflection: dark below the horizon, bright above.</summary>
    [MethodImpl(Apart)]
    F3 Metal(F3 n, F3 v, F toEye, F3 paint, F3 light, F ao, F shade)
    {
        var up = 2 * toEye * n.Y - v.Y;
        var above = Smooth(-.18f, .12f, up) * .45f + Smooth(.45f, .80f, up) * .60f;
        var c =
            paint
            * (light * .42f + ((F3)(mood.Sky * .9f) + (F3)(mood.Key * .42f) * (.35f + .65f * shade)) * (above * ao));
        return c
            + (F3)mood.Key
                * (paint + (F3)(F).15f)
                * (Smooth(.94f, .985f, Dot(n, Normalize(v + mood.KeyDir))) * .8f * shade);
    }

    /// <summary>Skin, jelly: warm light bleeding through, and a highlight.</summary>
    [MethodImpl(Apart)]
    F3 Gloss(F3 n, F3 v, F3 paint, F ao, F shade) =>
        paint * new F3(.16f, .03f, .02f) * (Smooth(.5f, 0, Abs(Dot(n, mood.KeyDir) - .08f)) * ao)
        + (F3)mood.Key * (Smooth(.955f, .985f, Dot(n, Normalize(v + mood.KeyDir))) * .16f * shade);

    [MethodImpl(Apart)]
    F3 Liquid(in Dabs p, F3 paint, F3 c, F edge)
    {
        // The patterns wander in a circle, so that they form a loop; what falls has to fade over instead.
        var (sin, cos) = MathF.SinCos(liquid * MathF.Tau);
        var x = p.At.X;
        var z = p.At.Z;
        var ripples = Blotch(new(x * 1.6f + sin * .22f, z * 3.2f + cos * .16f, 3 + cos * .3f))
            + Blotch(new(x * 3 - sin * .18f, z * 6 + sin * .2f, 5 + sin * .34f));
        var falls = p.Normal.Y < .5f;
        if (falls.Any)
            ripples = Pick(falls, 1.08f + Falling(p.At * new F3(8, 1.3f, 5), 3) * 1.9f, ripples);
        var water = Mix(c, mood.Sky * 1.1f, Smooth(.4f, .95f, edge) * .5f)
            + (F3)mood.Sky * (Smooth(1.32f, 1.42f, ripples) * .9f);
        var crust = Blotch(new(x * 1.5f + cos * .12f, 2 + sin * .24f, z * 1.1f + sin * .14f)) * .65f
            + Blotch(new(x * 3.4f + sin * .2f, 4 + cos * .3f, z * 2.8f + cos * .2f)) * .35f;
        if (falls.Any)
            crust = Pick(falls, .52f + Falling(p.At * new F3(2.6f, .9f, 2), 1) * 1.2f, crust);
        var lava = Mix(
            paint * .45f,
            Mix(paint * 1.5f, new Vector3(2.1f, 1.25f, .35f), Smooth(.5f, .75f, crust)),
            Smooth(.36f, .5f, crust));
        return Pick(p.Finish > 5.5f, lava, water);
    }

    /// <summary>
    /// Streaks that run down, around 0: while one set of them runs out, the next one comes in.
    /// </summary>
    [MethodImpl(Apart)]
    F Falling(F3 at, float speed)
    {
        F Streaks(float time) =>
            Blotch(new(at.X + at.Z, at.Y + time * speed, 7)) * .6f
            + Blotch(new((at.X + at.Z) * 1.9f, (at.Y + time * speed) * 1.8f, 9)) * .4f;
        return (Mix(Streaks(liquid), Streaks(liquid - 1), liquid) - .5f)
            / MathF.Sqrt(liquid * liquid + (1 - liquid) * (1 - liquid));
    }

    /// <summary>
    /// Top rarity: a faint rainbow on the edges. The glint that sweeps over it is added when it is shown.
    /// </summary>
    [MethodImpl(Apart)]
    static F3 Rainbow(in Dabs p, F3 paint, F3 v)
    {
        var edge = 1 - Max(Dot(p.Normal, v), 0);
        var x = (edge + p.At.Y * .7f) * 6.28f;
        return new F3(.5f + .5f * Sin(x + 1.57f), .5f + .5f * Sin(x + 3.64f), .5f + .5f * Sin(x + 5.78f))
            * paint
            * Pick(Abs(p.Finish - 3) < .5f, 0, Smooth(.3f, .9f, edge) * 1.1f);
    }

    static F Fract(F x) => x - Floor(x);

    static F Hash(F x, F y, F z)
    {
        x = Fract(x * .1031f);
        y = Fract(y * .1030f);
        z = Fract(z * .0973f);
        var d = x * (y + 33.33f) + y * (z + 33.33f) + z * (x + 33.33f);
        return Fract((x + y + d * 2) * (z + d));
    }

    /// <summary>Soft value noise, for brushy surfaces, water and lava.</summary>
    [MethodImpl(Apart)]
    static F Blotch(F3 p)
    {
        var x = Floor(p.X);
        var y = Floor(p.Y);
        var z = Floor(p.Z);
        var fx = p.X - x;
        var fy = p.Y - y;
        var fz = p.Z - z;
        fx = fx * fx * (3 - 2 * fx);
        fy = fy * fy * (3 - 2 * fy);
        fz = fz * fz * (3 - 2 * fz);
        return Mix(
            Mix(Mix(Hash(x, y, z), Hash(x + 1, y, z), fx), Mix(Hash(x, y + 1, z), Hash(x + 1, y + 1, z), fx), fy),
            Mix(
                Mix(Hash(x, y, z + 1), Hash(x + 1, y, z + 1), fx),
                Mix(Hash(x, y + 1, z + 1), Hash(x + 1, y + 1, z + 1), fx), fy),
            fz);
    }
}
