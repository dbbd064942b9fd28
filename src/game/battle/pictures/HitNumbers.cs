namespace OSTREL.InGame;

/// <summary>
/// What blows do. The player's own stand above the enemy's head, the critical ones highest, and those of the party at
/// its feet. Only where a great one leaves no room above it do they stand on its body. On an adventurer they would read
/// as if he had been hit.
/// </summary>
sealed class HitNumbers : Overlay
{
    const int Lanes = 2;
    const float Gap = 28, Climb = 24, CriticalClimb = 60, PartyClimb = 12;

    /// <summary>So much room takes a number with its way up.</summary>
    const float RowHeight = 96, CriticalHeight = 128;

    /// <summary>Over and under the figures their line is empty, and may reach into a hat or a bar.</summary>
    public const float Air = 18;

    /// <summary>Each begins a little beside the last, and drifts as far again.</summary>
    const float Drift = 16, MostRight = 1440 - 3 * Drift;

    const float SecondsOfParty = 0.5f;

    readonly DamageNumber?[] shown = new DamageNumber?[Lanes + 1];
    DamageNumber? party;
    LargeNumber ofParty;
    double nextOfParty;
    readonly Random dice = new();
    int count;

    public HitNumbers() => IsInert = true;

    /// <summary>Where there is room at an enemy.</summary>
    /// <param name="Left">Right of the party's faces.</param>
    /// <param name="Middle">Where it stands.</param>
    /// <param name="Ceiling">Below its hit points.</param>
    /// <param name="Head">Its top.</param>
    /// <param name="Feet">Above the skills of the high panel.</param>
    /// <param name="Menu">
    /// Where the round buttons begin. They hang a little lower than the hit points of an ordinary enemy.
    /// </param>
    public readonly record struct Room(
        float Left, float Middle, float Ceiling, float Head, float Feet, float Menu);

    public void Show(EnemyHit hit, Room room)
    {
        var damage = hit.Damage.Shown;
        var number = (hit.IsMirrorBlade, hit.IsCrit) switch
        {
            (true, true) => DamageNumber.CriticalSkill(damage),
            (true, false) => DamageNumber.Skill(damage),
            (false, true) => DamageNumber.Critical(damage),
            _ => DamageNumber.Normal(damage),
        };
        Add(number); // only then it can be measured
        var size = number.Measure(1440, 2560);
        if (room.Left + size.Width + 2 * Drift > room.Menu)
            room = room with { Ceiling = InGameLayout.ToolFoot };
        var above = room.Head - room.Ceiling;
        var foot = above >= size.Height - 2 * Air ? room.Head : room.Feet;
        if (above >= RowHeight + CriticalHeight)
            ShowInTwoRows(number, hit.IsCrit, room, foot);
        else
            ShowInOneRow(number, hit.IsCrit, room, foot);
        YieldToPlayer();
    }

    /// <summary>Sums up what the party does, and tells it twice a second.</summary>
    public void ShowParty(LargeNumber damage, Room room)
    {
        ofParty += damage;
        if (Screen is not { } screen || screen.Time < nextOfParty)
            return;
        var number = DamageNumber.Party(ofParty.Shown);
        (ofParty, nextOfParty) = (0, screen.Time + SecondsOfParty);
        Add(number);
        var middle = room.Middle - number.Measure(1440, 2560).Width / 2;
        Fly(number, MathF.Max(middle, room.Left), room.Feet, PartyClimb, room.Ceiling);
        party = number;
        YieldToPlayer();
    }

    /// <summary>What has not been told yet was another enemy's, perhaps of the last journey.</summary>
    public void Forget() => ofParty = 0;

    /// <summary>Beside a great enemy there may be no room for the party's number too.</summary>
    void YieldToPlayer()
    {
        static SKRect Area(DamageNumber number)
        {
            var size = number.Measure(1440, 2560);
            return SKRect.Create(number.Left, number.Top, size.Width, size.Height);
        }
        if (party is { Parent: not null } theirs
            && shown.Any(own => own is { Parent: not null } && Area(own).IntersectsWith(Area(theirs))))
            Remove(theirs);
    }

    void ShowInTwoRows(DamageNumber number, bool isCritical, Room room, float foot)
    {
        var step = number.Measure(1440, 2560).Width + Gap;
        var lane = isCritical ? Lanes : room.Left + 2 * step - Gap <= MostRight ? count++ % Lanes : 0;
        Replace(lane, number);
        if (isCritical)
            Fly(number, room.Left, foot - RowHeight, CriticalClimb, room.Ceiling);
        else
            Fly(number, room.Left + lane * step, foot, Climb, room.Ceiling);
    }

    /// <summary>A critical one comes first, and the others stand beside it if they can.</summary>
    void ShowInOneRow(DamageNumber number, bool isCritical, Room room, float foot)
    {
        var left = room.Left;
        Replace(0, isCritical ? null : number);
        Replace(1, null);
        if (isCritical)
            Replace(Lanes, number);
        else if (shown[Lanes] is { Parent: not null } great)
            left = great.Left + great.Measure(1440, 2560).Width + Gap + Drift;
        var edge = room.Ceiling < InGameLayout.EnemyInfoFoot ? room.Menu - 2 * Drift : MostRight;
        if (left > room.Left && left + number.Measure(1440, 2560).Width > edge)
            Replace(0, null);
        else
            Fly(number, left, foot, Climb, room.Ceiling);
    }

    /// <summary>Quick fingers would soon pile them up, so each makes room for the next in its lane.</summary>
    void Replace(int lane, DamageNumber? number)
    {
        if (shown[lane] is { } last)
            Remove(last);
        shown[lane] = number;
    }

    /// <param name="foot">Where the number stands when it begins.</param>
    void Fly(DamageNumber number, float left, float foot, float climb, float ceiling)
    {
        var (width, height) = (number.Measure(1440, 2560).Width, number.Measure(1440, 2560).Height);
        (number.Left, number.Top) = (
            Math.Min(left, MostRight - width) + dice.NextSingle() * Drift,
            MathF.Max(foot - height + Air, ceiling - Air));
        _ = number.Fly(dice.NextSingle() * Drift, MathF.Min(climb, number.Top - ceiling + Air));
    }
}
