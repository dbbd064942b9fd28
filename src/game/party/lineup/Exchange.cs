namespace OSTREL.InGame;

/// <summary>Somebody comes into the party, and somebody else goes home.</summary>
/// <param name="Otherwise">The same party with him who goes in it.</param>
public sealed record Exchange(UserAdventurerData Comes, UserAdventurerData Goes, Lineup Otherwise);
