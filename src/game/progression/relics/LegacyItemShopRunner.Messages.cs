using Loomwork;
using OSTREL.Api;
using OSTREL.Database;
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

    /// <summary>The player wants to see what could be discovered.</summary>
    public readonly record struct BuyArtifateProcess(LargeNumber Consume) : IMessage;

    /// <summary>He wants to know now.</summary>
    public readonly record struct DiscoverLegacyItemMessage(EntityId EntityId) : IMessage;

    public readonly record struct RequestDiscoverLegacyItemMessage(
        bool IsSuccessful, UserLegacyItemData? DiscoverItemData, LargeNumber ApCost) : IMessage;

    /// <summary>The button of this relic was pressed.</summary>
    public readonly record struct LegacyItemLevelUp(EntityId EntityId) : IMessage;

    public readonly record struct LegacyItemLevelUppedMessage(
        bool IsSuccessful, EntityId EntityId, LegacyItemLevelUpMultipleResponse? LegacyItemLevelUpMultipleResponse)
        : IMessage;
}
