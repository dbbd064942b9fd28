using Loomwork;
using OSTREL.Api;
using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.InGame;

namespace OSTREL.Town;

public sealed partial class MintContentsRunner
{
    /// <summary>The hall and the places behind its doors.</summary>
    public enum ContentsType { Top, Shop, Candidate, Ashe, Farewell, Monument }

    /// <summary>Tells runners that play in both scenes that they are in town.</summary>
    /// <param name="DefaultCandidateId">The kind of box that a place showed last, and shows first when it is opened
    /// again; 0 for the first there is.</param>
    public record struct MintContentsState(
        uint DefaultCandidateId, uint DefaultAsheId, uint DefaultMonumentId) : IState;

    /// <summary>Where the player goes when the loop has ended. Without it he starts over.</summary>
    public record struct NextSceneState(string NextScene) : IState;

    /// <summary>The list of adventurers is open to choose who writes a letter of introduction.</summary>
    public record struct MintContentsAdventurerListState(bool IsDefaultMint) : IState;

    /// <summary>The scene begins.</summary>
    public readonly record struct InitMessage : IMessage;

    public readonly record struct RequestUserDataMessage : IMessage;
    public readonly record struct RequestedUserDataMessage(
        bool IsSuccesful, UserTokenData? UserTokenData, UserItemData[] UserItems,
        InGameRunner.GetBCGPointReponseMessage Points) : IMessage;

    public readonly record struct ReturnToDungeonMessage : IMessage;
    public readonly record struct SceneChangeMessage : IMessage;

    /// <summary>The player goes from one place to another. Doors and back buttons send it.</summary>
    public readonly record struct TransitionContentsMessage(
        ContentsType PrevContentsType, ContentsType NextContentsType) : IMessage;

    /// <summary>The curtain is closed: the one place can become the other.</summary>
    public readonly record struct TransitionExitMessage(
        ContentsType PrevContentsType, ContentsType NextContentsType) : IMessage;

    /// <summary>Comes first in every frame.</summary>
    /// <param name="Dt">Seconds of game time.</param>
    public readonly record struct UpdateMessage(float Dt) : IMessage;

    /// <summary>What waits behind the doors may have changed.</summary>
    public readonly record struct SetupNotificationMintBadgesMessage : IMessage;
    public readonly record struct SetupNotificationShopBadgesMessage : IMessage;

    /// <summary>Explains a kind of box.</summary>
    /// <param name="IsActiveOpenButton">It can be opened right there.</param>
    public readonly record struct OpenItemBoxDetailMessage(
        ItemBoxData ItemBoxData, int ItemBoxNum, ContentsType ContentsType, bool IsActiveOpenButton) : IMessage;
}
