namespace OSTREL.InGame;

/// <summary>Something that the player has got.</summary>
/// <param name="Id">Of its kind.</param>
public readonly record struct Gain(GivenResourceData.RewardType Type, uint Id, LargeNumber Num);
