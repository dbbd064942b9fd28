using Loomwork;

namespace OSTREL.InGame;

public sealed partial class InGamePlayerRunner
{
    /// <summary>An enemy has fallen: its gold is due.</summary>
    public readonly record struct RewardCalculationMessage(bool IsDeadBoss, bool IsEnemyLoop) : IMessage;
}
