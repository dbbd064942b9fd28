namespace OSTREL.Common;

/// <summary>What the player wants of a new line-up.</summary>
public sealed record PartyWish
{
    /// <summary>What the party shall be good at.</summary>
    public Benefit Aim { get; init; } = Benefit.Damage;

    /// <summary>Each move must make the party at least so many times as strong.</summary>
    public double LeastGain { get; init; } = BestParty.WorthAMove;

    /// <summary>
    /// He has asked who could fight, so friends may go home for less than a <see cref="Farewell"/> is worth.
    /// </summary>
    public bool IsAsked { get; init; }

    /// <summary>He would give gold for damage, as whoever has chosen gold before may want to.</summary>
    public bool GivesGold { get; init; }

    /// <summary>Adventurers who shall not go home, from whatever place they fight.</summary>
    public uint[] Staying { get; init; } = [];
}
