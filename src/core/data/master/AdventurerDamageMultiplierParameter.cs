using OSTREL.Database.Master;

namespace OSTREL.Common;

/// <summary>The three kinds of an adventurer that decide which damage factors it gets.</summary>
public readonly record struct AdventurerDamageMultiplierParameter(
    AdventurerType.Aligment Aligment, AdventurerType.Job Job, AdventurerType.Race Race);
