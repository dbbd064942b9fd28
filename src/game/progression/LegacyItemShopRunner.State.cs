using Loomwork;
using OSTREL.Shared;

namespace OSTREL.InGame;

public sealed partial class LegacyItemShopRunner
{
    /// <summary>There while the player looks at his relics.</summary>
    /// <param name="ApCost">Of the next discovery.</param>
    /// <param name="IsReady">The relics and their pictures are there.</param>
    public record struct State(LargeNumber ApCost, int OwnedLegacyItemCount, bool IsReady, bool IsUpdateLegacy) : IState;

    /// <summary>A relic of the player as the shop offers to raise it.</summary>
    public readonly record struct LegacyItemData(
        uint UserItemID, uint MasterItemID, string Name, string Effect, int Level, int LastLevel,
        LargeNumber LevelUpConsume, int LevelUpCount, int RareLevel, int BuyCount);

    public record struct LegacySlotState(
        EntityId ContentEntityId, LegacyItemData LegacyItemData, bool IsBlocking) : IState;
}
