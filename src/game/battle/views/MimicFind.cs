namespace OSTREL.InGame;

/// <summary>What the player has found in a mimic.</summary>
/// <param name="Name">That of the whole surprise.</param>
/// <param name="Thing">What it is, as it is called everywhere.</param>
/// <param name="Amount">Empty where nothing is counted.</param>
/// <param name="IsGold">The purse shows it as well. All else is easily missed.</param>
/// <param name="Icon">Null where the picture on the lid says it as well.</param>
public sealed record MimicFind(
    string Name, string Words, string Thing, string Amount, bool IsGold, string? Icon = null)
{
    /// <summary>All skills run at once, and whoever misses the words would never know why.</summary>
    public bool IsStorm { get; init; }
}
