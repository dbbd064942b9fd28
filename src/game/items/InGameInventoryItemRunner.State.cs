using Loomwork;
using OSTREL.Database;

namespace OSTREL.InGame;

public sealed partial class InGameInventoryItemRunner
{
    public record struct ItemsState(UserItemData[] Items) : IState;
}
