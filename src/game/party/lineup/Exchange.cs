namespace OSTREL.InGame;

/// <summary>Somebody comes into the party, and somebody else goes home.</summary>
/// <param name="Gain">How many times as strong this alone makes everybody together.</param>
public sealed record Exchange(UserAdventurerData Comes, UserAdventurerData Goes, double Gain);
