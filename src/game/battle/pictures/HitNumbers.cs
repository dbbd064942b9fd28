namespace OSTREL.InGame;

/// <summary>
/// What blows do. The player's own stand above the enemy's head, those of his mirror blade over them, and those of the
/// party at its feet. Only where a great one leaves no room above it do they stand on its body. On an adventurer they
/// would read as if he had been hit. The small stage has no free feet or bodies: there all of them stay over the heads.
/// </summary>
sealed class HitNumbers : Overlay
{
    /// <summary>How many times as large as afterwards a number is at first.</summary>
    const float Swollen = 1.15f;

    const float Climb = 24, PartyClimb = 12;

    /// <summary>So much room takes the largest number.</summary>
    const float HighestOwn = 136;

    /// <summary>Over and under the figures their line is empty, and may reach into a hat or a bar.</summary>
    public const float Air = 18;

    /// <summary>No number ends further to the right.</summary>
    const float MostRight = 1384;

    /// <summary>On the small stage, where the fighters are small too.</summary>
    const float SmallSize = 72;

    /// <summary>Between a crown and what flies up over it.</summary>
    const float OverCrown = 12;

    const float SecondsOfParty = 0.5f;

    readonly Streak own = new(), blade = new();
    DamageNumber? party;
    LargeNumber ofParty;
    double nextOfParty;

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
    /// <param name="Sky">On the small stage: what is free over the heads of the tallest.</param>
    public readonly record struct Room(
        float Left, float Middle, float Ceiling, float Head, float Feet, float Menu, SKRect? Sky);

    /// <param name="whole">
    /// All hit points that the enemy had: the larger the player's part, the larger his number, where it hides nobody.
    /// </param>
    public void Show(EnemyHit hit, LargeNumber whole, Room room)
    {
        var streak = hit.IsMirrorBlade ? blade : own;
        Withdraw(streak.Number);
        var sum = streak.Add(hit.Damage, Screen?.Time ?? 0);
        if (sum <= 0)
            return;
        var isRoomy = whole > 0 && room.Head - room.Ceiling > HighestOwn;
        var number = streak.Number = hit.IsMirrorBlade
            ? DamageNumber.Skill(sum.Shown, hit.IsCrit)
            : DamageNumber.Own(
                sum.Shown, isRoomy ? (float)Math.Min((double)(sum / whole), 1) : 0, hit.IsCrit, streak.Blows);
        Add(number); // only then it can be measured
        Place(number, hit.IsMirrorBlade, room);
        YieldToPlayer();
    }

    /// <summary>Sums up what the party does, and tells it twice a second.</summary>
    public void ShowParty(LargeNumber damage, Room room)
    {
        ofParty += damage;
        if (Screen is not { } screen || screen.Time < nextOfParty)
            return;
        var number = party = DamageNumber.Party(ofParty.Shown);
        (ofParty, nextOfParty) = (0, screen.Time + SecondsOfParty);
        Add(number);
        if (room.Sky is null)
            Fly(number, room.Feet, PartyClimb, room);
        else
            Place(number, isBlade: false, room);
        YieldToPlayer();
    }

    /// <summary>What has not been told yet was another enemy's, perhaps of the last journey.</summary>
    public void Forget()
    {
        ofParty = 0;
        own.End();
        blade.End();
    }

    /// <summary>Where there is no room for all, the player's hand counts most, and then his blade.</summary>
    void YieldToPlayer()
    {
        if (IsHidden(blade.Number, own.Number))
            Withdraw(blade.Number);
        if (IsHidden(party, own.Number) || IsHidden(party, blade.Number))
            Withdraw(party);

        static bool IsHidden(DamageNumber? number, DamageNumber? other) =>
            number is { Parent: not null } && other is { Parent: not null }
            && AreaOf(number).IntersectsWith(AreaOf(other));
    }

    static SKRect AreaOf(DamageNumber number) =>
        SKRect.Create(new(number.Left, number.Top), number.Measure(1440, 2560));

    void Withdraw(DamageNumber? number)
    {
        if (number is { Parent: not null })
            Remove(number);
    }

    void Place(DamageNumber number, bool isBlade, Room room)
    {
        number.FitInto(MostRight - room.Left, room.Sky is null ? float.PositiveInfinity : SmallSize);
        var size = number.Measure(1440, 2560);
        // It begins a little larger than it is measured, and buttons leave it no air.
        if (LeftOf(size.Width, room) + size.Width * Swollen > room.Menu)
            room = room with
            {
                Ceiling = MathF.Max(room.Ceiling, InGameLayout.ToolFoot + Air + size.Height * (Swollen - 1)),
            };
        var hasHeadroom = room.Head - room.Ceiling >= size.Height - 2 * Air;
        if (!hasHeadroom && room.Sky is { } sky)
        {
            Hover(number, room.Middle, sky);
            return;
        }
        var foot = hasHeadroom ? room.Head - OverCrown : room.Feet;
        if (isBlade && own.Number is { Parent: not null } hand && hasHeadroom)
            foot = hand.Top + 2 * Air - Climb;
        Fly(number, foot, Climb, room);
    }

    /// <summary>There is no room to climb.</summary>
    static void Hover(DamageNumber number, float middle, SKRect sky)
    {
        number.FitInto(sky.Width / Swollen, sky.Height);
        var width = number.Measure(1440, 2560).Width;
        var air = width * (Swollen - 1) / 2;
        (number.Left, number.Top) = (
            Math.Clamp(middle - width / 2, sky.Left + air, sky.Right - width - air), sky.Top);
        _ = number.Fly(climb: 0);
    }

    /// <param name="foot">Where the number stands when it begins.</param>
    void Fly(DamageNumber number, float foot, float climb, Room room)
    {
        var (width, height) = (number.Measure(1440, 2560).Width, number.Measure(1440, 2560).Height);
        (number.Left, number.Top) = (LeftOf(width, room), MathF.Max(foot - height + Air, room.Ceiling - Air));
        _ = number.Fly(MathF.Min(climb, number.Top - room.Ceiling + Air));
    }

    /// <summary>Over the enemy, but over no adventurer.</summary>
    static float LeftOf(float width, Room room) =>
        MathF.Max(room.Left, MathF.Min(room.Middle - width / 2, MostRight - width));

    /// <summary>Quick blows of one hand: nobody could read each of them, so they add up to one number.</summary>
    sealed class Streak
    {
        /// <summary>So long the last blow waits for another.</summary>
        const double Patience = 0.6;

        LargeNumber sum;
        double last = double.NegativeInfinity;

        public DamageNumber? Number { get; set; }
        public int Blows { get; private set; }

        public LargeNumber Add(LargeNumber damage, double now)
        {
            var goesOn = now - last < Patience;
            (sum, Blows, last) = (goesOn ? sum + damage : damage, goesOn ? Blows + 1 : 1, now);
            return sum;
        }

        public void End() => last = double.NegativeInfinity;
    }
}
