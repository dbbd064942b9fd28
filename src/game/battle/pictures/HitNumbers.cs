namespace OSTREL.InGame;

/// <summary>
/// What blows do: the player's own stand above the enemy's head, and those of his mirror blade over them. While both
/// rest, what the party does stands there, paler. With all at once he could not tell which one is his.
/// Where there is no room above it, as on the small stage, there is air beside it that nobody ever reaches.
/// </summary>
sealed class HitNumbers : Overlay
{
    /// <summary>How much larger a number is at first.</summary>
    const float Swollen = 1.15f;

    const float Climb = 24;

    /// <summary>The height of the largest number.</summary>
    public const float Highest = 150;

    const float RiseSeconds = 0.16f;

    /// <summary>The empty part of a line over and under its figures. It may overlap a hat or a bar.</summary>
    public const float Air = 18;

    /// <summary>
    /// Between these places on the canvas a number flies over the enemy, and hides no fighter who has leapt to it. It
    /// is not cut either while it springs out.
    /// </summary>
    const float MostLeft = 986, MostRight = 1420;

    /// <summary>From its left edge at rest to the right one while it springs out, in widths of the number.</summary>
    const float Wingspan = (1 + DamageNumber.Spring) / 2;

    /// <summary>Below the round buttons.</summary>
    const float Ceiling = InGameLayout.ToolFoot + 2 * Air;

    /// <summary>Between a crown and what flies up over it.</summary>
    const float OverCrown = 44;

    const float SecondsOfParty = 0.5f;

    DamageNumber? last, own, blade, party;
    LargeNumber ofParty;
    double nextOfParty;

    public HitNumbers() => IsInert = true;

    /// <summary>Where an enemy has room for numbers.</summary>
    /// <param name="Middle">Where it stands.</param>
    /// <param name="Head">Its top. 0 on the small stage, where it would fly into its number.</param>
    /// <param name="Aside">What is free beside the tallest, over the heads of the party.</param>
    public readonly record struct Room(float Middle, float Head, SKRect Aside);

    /// <param name="whole">
    /// All hit points that the enemy had: the larger the player's part, the larger his number, where it hides nobody.
    /// </param>
    public void Show(EnemyHit hit, LargeNumber whole, Room room)
    {
        Withdraw(hit.IsMirrorBlade ? blade : own);
        Withdraw(party);
        if (hit.Damage <= 0)
            return;
        var isRoomy = whole > 0 && room.Head - Ceiling > Highest;
        var number = last = hit.IsMirrorBlade
            ? blade = DamageNumber.Skill(hit.Damage.Shown, hit.IsCrit)
            : own = DamageNumber.Own(
                hit.Damage.Shown, isRoomy ? (float)Math.Min((double)(hit.Damage / whole), 1) : 0, hit.IsCrit);
        Add(number); // only then it can be measured
        Place(number, hit.IsMirrorBlade, room);
        YieldToHand();
    }

    /// <summary>Sums up what the party does, and tells it twice a second.</summary>
    public void ShowParty(LargeNumber damage, Room room)
    {
        // What the party does while the player strikes is left out: it would all come at once when he rests.
        ofParty = IsThere(own) || IsThere(blade) ? 0 : ofParty + damage;
        if (ofParty == 0 || Screen is not { } screen || screen.Time < nextOfParty)
            return;
        Withdraw(party);
        last = party = DamageNumber.Party(ofParty.Shown);
        (ofParty, nextOfParty) = (0, screen.Time + SecondsOfParty);
        Add(party);
        Place(party, isBlade: false, room);
    }

    /// <summary>What has not been told yet was another enemy's, perhaps of the last journey.</summary>
    public void Forget() => ofParty = 0;

    /// <summary>Where there is no room for both, the player's hand counts more than his blade.</summary>
    void YieldToHand()
    {
        if (blade is { Parent: not null } other && own is { Parent: not null } hand
            && AreaOf(other).IntersectsWith(AreaOf(hand)))
            Withdraw(other);
    }

    /// <summary>
    /// The other numbers go before an enemy that flies off its feet: that of the last blow shoots up before it.
    /// </summary>
    public void MakeWay()
    {
        foreach (var other in new[] { own, blade, party })
            if (other != last)
                Withdraw(other);
        if (last is not { Parent: not null } number)
            return;
        var (from, to) = (number.Top, MathF.Min(number.Top, InGameLayout.ToolFoot + Climb));
        number.Tween(RiseSeconds, Ease.Out, part => number.Top = float.Lerp(from, to, part));
    }

    /// <summary>All of them, before something greater is said there.</summary>
    public void Hush()
    {
        foreach (var number in new[] { own, blade, party })
            Withdraw(number);
    }

    static SKRect AreaOf(DamageNumber number) =>
        SKRect.Create(new(number.Left, number.Top), number.Measure(1440, 2560));

    static bool IsThere(DamageNumber? number) => number is { Parent: not null };

    void Withdraw(DamageNumber? number)
    {
        if (IsThere(number))
            Remove(number!);
    }

    void Place(DamageNumber number, bool isBlade, Room room)
    {
        number.FitInto((MostRight - MostLeft) / Wingspan, float.PositiveInfinity);
        // The hand may strike again at any moment, and its place stays free.
        var lane = isBlade ? Highest : 0;
        var foot = room.Head - lane;
        if (foot - Ceiling >= number.Measure(1440, 2560).Height - 2 * Air)
            Fly(number, room.Middle, foot - OverCrown);
        else if (room.Head > 0)
            Hover(number, room.Middle, SKRect.Create(
                room.Aside.Left, room.Aside.Top - lane, room.Aside.Width, room.Aside.Height));
        else
            Hover(number, isBlade ? room.Aside.Left : room.Middle, room.Aside);
    }

    /// <summary>Shows a number that has no room to climb.</summary>
    static void Hover(DamageNumber number, float middle, SKRect aside)
    {
        number.FitInto(aside.Width / Swollen, aside.Height);
        var width = number.Measure(1440, 2560).Width;
        var air = width * (Swollen - 1) / 2;
        (number.Left, number.Top) = (
            MathF.Max(aside.Left + air, MathF.Min(middle - width / 2, aside.Right - width - air)), aside.Top);
        _ = number.Fly(climb: 0);
    }

    /// <param name="foot">Where the number stands when it begins.</param>
    static void Fly(DamageNumber number, float middle, float foot)
    {
        var (width, height) = (number.Measure(1440, 2560).Width, number.Measure(1440, 2560).Height);
        (number.Left, number.Top) = (
            MathF.Max(MostLeft, MathF.Min(middle - width / 2, MostRight - width * Wingspan)),
            MathF.Max(foot - height + Air, Ceiling - Air));
        _ = number.Fly(MathF.Min(Climb, number.Top - Ceiling + Air));
    }
}
