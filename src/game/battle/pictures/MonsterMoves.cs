using System.Numerics;

namespace OSTREL.InGame;

/// <summary>What happens to the whole body of a monster: how it comes, is pushed about, falls and leaves.</summary>
sealed class MonsterMoves(FightPicture fight)
{
    const float LeavingSeconds = 0.3f;

    /// <summary>From the last blow until the monster has burnt away.</summary>
    const float FallSeconds = 0.75f;

    /// <summary>
    /// The part of it in which the monster still takes the blow. It does not burn, and no gold hides it.
    /// </summary>
    public const float StandSeconds = 0.25f;

    const float Outside = 6;

    /// <summary>After so long without a blow, the next one flashes at its brightest.</summary>
    const float SecondsToShine = 0.7f;

    static readonly Vector3 Dust = new(.8f, .75f, .9f);

    /// <summary>Away from the party, but not out of the picture.</summary>
    static readonly Vector3 Back = new(.25f, 0, -.8f);

    /// <summary>
    /// How far a monster flies that the last blow throws off its feet, for each unit of free sky above it. It must not
    /// leave the picture, on the small stage either.
    /// </summary>
    static readonly Vector3 Far = new(0, 0, -.9f);

    /// <summary>How far aside such a monster flies, whatever the sky.</summary>
    static readonly Vector3 Aside = new(.9f, 0, 0);

    /// <summary>The present move. An older one that is still under way counts no more.</summary>
    object? move;
    bool canBePushed;
    float pushedAt;

    /// <summary>Ordinary ones slide in, bosses leap, and great bosses stride.</summary>
    public void Enter(Actor monster, EnemyModel enemy)
    {
        (canBePushed, pushedAt) = (false, float.NegativeInfinity);
        var seconds = (float)enemy.Entrance.TotalSeconds;
        var hasStepped = false;
        // A monster that nobody has met yet may still have to be painted.
        Move(seconds, part =>
        {
            var isReady = monster.IsReady;
            var way = enemy.IsGreat ? Stride(part)
                : enemy.IsBoss ? new(Outside * (1 - part), 1.7f * Ease.Arch(part), 0)
                : new(Outside * (1 - Ease.Out(part)), 0, 0);
            // Nobody's head comes in behind the buttons.
            monster.Shift = isReady
                ? way with { Y = MathF.Min(way.Y, fight.SkyOver(monster)) }
                : new(Outside, 0, 0);
            if (enemy.IsGreat && isReady && !hasStepped && part > 0.5f)
            {
                hasStepped = true;
                Land(0.5f);
            }
            if (part < 1)
                return;
            if (!isReady)
            {
                Enter(monster, enemy);
                return;
            }
            canBePushed = true;
            Land(enemy.IsGreat ? 1 : enemy.IsBoss ? 0.5f : 0);
            if (enemy.Meeting == Meeting.Again)
                Greet(monster, (float)enemy.Pose.TotalSeconds);
            else if (enemy.Pose > TimeSpan.Zero)
                monster.Do(Act.Swing, fight.Now);
        });
    }

    /// <summary>He hops for joy, twice.</summary>
    void Greet(Actor monster, float seconds) => Move(seconds, part =>
        monster.Shift = new(0, 0.6f * Ease.Arch(part * 2 % 1), 0));

    /// <summary>In two steps, and each of them shakes the room.</summary>
    static Vector3 Stride(float part)
    {
        var (from, to, step) = part < 0.5f ? (Outside, Outside * 0.4f, part * 2) : (Outside * 0.4f, 0, part * 2 - 1);
        return new(float.Lerp(from, to, Ease.Out(step)), 0.7f * Ease.Arch(step), 0);
    }

    /// <summary>
    /// A blow drives it back for a moment, and the harder it is the brighter it flashes. Under quick fingers it would
    /// only be white, so it keeps its colours there.
    /// </summary>
    public void Push(Actor monster, float far)
    {
        if (!canBePushed || fight.IsCalm)
            return;
        var (from, to) = (monster.Shift, Back * far);
        var flash = MathF.Min(far, 0.5f) * Math.Clamp((fight.Now - pushedAt) / SecondsToShine, 0.15f, 1);
        pushedAt = fight.Now;
        Move(0.26f, part =>
        {
            monster.Flash = flash * Math.Max(0, 1 - 3 * part);
            monster.Shift = part < 0.2f
                ? Vector3.Lerp(from, to, part / 0.2f)
                : to * (1 - Ease.Out((part - 0.2f) / 0.8f));
        });
    }

    /// <summary>It takes the last blow, and then burns away. Great ones stagger for a while.</summary>
    /// <param name="isThrown">The blow was far too much for it.</param>
    public void Fall(Actor monster, bool isBoss, bool isThrown)
    {
        isThrown &= !fight.IsCalm;
        var sky = MathF.Min(fight.SkyOver(monster), isThrown ? 2.6f : 0.75f);
        canBePushed = false;
        monster.Do(Act.Hurt, fight.Now);
        Move(FallSeconds, part =>
        {
            var clock = part * FallSeconds;
            var burning = MathF.Max(0, (clock - StandSeconds) / (FallSeconds - StandSeconds));
            monster.Burnt = burning * burning;
            monster.Flash = MathF.Max(0, 0.4f - 4 * clock);
            monster.Shift = isThrown
                ? (Aside + sky * Far) * Ease.Out(burning) + sky * Up(0.6f * Ease.Arch(MathF.Sqrt(burning)))
                : isBoss
                ? new Vector3(.1f * MathF.Sin(clock * 70) * (1 - burning), 0, 0)
                : sky * (Back * (0.6f * Ease.Out(burning)) + Up(0.7f * Ease.Arch(burning)));
            if (part >= 1 && fight.Battle.Monster == monster)
                fight.Battle.Monster = null;
        });

        static Vector3 Up(float far) => far * Vector3.UnitY;
    }

    /// <summary>A great one goes down, and all who stand there feel it.</summary>
    public void Crash() => fight.After(FallSeconds * 0.6f, () =>
    {
        RaiseDust(2.4f);
        fight.Shake(0.02f, 0.6f);
        PartyLeaps.Toss(fight, 0.5f);
    });

    /// <summary>Nobody has beaten it. The next one may already come.</summary>
    public void LeapAway(Actor monster)
    {
        (move, canBePushed) = (null, false);
        fight.Battle.Guests.Add(monster);
        RaiseDust(1);
        fight.Play(LeavingSeconds, clock =>
        {
            var way = clock / LeavingSeconds;
            monster.Shift = new(Outside * way, 1.6f * Ease.Arch(way), 0);
            if (clock >= LeavingSeconds)
                fight.Battle.Guests.Remove(monster);
        });
    }

    void Move(float seconds, Action<float> show)
    {
        var mine = move = new();
        fight.Play(seconds, clock =>
        {
            if (move == mine)
                show(clock / seconds);
        });
    }

    /// <param name="weight">From 0 to 1, of what shakes the room.</param>
    void Land(float weight)
    {
        RaiseDust(1 + weight);
        if (weight <= 0)
            return;
        fight.Shake(0.008f * weight, weight < 1 ? 0.3f : 1);
        PartyLeaps.Toss(fight, 0.35f * weight);
    }

    void RaiseDust(float size) => fight.Play(0.4f, clock =>
    {
        var part = clock / 0.4f;
        for (var i = 0; i < 7; i++)
        {
            var aside = (i - 3) * (.35f + .3f * Ease.Out(part)) * size;
            fight.Sparks.Add(new(
                Battle.MonsterPlace + new Vector3(aside, .12f + .3f * part, 1.2f - .1f * MathF.Abs(aside)),
                (.8f + .7f * part) * size, Dust, .3f * (1 - part)));
        }
    });
}
