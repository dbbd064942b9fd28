namespace OSTREL.Films;

/// <summary>Those who come through the gate, and where they stand.</summary>
public sealed partial class ArrivalFilm
{
    /// <summary>How low on the screen the great one's feet are when he stands with others.</summary>
    const float FootAmongOthers = 2090;

    /// <summary>The number of the guest with whom the second row begins.</summary>
    const int FirstInFront = 5;

    /// <summary>Two rows that leave the way from the gate free for the great one.</summary>
    static readonly SKPoint[] Places =
    [
        new(470, 1690), new(970, 1690), new(305, 1680), new(1135, 1680), new(150, 1690),
        new(1090, 1965), new(350, 1965), new(1272, 1985), new(170, 1985),
    ];

    /// <summary>How low the great one may stand: nothing that is written below him shall lie on his legs.</summary>
    float LowestFoot => Size.Height - AboveButtons - atHisFeet.Size.Height - 12;

    /// <summary>Where he stops before us.</summary>
    float StageZ
    {
        get
        {
            var z = NearestZ;
            while (z > 0 && View.Find(0, 0, z).At.Y > LowestFoot)
                z -= 0.05f;
            return z;
        }
    }

    void PaintGroup(Painter painter, float time)
    {
        for (var i = 0; i < group.Length; i++)
        {
            var start = BeatOf(i);
            if (time < start)
                continue;
            var (to, unit, tone) = (PlaceOf(i), UnitOf(i), Light.Of(others[i].Rarity));
            // First he stands in the light, then he leaps to his place.
            var leap = Beat.Part(time, start + Pause, Leap - Pause);
            var at = Beat.Throw(new(720, 1590), to, 300, Beat.Smooth(leap));
            var landed = start + Leap;
            var bounce = (time - landed) / 0.34f;
            var squash = leap < 1
                ? -0.14f * Ease.Arch(leap)
                : bounce < 1 ? 0.24f * MathF.Cos(bounce * 8) * (1 - bounce) * (1 - bounce) : 0;
            if (leap >= 1)
                Person.DrawFloorShadow(painter, to, unit);
            light.Glow(
                painter, new(at.X, at.Y - unit), 1.7f * unit, tone, Beat.Hold(time, start + 0.1f, 0.1f, landed, 0.45f));
            var (size, turn) = (unit * Beat.Mix(0.85f, 1, leap), (to.X < 720 ? -1 : 1) * 14 * Ease.Arch(leap));
            var lit = Beat.Part(time, landed - 0.12f, 0.1f);
            if (lit < 1)
                Person.Draw(painter, group[i].Shadow[0], at, size, 1, squash, turn);
            Person.Draw(painter, group[i].Picture[0], at, size, lit, squash, turn);
            light.Sparks(painter, new(to.X, to.Y - unit), time - landed, 0.5f, 7, 260, 18, i, 120, tone, Light.White);
        }
    }

    void PaintGreat(Painter painter, float time)
    {
        var way = Beat.Part(time, walks, told - walks - 0.08f);
        var z = Beat.Mix(GateZ, StageZ, 0.45f * Beat.Smooth(way) + 0.55f * way);
        var (foot, unit) = View.Find(0, 0, z);
        var hop = Beat.Part(time, turns, shown - turns);
        // With others around, he joins them.
        var join = others.Length > 0 ? Beat.Smooth(Beat.Part(time, named + 0.1f, 0.4f)) : 0;
        unit = Beat.Mix(unit, 300, join);
        foot = new(foot.X, Beat.Mix(foot.Y, Math.Min(FootAmongOthers, LowestFoot), join) - 130 * 4 * hop * (1 - hop));
        if (time >= told)
        {
            var strength = Beat.Smooth(Beat.Part(time, told, 0.3f)) * (1 - 0.4f * Beat.Part(time, shown + 0.5f, 0.6f));
            var heart = new SKPoint(720, foot.Y - 1.1f * unit);
            light.Rays(painter, heart, 2100, 7 * time, Tone, 0.7f * strength);
            light.Glow(painter, heart, 1.5f * unit, Tone, 0.9f * strength);
        }
        Person.DrawFloorShadow(painter, foot, unit);
        var settle = Beat.Part(time, shown, 0.4f);
        var squash = 0.16f * Beat.Hold(time, turns - 0.14f, 0.12f, turns, 0.05f)
            + (settle is > 0 and < 1 ? 0.2f * MathF.Cos(settle * 9) * (1 - settle) * (1 - settle) : 0);
        var appears = Beat.Part(time, stands, 0.2f);
        Person.Draw(painter, PictureOf(time), foot, unit, appears, squash);
        PaintPips(painter, time, new(720, foot.Y - 2.42f * unit));
    }

    /// <summary>The pose of this moment, or whichever is painted already.</summary>
    Slide? PictureOf(float time)
    {
        var picture =
            time < walks ? shadow?[0]
            : time < told - 0.08f ? shadowSteps?[(int)((time - walks) * 14 / MathF.Tau * Steps) % Steps]
            : time < turns ? toldShadow?[0]
            : time < shown ? Turning(time) < 4 ? toldShadow?[Turning(time)] : turning?[Turning(time) - 4]
            : time < shown + MoveTime ? moving?[(int)((time - shown) / MoveTime * Moves)]
            : breathing?[(int)((time - shown) * 2.6f / MathF.Tau * Breaths) % Breaths];
        return picture ?? (time < turns ? shadow?[0] : still?[0] ?? shadow?[0]);
    }

    int Turning(float time) => (int)(Beat.Part(time, turns, shown - turns) * (Turns - 0.01f));

    /// <summary>One after the other they say how rare he is, before anybody sees his face.</summary>
    void PaintPips(Painter painter, float time, SKPoint middle)
    {
        var gone = Beat.Part(time, turns + 0.1f, 0.15f);
        for (var i = 0; i <= great.Rarity && gone < 1; i++)
        {
            var start = told + 0.09f * i;
            var pop = Beat.Part(time, start, 0.2f);
            if (pop <= 0)
                continue;
            var (x, size) = (middle.X + (i - great.Rarity / 2f) * 150, 50 * Ease.OutBack(pop) * (1 - gone));
            light.Glow(
                painter, new(x, middle.Y), 150, Light.White, Beat.Hold(time, start, 0.05f, start + 0.1f, 0.3f));
            painter.Canvas.Save();
            painter.Canvas.Translate(x, middle.Y);
            painter.Canvas.RotateDegrees(45);
            painter.Fill(new(-size - 9, -size - 9, size + 9, size + 9), 14, Skin.Ink);
            painter.Fill(new(-size, -size, size, size), 7, Tone);
            painter.Fill(new(-size, -size, size * 0.1f, size * 0.1f), 7, Beat.Blend(Tone, SKColors.White, 0.7f));
            painter.Canvas.Restore();
        }
    }

    /// <summary>Where nobody is covered by the great one at the end.</summary>
    static SKPoint PlaceOf(int number) => Places[number];

    static float UnitOf(int number) => number < FirstInFront ? 168 : 196;
}
