using Loomwork;

namespace OSTREL.InGame;

public sealed partial class AdventurerRecoveryRunner
{
    /// <summary>Cure everybody in the party.</summary>
    public readonly record struct ClickAllStatusMsg : IMessage;

    /// <summary>Refill the mining power of everybody in the party.</summary>
    public readonly record struct ClickAllMiningPowerMsg : IMessage;
}
