using Loomwork;

namespace OSTREL.InGame;

public sealed partial class InGameBattleRenderRunner
{
    /// <summary>All fighters of the chosen party stand in the room.</summary>
    public readonly record struct ChangePartySpawnedMessage : IMessage;
}
