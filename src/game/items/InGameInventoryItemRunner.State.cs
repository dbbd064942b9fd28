using Loomwork;
using OSTREL.Database;

namespace OSTREL.InGame;

public sealed partial class InGameInventoryItemRunner
{
    public record struct ItemsState(UserItemData[] Items) : IState;

    /// <summary>The player's items have changed on the server.</summary>
    /// <param name="MaybeRefreshItemsStateAfterCommands">Run once the new ones are known.</param>
    public readonly record struct RefreshItemStateMessage(
        Maybe<Command[]> MaybeRefreshItemsStateAfterCommands = default) : IMessage;
}
