namespace OSTREL.InGame;

/// <summary>
/// What blows do: the player's own at the enemy's body, the critical ones above its head, and those of the party below.
/// All stay on the enemy: on an adventurer they would read as if he had been hit. No number lies over its face.
/// </summary>
sealed class HitNumbers : Overlay
{
    const int Lanes = 2;
    const float Gap = 28, Climb = 30, CriticalClimb = 90;

    /// <summary>Close below the player's own, and slower: right under it begin the skills of the high panel.</summary>
    const float PartyBelow = 68, PartyAside = 100, PartyClimb = 20;

    /// <summary>Each begins a little beside the last, and drifts as far again.</summary>
    const float Drift = 16, MostRight = 1440 - 2 * Drift;

    const float SecondsOfParty = 0.5f;

    readonly DamageNumber?[] shown = new DamageNumber?[Lanes + 1];
    LargeNumber ofParty;
    double nextOfParty;
    readonly Random dice = new();
    int count;

    public HitNumbers() => IsInert = true;

    /// <param name="flank">Of the enemy, on the side of the party, below its face.</param>
    /// <param name="crown">Above its head.</param>
    public void Show(EnemyHit hit, SKPoint flank, SKPoint crown)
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
        var step = number.Measure(1440, 2560).Width + Gap;
        var hasRoomForTwo = flank.X + 2 * step - Gap <= MostRight;
        var lane = hit.IsCrit ? Lanes : hasRoomForTwo ? count++ % Lanes : 0;
        // Quick fingers would soon pile them up, so each makes room for the next in its lane.
        if (shown[lane] is { } last)
            Remove(last);
        shown[lane] = number;

        if (hit.IsCrit)
            Fly(number, crown, Math.Min(CriticalClimb, crown.Y - InGameLayout.EnemyInfoFoot));
        else
            Fly(number, new(flank.X + lane * step, flank.Y), Climb);
    }

    /// <summary>Sums up what the party does, and tells it twice a second.</summary>
    public void ShowParty(LargeNumber damage, SKPoint flank)
    {
        ofParty += damage;
        if (Screen is not { } screen || screen.Time < nextOfParty)
            return;
        var number = DamageNumber.Party(ofParty.Shown);
        (ofParty, nextOfParty) = (0, screen.Time + SecondsOfParty);
        Add(number);
        Fly(number, new(flank.X + PartyAside, flank.Y + PartyBelow), PartyClimb);
    }

    /// <summary>What has not been told yet was another enemy's, perhaps of the last journey.</summary>
    public void Forget() => ofParty = 0;

    void Fly(DamageNumber number, SKPoint from, float climb)
    {
        var mostLeft = MostRight - number.Measure(1440, 2560).Width;
        (number.Left, number.Top) = (Math.Min(from.X, mostLeft) + dice.NextSingle() * Drift, from.Y);
        _ = number.Fly(dice.NextSingle() * Drift, climb);
    }
}
