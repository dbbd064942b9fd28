using OSTREL.InGame;

namespace OSTREL.Town;

public sealed partial class MintContentsRunner
{
    /// <summary>The hall and the places behind its doors.</summary>
    public enum ContentsType { Top, Shop, Candidate, Ashe, Farewell, Monument }

    /// <summary>Tells runners that play in both scenes that they are in town.</summary>
    /// <param name="Contents">Where the player is, or is going.</param>
    /// <param name="Place">What he has come for. Null for whoever just looks in.</param>
    public record struct MintContentsState(ContentsType Contents, TownPlace? Place) : IState;

    /// <summary>Where the player goes when the loop has ended. Without it he starts over.</summary>
    public record struct NextSceneState(string NextScene) : IState;

    /// <summary>The scene begins.</summary>
    public readonly record struct InitMessage : IMessage;

    readonly record struct RequestMainRunMessage : IMessage;
    readonly record struct RequestedMainRunMessage(bool IsSuccessful) : IMessage;

    public readonly record struct RequestUserDataMessage : IMessage;
    public readonly record struct RequestedUserDataMessage(
        bool IsSuccesful, UserTokenData? UserTokenData, UserItemData[] UserItems,
        InGameRunner.GetBCGPointReponseMessage Points) : IMessage;

    /// <param name="Other">Not where the party has come from, but to this one.</param>
    public readonly record struct ReturnToDungeonMessage(uint? Other = null) : IMessage;
    public readonly record struct SceneChangeMessage : IMessage;

    /// <summary>The player goes from one place to another. Doors and back buttons send it.</summary>
    public readonly record struct TransitionContentsMessage(
        ContentsType PrevContentsType, ContentsType NextContentsType, TownPlace? Place = null) : IMessage;

    /// <summary>The curtain is closed: the one place can become the other.</summary>
    public readonly record struct TransitionExitMessage(
        ContentsType PrevContentsType, ContentsType NextContentsType) : IMessage;

    /// <summary>Comes first in every frame.</summary>
    /// <param name="Dt">Seconds of game time.</param>
    public readonly record struct UpdateMessage(float Dt) : IMessage;

    /// <summary>The player wants to see all kinds of boxes that a place has.</summary>
    public readonly record struct OpenPopupItemBoxListMessage(
        IReadOnlyList<TownBox> ViewDataList, uint CurrentItemBoxId, ContentsType ContentsType) : IMessage;

    /// <summary>The player has chosen one of the kinds.</summary>
    public readonly record struct ItemBoxListChangeViewMessage(uint ItemBoxId) : IMessage;

    /// <param name="CurrentItemBoxId">The chosen kind.</param>
    public record struct PopupItemBoxListUIState(
        IReadOnlyList<TownBox> ViewDataList, uint CurrentItemBoxId) : IState;
}
