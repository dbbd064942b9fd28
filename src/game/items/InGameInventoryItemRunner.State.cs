using Loomwork;
using OSTREL.Database;

namespace OSTREL.InGame;

public sealed partial class InGameInventoryItemRunner
{
    public record struct ItemsState(UserItemData[] Items) : IState;

    /// <summary>Boxes that the player has not seen yet.</summary>
    /// <param name="Ashe">One with an urn whose key he owns.</param>
    /// <param name="Candidate">One with candidates.</param>
    public record struct ItemBoxNotificationState(
        ItemBoxNotificationState.Type LuckyBoxNotificationType, bool Ashe, bool Candidate) : IState
    {
        public enum Type { None, Green }

        public readonly bool FooterUINotificationIcon => Ashe || Candidate;
    }

    /// <summary>The player's items have changed on the server.</summary>
    /// <param name="MaybeRefreshItemsStateAfterCommands">Run once the new ones are known.</param>
    public readonly record struct RefreshItemStateMessage(
        Maybe<Command[]> MaybeRefreshItemsStateAfterCommands = default) : IMessage;

    public readonly record struct OpenInventoryUIMessage(bool IsSellMode) : IMessage;
    public readonly record struct OpenItemBoxUIMessage : IMessage;
}
