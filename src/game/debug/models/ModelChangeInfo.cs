using OSTREL.Common;

namespace OSTREL.DEBUG;

/// <summary>How one fighter of the watched party shall look until he leaves the room.</summary>
/// <param name="Order">His place, from 1 to 6.</param>
/// <param name="RaceIdx">The race as its number.</param>
public readonly record struct ModelChangeInfo(int Order, CharacterModelData.ModelData ModelData, int RaceIdx);
