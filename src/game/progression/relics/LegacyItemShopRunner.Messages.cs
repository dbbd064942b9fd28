namespace OSTREL.InGame;

public sealed partial class LegacyItemShopRunner
{
    /// <summary>There while the player looks at his relics.</summary>
    /// <param name="IsBlocking">A purchase is on its way, and nothing else can be bought.</param>
    public record struct State(bool IsBlocking) : IState
    {
        /// <summary>
        /// This relic has just become much dearer under the player's finger. Until then he cannot have read it.
        /// </summary>
        public (uint Item, TimeSpan Until) Dearer { get; set; }

        /// <summary>
        /// This relic is being raised, and whether the player has pressed its button again meanwhile.
        /// </summary>
        public (uint Item, bool Again) Raised { get; set; }
    }

    /// <summary>The popup that shows what may be found.</summary>
    /// <param name="IsWaiting">The search has begun.</param>
    public record struct DiscoverLegacyInfoState(bool IsWaiting) : IState;

    /// <summary>The popup that tells all about one relic.</summary>
    public record struct LegacyItemInfoDisplayState(uint MasterItemID) : IState;

    /// <summary>The player wants to see what could be discovered.</summary>
    public readonly record struct BuyArtifateProcess : IMessage;

    /// <summary>The player wants to look for one of them now.</summary>
    public readonly record struct DiscoverLegacyItemMessage : IMessage;

    /// <param name="ApCost">What the search has cost.</param>
    public readonly record struct RequestDiscoverLegacyItemMessage(
        bool IsSuccessful, UserLegacyItemData? DiscoverItemData, LargeNumber ApCost) : IMessage;

    /// <summary>The button of this relic was pressed.</summary>
    public readonly record struct LegacyItemLevelUp(uint UserItemID) : IMessage;

    public readonly record struct LegacyItemLevelUppedMessage(
        bool IsSuccessful, LegacyItemLevelUpMultipleResponse? LegacyItemLevelUpMultipleResponse) : IMessage;

    public readonly record struct OpenLegacyItemInfoWindowMessage(uint MasterItemID) : IMessage;

    /// <summary>The player thinks of letting this relic go.</summary>
    public readonly record struct CheckDisassemblyPopupMessage(uint MasterItemID) : IMessage;

    public readonly record struct RequestDisassemblyMessage(uint MasterItemID) : IMessage;

    public readonly record struct LegacyItemDisassemblyMessage(
        bool IsSuccessful, uint MasterItemID, LargeNumber GivenAp, LargeNumber UTCost) : IMessage;
}
