namespace OSTREL.InGame;

/// <summary>Somebody comes into the party, and somebody else goes home.</summary>
/// <param name="Change">What this alone does for everybody together.</param>
public sealed record Exchange(UserAdventurerData Comes, UserAdventurerData Goes, PartyChange Change);
