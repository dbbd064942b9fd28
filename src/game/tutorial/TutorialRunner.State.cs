using Loomwork;

namespace OSTREL.InGame;

public sealed partial class TutorialRunner
{
    /// <summary>How far the player has been taught, and which features that has opened.</summary>
    public record struct TutorialProgressState(
        uint CompletedId, uint LastId, bool IsCompleted, int CurrentUnlockTypeIndex, bool IsUnlockLegacyShop,
        bool IsUnlockTeleport) : IState;
}
