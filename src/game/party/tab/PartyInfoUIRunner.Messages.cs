namespace OSTREL.InGame;

public sealed partial class PartyInfoUIRunner
{
    /// <summary>What the gold button of a slot buys.</summary>
    public enum CoinConsumType { None, SlotUnlock, SlotEnable, SlotLevelUp }

    /// <summary>There while the player looks at his parties.</summary>
    /// <param name="UpdateUserAdventuerIds">Whose rows must be drawn anew, once IsUpdate is set.</param>
    public record struct State(
        List<uint> UpdateUserAdventuerIds, bool IsUpdate, bool IsDungeonUpdateLevelChange) : IState
    {
        public static State New() => new() { UpdateUserAdventuerIds = [] };
    }

    public readonly record struct OnBuyCountChangedMessage(int BeforeBuyCount, int AfterBuyCount) : IMessage;

    /// <summary>An adventurer has changed.</summary>
    /// <param name="IsImmediatelyReflected">Work out now what that does to the party.</param>
    /// <param name="ShouldUnlockAPI">Afterwards other calls to the server go on, which have waited for this.</param>
    public readonly record struct UpdateAdventurerMessage(
        bool IsImmediatelyReflected, uint UserAdventurerId, bool ShouldUnlockAPI) : IMessage;

    /// <summary>Several have changed in a way that touches no damage.</summary>
    public readonly record struct UpdatePartyAdventurerMessage(Maybe<List<uint>> MaybeUserAdventurerIds) : IMessage;

    /// <summary>Everybody is shown as he is now.</summary>
    public readonly record struct CompleteUpdateAdventurerMessage : IMessage;

    public readonly record struct CompleteUpdateDungeonChangeSlotMessage : IMessage;

    /// <summary>The tab shows that it waits, or does so no longer.</summary>
    public readonly record struct FooterUILoadingActiveMessage(bool IsActive) : IMessage;
}
