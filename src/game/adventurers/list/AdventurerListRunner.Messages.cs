namespace OSTREL.InGame;

public sealed partial class AdventurerListRunner
{
    /// <summary>An open list. There is one at a time.</summary>
    public record struct State : IState
    {
        public AdventurerListStruct AdventurerListStruct;

        /// <summary>The number of the last question to the server. Answers to earlier ones count no longer.</summary>
        public int Question;

        /// <summary>The last question has no answer yet.</summary>
        public bool IsRequest;

        /// <summary>The page that could not be read and waits for the player's word, or 0.</summary>
        public int FailedPage;

        public uint ChosenUserAdventurerId;

        /// <summary>The server is placing the chosen one.</summary>
        public bool IsSwapping;

        /// <summary>Rises whenever the list must be drawn anew.</summary>
        public int Refreshes;

        /// <summary>Rises whenever it must be drawn anew from the top.</summary>
        public int Resets;
    }

    /// <summary>The list lies in a window of its own.</summary>
    record struct WindowState : IState;

    /// <summary>Opens the list of all adventurers.</summary>
    /// <param name="TotalSlotOrder">The party slot that somebody is chosen for; otherwise 0.</param>
    /// <param name="SelecedUserAdventuerId">Who stands there now; otherwise 0.</param>
    public readonly record struct OpenMsg(
        AdventurerListGroupUI.OpenType OpenType, int TotalSlotOrder, uint SelecedUserAdventuerId) : IMessage;

    /// <summary>Names or values in an open list may have changed.</summary>
    public readonly record struct RefreshMsg : IMessage;

    /// <summary>Reads a page and all after it anew.</summary>
    /// <param name="Value">
    /// The page, and the list begins at its top again. Or somebody who leaves it, and the player stays where he is.
    /// </param>
    public readonly record struct ReloadPageMessage(ReloadPageMessage.UseType Type, int Value) : IMessage
    {
        public enum UseType { Page, UserAdventurerID }
    }

    /// <summary>The player has scrolled to a page that nobody has read yet.</summary>
    public readonly record struct NextPageRequestGetUserAdventurersDataMsg(int Page) : IMessage;

    /// <param name="UserAdventurerDatas">Nothing when the server has refused; the player has been told.</param>
    readonly record struct RequestedGetUserAdventurersDataMsg(
        EntityId List, int Question, int Page, Maybe<UserAdventurerData[]> UserAdventurerDatas,
        int UserAdventurerTotalPage) : IMessage;

    /// <summary>Who stands where has been read for the list.</summary>
    /// <param name="Busy">Null when a party could not be read.</param>
    readonly record struct RequestedGetAllUserDungeonPartySlotMsg(EntityId List, HashSet<uint>? Busy) : IMessage;

    /// <summary>The player has picked somebody from the list.</summary>
    readonly record struct SelectedMessage(uint UserAdventurerId) : IMessage;
}
