namespace OSTREL.InGame;

/// <summary>How a box can be opened now.</summary>
public enum ItemBoxMode
{
    /// <summary>At once.</summary>
    Normal,

    KeyOnly,
    TrapKey,

    /// <summary>The party has looked for the trap already.</summary>
    TrapKeyHaveChecked,

    /// <summary>It opens some time after it was wound up, and nobody has done that yet.</summary>
    WaitStart,

    Timing,
    CanOpen,

    /// <summary>It is only shown.</summary>
    Preview,

    /// <summary>It does not belong into this list.</summary>
    None,
}

/// <summary>A card of the list of boxes: as many as are alike, or one that ticks or was looked at.</summary>
/// <param name="UserItemBoxId">The first of them.</param>
/// <param name="OpenTime">For one that ticks, when it can be opened.</param>
/// <param name="Value">How many there are. -1 stands for no end of them.</param>
/// <param name="CheckedTrapType">What a look has shown. Until it is confirmed, another trap may look so.</param>
public sealed record ItemBoxContent(
    ItemBoxMode BoxMode, ItemBoxData ItemBoxData, uint UserItemBoxId = 0, DateTime OpenTime = default, int Value = 1,
    TrapData.TrapType CheckedTrapType = TrapData.TrapType.None,
    TrapData.TrapType ConfirmedTrapType = TrapData.TrapType.None, bool IsNew = false);

/// <summary>What the player wants to open, and how.</summary>
/// <param name="UserItemBoxId">The one box, where it matters which.</param>
/// <param name="CostUT">What it takes to skip the waiting.</param>
/// <param name="SelectTrap">What the player takes the trap for.</param>
public sealed record ItemBoxOpenResult(
    ItemBoxMode BoxMode, ItemBoxData ItemBoxData, uint UserItemBoxId, int OpenValue, bool UseKey, bool UseUT,
    double CostUT, TrapData.TrapType SelectTrap = TrapData.TrapType.None);
