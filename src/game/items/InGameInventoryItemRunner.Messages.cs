using OSTREL.Films;

namespace OSTREL.InGame;

public sealed partial class InGameInventoryItemRunner
{
    /// <summary>The player's items have changed on the server.</summary>
    /// <param name="MaybeRefreshItemsStateAfterCommands">Run once the new ones are known.</param>
    public readonly record struct RefreshItemStateMessage(
        Maybe<Command[]> MaybeRefreshItemsStateAfterCommands = default) : IMessage;

    /// <param name="Items">Null when the server did not answer; those of before still count.</param>
    readonly record struct RequestedItemStateMessage(UserItemData[]? Items, Command AfterCommand) : IMessage;

    /// <summary>The player's boxes have changed on the server.</summary>
    public readonly record struct RequestGetItemBoxMessage : IMessage;
    readonly record struct RequestedGetItemBoxMessage : IMessage;

    /// <summary>Which boxes are new has to be found out again.</summary>
    public readonly record struct RefreshItemBoxNotificationMessage : IMessage;

    /// <param name="IsSellMode">To choose what shall go to the market.</param>
    public readonly record struct OpenInventoryUIMessage(bool IsSellMode) : IMessage;
    public readonly record struct OpenItemBoxUIMessage : IMessage;
    readonly record struct OnClickToggleMessage(int Index) : IMessage;

    /// <summary>The player wants to know more about something that he has.</summary>
    public readonly record struct OnClickSlotItemMessage(UserItemData ItemData) : IMessage;

    /// <summary>The player wants to know more about a box.</summary>
    /// <param name="HideOpenButton">He cannot open it here.</param>
    /// <param name="Title">The label of the window's title, if it is not that of the kind.</param>
    public readonly record struct OnItemBoxDetailsOpenMessage(
        ItemBoxContent ItemBoxContent, bool HideOpenButton = false, string Title = "") : IMessage;

    /// <summary>The player wants to open so many, and need not choose how.</summary>
    public readonly record struct OpenAtOnceMessage(ItemBoxContent ItemBoxContent, int Count) : IMessage;

    /// <summary>The player wants to know more about a reward.</summary>
    public readonly record struct OpenItemsDetailPreviewUIEmitMessage(
        GivenResourceData.RewardType RewardType, uint Id, bool IsTokenEvent = false) : IMessage;

    /// <summary>The player has chosen something that shall go to the market.</summary>
    public readonly record struct OpenInventorySellMessage(UserItemData UserItemData) : IMessage;
    public readonly record struct OpenItemBoxSellMessage(ItemBoxContent ItemBoxContent) : IMessage;

    /// <summary>The player wants to use a thing that he is looking at.</summary>
    readonly record struct UseMessage(ItemData Kind) : IMessage;
    readonly record struct OpenLotteryDetailsUIMessage(uint ItemBoxId) : IMessage;
    readonly record struct OnOpenValueMessage(int OpenValue) : IMessage;

    /// <summary>The player has pressed a button that opens boxes.</summary>
    /// <param name="OpenCheck">He has to say yes first.</param>
    readonly record struct OnItemBoxOpenMessage(ItemBoxOpenResult OpenResult, bool OpenCheck) : IMessage;

    /// <summary>The player is asked elsewhere whether he opens such a box, and its film is painted meanwhile.</summary>
    public readonly record struct ForeseeOpeningMessage(ItemBoxData Kind) : IMessage;

    /// <summary>The player means it.</summary>
    public readonly record struct OnItemBoxOpenCheckMessage(ItemBoxOpenResult OpenResult) : IMessage;

    readonly record struct OnTrapItemBoxDetailsOpenMessage(ItemBoxContent ItemBoxContent) : IMessage;
    readonly record struct OnSelectTrapMessage(TrapData.TrapType SelectTrap) : IMessage;
    readonly record struct OnCheckTrapMessage : IMessage;
    readonly record struct RequestedItemBoxCheckTrapMessage(UserItemBox? UserItemBox) : IMessage;

    readonly record struct RequestedItemBoxStartOpenMultipleMessage(bool IsSuccessful, ItemBoxOpenResult OpenResult)
        : IMessage;

    /// <param name="Response">Null when the server has refused; the player has been told.</param>
    /// <param name="Items">Those after the opening, or null when they could not be read.</param>
    readonly record struct RequestedItemBoxOpenMessage(
        ItemBoxOpenResult OpenResult, ItemBoxOpenResponse? Response, UserItemData[]? Items) : IMessage;

    /// <summary>The player has seen what was in the boxes, or in a present.</summary>
    /// <param name="Afterwards">Follows once the player has said where everybody shall go.</param>
    public readonly record struct ItemBoxResultCloseMessage(
        Guests.Welcomed Newcomers, Command? Afterwards = null) : IMessage;
}
