namespace OSTREL.InGame;

/// <summary>How somebody comes into the party.</summary>
public abstract record PartyEntry
{
    /// <summary>The newcomer takes the place of whoever stands there.</summary>
    public sealed record Swap(int Place) : PartyEntry;

    /// <summary>The next lamp is lit for gold, and its place is his.</summary>
    public sealed record Light(int Place) : PartyEntry;

    /// <summary>The newcomer waits at the gate until the player lights the next lamp.</summary>
    public sealed record Wait : PartyEntry;
}
