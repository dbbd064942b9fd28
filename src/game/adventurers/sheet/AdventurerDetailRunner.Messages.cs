using Loomwork;

namespace OSTREL.InGame;

public sealed partial class AdventurerDetailRunner
{
    /// <summary>Shows everything about one adventurer.</summary>
    /// <param name="SlotOrder">The party slot from which he was opened; otherwise 0.</param>
    public readonly record struct OpenMsg(
        uint UserAdventurerId, int SlotOrder, AdventurerDetailUI.OpenType OpenType, bool ForceDisableEffectBadge)
        : IMessage;

    public readonly record struct CloseMsg : IMessage;

    /// <summary>The adventurer on the open sheet has changed.</summary>
    public readonly record struct UpdateDetailMsg : IMessage;
}
