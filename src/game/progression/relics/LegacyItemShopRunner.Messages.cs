namespace OSTREL.InGame;

public sealed partial class LegacyItemShopRunner
{
    /// <summary>There while the player looks at his relics.</summary>
    /// <param name="IsBlocking">A purchase is on its way, and nothing else can be bought.</param>
    public record struct State(bool IsBlocking) : IState
    {
        public Series Series { get; set; }
    }

    /// <summary>Quick presses on the button of one relic.</summary>
    /// <param name="Count">How many levels the button has offered then. No press buys more.</param>
    /// <param name="Waiting">Those that have come before the last one was answered.</param>
    /// <param name="Until">Then the finger has rested, and the next press begins anew.</param>
    /// <param name="IsDearer">The price has jumped under the finger, and the player cannot have read it.</param>
    /// <param name="IsWarned">He has seen a press refused for it. Whoever presses on means it.</param>
    public readonly record struct Series(
        uint Item, int Count = 0, int Waiting = 0, TimeSpan Until = default, bool IsDearer = false,
        bool IsWarned = false);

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
