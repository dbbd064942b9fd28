namespace OSTREL.InGame;

/// <summary>
/// What blows do: the player's own side by side, the critical ones above them, and those of the party below. All stay
/// on the enemy's side: on an adventurer they would read as if he had been hit.
/// </summary>
sealed class HitNumbers : Overlay
{
    const int Lanes = 3;
    const float Gap = 12, CriticalHeight = 130, MostRight = 1400;

    /// <summary>A number flies upwards and should be read before it reaches the enemy's hit points.</summary>
    const float Highest = InGameLayout.EnemyInfoFoot + 60;

    const float SecondsOfParty = 0.5f;

    readonly DamageNumber?[] shown = new DamageNumber?[Lanes + 1];
    LargeNumber ofParty;
    double nextOfParty;
    readonly Random dice = new();
    int count;

    public HitNumbers() => IsInert = true;

    /// <param name="left">Where the enemy's side begins.</param>
    public void Show(EnemyHit hit, SKPoint place, float left)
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

        var width = number.Measure(1440, 2560).Width;
        var aside = hit.IsCrit ? 0 : (lane - 1) * (width + Gap);
        var middle = Math.Max(place.X, left + (hit.IsCrit ? width / 2 : width * 1.5f + Gap));
        var top = Math.Max(place.Y, Highest + CriticalHeight) - (hit.IsCrit ? CriticalHeight : 0);
        (number.Left, number.Top) = (Math.Min(middle + aside - width / 2, MostRight - width), top + Aside(12));
        _ = number.Fly(Aside(20));
    }

    /// <summary>Sums up what the party does, and tells it twice a second.</summary>
    public void ShowParty(LargeNumber damage, SKPoint place)
    {
        ofParty += damage;
        if (Screen is not { } screen || screen.Time < nextOfParty)
            return;
        var number = DamageNumber.Party(ofParty.Shown);
        (ofParty, nextOfParty) = (0, screen.Time + SecondsOfParty);
        Add(number);
        var width = number.Measure(1440, 2560).Width;
        (number.Left, number.Top) = (
            Math.Min(place.X - width / 2 + Aside(16), MostRight - width), Math.Max(place.Y, Highest) + Aside(12));
        _ = number.Fly(Aside(12));
    }

    float Aside(float most) => (dice.NextSingle() * 2 - 1) * most;
}
