using Loomwork;
using OSTREL.Shared;

namespace OSTREL.InGame;

public sealed partial class InGamePartyRunner
{
    /// <param name="Order">The party's number, from 1.</param>
    public record struct PartyState(string Name, int Order) : IState;

    /// <param name="Order">The slot's number over all parties, from 1.</param>
    public record struct SlotState(
        EntityId PartyEntityId, int Order, LargeNumber BeforeLevel, LargeNumber Level, uint UserDungeonAdventurerId,
        bool IsUnlock, bool IsEnbale, ulong UserTableId) : IState;

    public record struct SlotParameterState(
        LargeNumber DPS, LargeNumber PurchaseCost, LargeNumber DPSMultiplier) : IState;

    public readonly record struct LogicUpdatedMessage : IMessage;
    public readonly record struct UpdateAdventurerSkillEffectMessage : IMessage;
    public readonly record struct UpdateAfterLegacyItemEffectMessage(uint LegacyMasterDataId) : IMessage;

    public readonly record struct MultipleUpdateAfterLegacyItemEffectMessage(
        List<(uint LegacyMasterDataId, EntityId LegacySlotEntityId)> LegacyMasterDataIds) : IMessage;
}
