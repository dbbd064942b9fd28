namespace OSTREL.InGame;

public sealed partial class InGameTapRunner
{
    /// <summary>The player has struck at the enemy.</summary>
    public readonly record struct TapMessage : IMessage;

    /// <param name="Atk">The whole damage.</param>
    public readonly record struct AttackMessage(LargeNumber Atk, bool IsCrit, bool IsMirrorBladeDamage) : IMessage;
}
