using Loomwork;
using OSTREL.Api;
using OSTREL.Database;

namespace OSTREL.InGame;

public sealed partial class AdventurerListRunner
{
    /// <summary>Opens the list of all adventurers.</summary>
    /// <param name="TotalSlotOrder">The party slot that somebody is chosen for; otherwise 0.</param>
    /// <param name="SelecedUserAdventuerId">Who stands there now; otherwise 0.</param>
    public readonly record struct OpenMsg(
        AdventurerListGroupUI.OpenType OpenType, int TotalSlotOrder, uint SelecedUserAdventuerId) : IMessage;

    /// <summary>Names or values in an open list may have changed.</summary>
    public readonly record struct RefreshMsg : IMessage;

    /// <summary>This adventurer has changed, and an open list shows him as he is now.</summary>
    public readonly record struct UpdateAdventurerDataMessage(UserAdventurerData UserAdventurerData) : IMessage;

    /// <summary>Forgets a page and all after it, and reads them anew.</summary>
    /// <param name="Value">The page, or somebody on it.</param>
    /// <param name="MaybeAdventurerAPIResult">The page itself, when it is there already.</param>
    public readonly record struct ReloadPageMessage(
        ReloadPageMessage.UseType Type, int Value, Maybe<ApiResult> MaybeAdventurerAPIResult) : IMessage
    {
        public enum UseType { Page, UserAdventurerID }
    }
}
