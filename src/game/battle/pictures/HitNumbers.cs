namespace OSTREL.InGame;

/// <summary>
/// What blows do: the player's own side by side, the critical ones above them, and those of the party below. All stay
/// on the enemy: on an adventurer they would read as if he had been hit.
/// </summary>
sealed class HitNumbers : Overlay
{
    const int Lanes = 2;
    const float Gap = 28, Climb = 120, CriticalHeight = 130, MostRight = 1400;

    /// <summary>Beside a chest that waits to be tapped, and so slow that they never reach the player's own.</summary>
    const float PartyAside = 190, PartyBelow = 100, PartyClimb = 30;

    /// <summary>A number flies upwards, but never over the enemy's hit points.</summary>
    const float Highest = InGameLayout.EnemyInfoFoot + 40;

    const float SecondsOfParty = 0.5f;

    readonly DamageNumber?[] shown = new DamageNumber?[Lanes + 1];
    LargeNumber ofParty;
    double nextOfParty;
    readonly Random dice = new();
    int count;

    public HitNumbers() => IsInert = true;

    /// <param name="flank">Of the enemy, on the side of the party. Nobody stands to the right of it.</param>
    public void Show(EnemyHit hit, SKPoint flank)
    {
        var damage = hit.Damage.Shown;
        var number = (hit.IsMirrorBlade, hit.IsCrit) switch
        {
            (true, true) => DamageNumber.CriticalSkill(damage),
            (true, false) => DamageNumber.Skill(damage),
            (false, true) => DamageNumber.Critical(damage),
            _ => DamageNumber.Normal(damage),
        };
        var lane = hit.IsCrit ? Lanes : count++ % Lanes;
        // Quick fingers would soon pile them up, so each makes room for the next in its lane.
        if (shown[lane] is { } last)
            Remove(last);
        Add(shown[lane] = number);

        var top = TopOf(flank);
        // Both alike, or one would catch up with the other.
        var climb = Math.Min(Climb, top - CriticalHeight - InGameLayout.EnemyInfoFoot);
        if (hit.IsCrit)
            Fly(number, flank.X, top - CriticalHeight, climb);
        else
            Fly(number, flank.X + lane * (number.Measure(1440, 2560).Width + Gap), top, climb);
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
        Fly(number, flank.X + PartyAside, TopOf(flank) + PartyBelow, PartyClimb);
    }

    /// <summary>What has not been told yet was another enemy's, perhaps of the last journey.</summary>
    public void Forget() => ofParty = 0;

    static float TopOf(SKPoint flank) => Math.Max(flank.Y, Highest + CriticalHeight);

    void Fly(DamageNumber number, float left, float top, float climb)
    {
        var width = number.Measure(1440, 2560).Width;
        (number.Left, number.Top) = (Math.Min(left + dice.NextSingle() * 16, MostRight - width), top);
        _ = number.Fly(dice.NextSingle() * 16, climb);
    }
}
