namespace OSTREL.InGame;

public sealed partial class InGamePlayerRunner
{
    /// <summary>An enemy has fallen: its gold is due.</summary>
    public readonly record struct RewardCalculationMessage(bool IsDeadBoss, bool IsEnemyLoop) : IMessage;

    public readonly record struct OnGuildMasterLevelUpMessage : IMessage;

    /// <summary>All the levels to the next one that makes him much stronger.</summary>
    /// <param name="Level">What the button has promised.</param>
    public readonly record struct OnGuildMasterJumpMessage(uint Level) : IMessage;

    /// <summary>What adventurers say about an enemy's attack.</summary>
    /// <param name="IsBrief">They get up by themselves before anybody could help.</param>
    public readonly record struct AttackStateMessage(
        string[] DisplayTexts, bool HasStruck = false, bool IsBrief = false) : IMessage;

    /// <param name="Icon">A later one with the same icon takes its place.</param>
    /// <param name="Duration">In seconds from CreateAt on.</param>
    public readonly record struct AddBuffEffectTextMsg(string Icon, int Duration, DateTime CreateAt) : IMessage;

    public readonly record struct LoadSpendingWalletSceneMessage : IMessage;

    /// <summary>The player or his mirror blade has hit.</summary>
    public readonly record struct AttackedMessage(
        LargeNumber AtkResult, bool IsCrit, bool IsMirrorBladeDamage) : IMessage;
}
