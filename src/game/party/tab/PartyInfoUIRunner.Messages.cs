namespace OSTREL.InGame;

public sealed partial class PartyInfoUIRunner
{
    /// <summary>What the gold button of a slot buys.</summary>
    public enum CoinConsumType { None, SlotUnlock, SlotEnable, SlotLevelUp }

    public enum CoinConsumeProgressType { None, InProgress, Apply }

    /// <summary>There while the player looks at his parties.</summary>
    /// <param name="NextUnlockSlotOrder">The next slot that can be bought, or 0 when all are his.</param>
    /// <param name="UpdateUserAdventuerIds">Whose rows must be drawn anew, once IsUpdate is set.</param>
    public record struct State(
        bool IsReady, int NextUnlockPartyOrder, int NextUnlockSlotOrder, int UpdateCount,
        List<uint> UpdateUserAdventuerIds, bool IsUpdate, bool IsDungeonUpdateLevelChange, int LevelCap) : IState
    {
        public static State New() => new()
        {
            UpdateUserAdventuerIds = [], LevelCap = MasterData.GameIntSetting.GetDataByLabel("PARTY_SLOTS_MAX_LEVEL"),
        };
    }

    /// <summary>What a slot's gold button offers, and the purchase that is on its way.</summary>
    /// <param name="BeforeCoinConsumType">The purchase that is just being drawn.</param>
    /// <param name="CalculateBuyCount">The levels that are bought at once.</param>
    public record struct SlotCoinConsumeState(
        EntityId PartyEntityId, int Order, CoinConsumType CoinConsumType, CoinConsumType BeforeCoinConsumType,
        LargeNumber Cost, LargeNumber CalculateBuyCount, CoinConsumeProgressType ProgressType, LargeNumber AfterLevel)
        : IState
    {
        /// <summary>A new run: only the first slot has its lamp lit.</summary>
        public void Reset()
        {
            ProgressType = CoinConsumeProgressType.None;
            CoinConsumType = Order == 1 ? CoinConsumType.SlotLevelUp : CoinConsumType.SlotEnable;
            BeforeCoinConsumType = CoinConsumType.None;
            CalculateBuyCount = InGameContents.GetPartyBuyCount();
            AfterLevel = 0;
        }
    }

    /// <summary>The tab has opened and wants to know the slots.</summary>
    public readonly record struct RequestGetPartyDataMessage(int LevelCap) : IMessage;

    public readonly record struct RequestedGetPartyDataMessage(bool IsSuccessful, int LevelCap) : IMessage;

    /// <summary>The gold button of a slot was pressed.</summary>
    /// <param name="Blocking">Nothing can be bought there now.</param>
    public readonly record struct OnCoinConsumeMessage(
        bool Blocking, EntityId SlotCoinConsumedEntityId, LargeNumber AfterLevel, bool IsAutoDebug) : IMessage;

    /// <summary>The player wants everybody back whose lamp went out with the last return, as far as his gold lasts.</summary>
    public readonly record struct CallEverybodyMessage : IMessage;

    /// <summary>A purchase is in place, so the slot can be bought again.</summary>
    public readonly record struct ReflectedInUIMessage(CoinConsumType BeforeType, int SlotOrder) : IMessage;

    public readonly record struct OnBuyCountChangedMessage(int BeforeBuyCount, int AfterBuyCount) : IMessage;

    /// <summary>Gold or damage are other ones, and all prices with them.</summary>
    public readonly record struct RecalculateMessage : IMessage;

    /// <summary>An adventurer has changed.</summary>
    /// <param name="IsImmediatelyReflected">Work out now what that does to the party.</param>
    /// <param name="ShouldUnlockAPI">A server call has waited for this.</param>
    public readonly record struct UpdateAdventurerMessage(
        bool IsImmediatelyReflected, uint UserAdventurerId, bool ShouldUnlockAPI) : IMessage;

    /// <summary>Several have changed in a way that touches no damage.</summary>
    public readonly record struct UpdatePartyAdventurerMessage(Maybe<List<uint>> MaybeUserAdventurerIds) : IMessage;

    /// <summary>Everybody is shown as he is now.</summary>
    public readonly record struct CompleteUpdateAdventurerMessage : IMessage;

    public readonly record struct CompleteUpdateDungeonChangeSlotMessage : IMessage;

    /// <summary>The tab shows that it waits, or does so no longer.</summary>
    public readonly record struct FooterUILoadingActiveMessage(bool IsActive) : IMessage;

    /// <summary>The tab stands.</summary>
    /// <param name="AutoPartyButtonTrans">Where a finger may point at.</param>
    public readonly record struct ReadToGoMessage(Node AutoPartyButtonTrans) : IMessage;
}
