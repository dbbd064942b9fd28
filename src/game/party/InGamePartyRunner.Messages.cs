namespace OSTREL.InGame;

public sealed partial class InGamePartyRunner
{
    /// <summary>What made the party's values change.</summary>
    public enum UpdateType { None, Slot, UpdateDungeon, UpdateSkillBoard }

    /// <param name="Order">The party's number, from 1.</param>
    public record struct PartyState(string Name, int Order) : IState;

    /// <param name="Order">The slot's number over all parties, from 1.</param>
    /// <param name="UserTableId">The slot's row, or 0 as long as it is not the player's.</param>
    public record struct SlotState(
        EntityId PartyEntityId, int Order, LargeNumber Level, uint UserDungeonAdventurerId,
        bool IsUnlock, bool IsEnbale, ulong UserTableId) : IState;

    public record struct SlotParameterState(
        LargeNumber DPS, LargeNumber PurchaseCost, LargeNumber DPSMultiplier) : IState
    {
        public readonly LargeNumber DpsAt(Rules rules, LargeNumber level, int order) =>
            rules.SlotDPS(PurchaseCost, level, order, DPSMultiplier);
    }

    /// <param name="IsUpdate">Counts the changes of the party's damage, so that views know when to look again.</param>
    public record struct LogicUpdateState(int IsUpdate) : IState;

    /// <param name="IsOnItsWay">A new slot has been asked for.</param>
    public record struct UnlockState(bool IsOnItsWay) : IState;

    /// <summary>The levels of these adventurers' slots have changed.</summary>
    public record struct UpdateDungeonLevelChangeState(List<uint> ChangeUserDungeonAdventurerIds) : IState;

    /// <summary>One adventurer goes to another slot, and who stood there comes back for him.</summary>
    public readonly record struct SwapUpdateSlotStruct(
        uint StateAdventurerId, uint UpdateDungeonAdventurerId, int BeforeSlotOrder, int SlotOrder);

    public readonly record struct LogicUpdatedMessage : IMessage;

    /// <summary>Whoever stands on this place has gained levels.</summary>
    public readonly record struct RaisedMessage(int SlotOrder) : IMessage;

    public readonly record struct UpdateSlotDPSMessage(UpdateType UpdateType) : IMessage;
    public readonly record struct UpdateAfterLegacyItemEffectMessage(uint LegacyMasterDataId) : IMessage;

    /// <summary>What adventurers can do has changed: works out all that follows from it.</summary>
    /// <param name="ShouldUnlockAPI">Afterwards other calls to the server go on, which have waited for this.</param>
    public readonly record struct CalculationAdventurerParameterMessage(
        UpdateType UpdateType, bool ShouldUnlockAPI = false) : IMessage;

    /// <summary>This relic has another level, or is new, or gone.</summary>
    public readonly record struct UpdateLegacyItemEffectMessage(bool IsSuccessful, uint LegacyMasterDataId) : IMessage;

    public readonly record struct PartyStatusEffectUpdateMessage(bool IsSuccessful) : IMessage;

    /// <summary>The player has pressed the gold button of a slot.</summary>
    /// <param name="Gold">For which the price on the button was worked out. None asks for a new price.</param>
    public readonly record struct SlotCoinConsumeMessage(int SlotOrder, LargeNumber? Gold = null) : IMessage;

    /// <summary>The player calls back all who went home with the last return, as far as the gold lasts.</summary>
    public readonly record struct CallEverybodyMessage : IMessage;

    /// <summary>The player shares some of his gold among all who fight.</summary>
    /// <param name="Read">The levels that the button has promised.</param>
    public readonly record struct RaiseEverybodyMessage(Together Read) : IMessage;

    /// <summary>The answer for a new slot, with the adventurer who comes for it.</summary>
    public readonly record struct RequestedUnlockSlotMessage(
        bool IsSuccessful, UserDungeonPartySlotData? UserDungeonPartySlotData, int SelectSlotOrder, LargeNumber Cost)
        : IMessage;

    /// <summary>The player puts an adventurer into a slot.</summary>
    /// <param name="SelecetedUserAdventurerId">Who stands there now.</param>
    /// <param name="SelecetUserAdventurerId">Who takes his place.</param>
    /// <param name="MaybeWindowEntityId">The window to close afterwards.</param>
    public readonly record struct SwapPartySlotMessage(
        uint SelecetedUserAdventurerId, int SelectedTotalSlotOrder, uint SelecetUserAdventurerId,
        Maybe<EntityId> MaybeWindowEntityId) : IMessage;

    public readonly record struct MultipleSwapPartySlotMessage(
        List<SwapUpdateSlotStruct> SwapUpdateSlotStructs) : IMessage;

    public readonly record struct EmitUpdateDungeonUpdateCheckMessage(
        List<SwapUpdateSlotStruct> SwapUpdateSlotStructs, List<uint> ChangeUserDungeonAdventurerIds) : IMessage;

    /// <summary>The server has placed these adventurers, or refused to.</summary>
    public readonly record struct RequestedUpdatePartyDataMessage(
        bool IsSuccessful, bool IsSwap, List<UpdatePartyRequest.UserDungeonPartySlot> UserDungeonPartySlots,
        Maybe<EntityId> MaybeWindowEntityId) : IMessage;
}
