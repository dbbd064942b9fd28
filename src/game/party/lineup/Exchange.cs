namespace OSTREL.InGame;

/// <summary>Somebody comes into the party, and somebody else goes home.</summary>
/// <param name="Otherwise">The new party if this one exchange were undone.</param>
public sealed record Exchange(UserAdventurerData Comes, UserAdventurerData Goes, Lineup Otherwise);
