using Loomwork;
using OSTREL.Shared;

namespace OSTREL.InGame;

public sealed partial class InGamePlayerRunner
{
    /// <summary>What the guild master's next levels cost, and the purchase that is on its way.</summary>
    /// <param name="CalculateAfterLevel">The level that the offer leads to.</param>
    /// <param name="UpgradeLevelValue">The levels that it adds.</param>
    /// <param name="UpdateStateValue">Rises whenever the offer has been worked out anew.</param>
    public record struct GuildMasterConsumeState(
        LargeNumber Cost, uint CalculateAfterLevel, uint UpgradeLevelValue,
        PlayerInfoUI.ProgressLevelUp ProgressGuildMasterLevelUp, int UpdateStateValue) : IState
    {
        public void Reset() => this = default;
    }

    public record struct ActiveSkillProgressLevelUpState(
        PlayerInfoUI.ProgressLevelUp ProgressActiveSkillLevelUp, List<uint> CurrentLevelUpIds) : IState
    {
        public void Reset() => ProgressActiveSkillLevelUp = PlayerInfoUI.ProgressLevelUp.None;
    }

    /// <summary>An enemy has fallen: its gold is due.</summary>
    public readonly record struct RewardCalculationMessage(bool IsDeadBoss, bool IsEnemyLoop) : IMessage;

    public readonly record struct OnGuildMasterLevelUpMessage : IMessage;

    /// <summary>The guild master has paid for his levels, and has them.</summary>
    public readonly record struct GuildMasterCoinsConsumedMessage : IMessage;

    public readonly record struct GuildMasterLevelUpdatedMessage(bool IsSuccess) : IMessage;
    public readonly record struct UpdateCoinMessage(LargeNumber CurrentCoin) : IMessage;

    /// <summary>The player tab has shown how the purchase ended.</summary>
    public readonly record struct GuildMasterLevelUpdateEndMessage : IMessage;
    public readonly record struct ActiveSkillLevelUpdateEndMessage : IMessage;

    /// <summary>What adventurers say about an enemy's attack.</summary>
    public readonly record struct AttackStateMessage(string[] DisplayTexts) : IMessage;

    /// <param name="Key">A later text with the same key takes its place.</param>
    /// <param name="Duration">In seconds from CreateAt on.</param>
    public readonly record struct AddBuffEffectTextMsg(
        string Key, string Text, int Duration, DateTime CreateAt) : IMessage;

    public readonly record struct LoadSpendingWalletSceneMessage : IMessage;

    /// <summary>The player or his mirror blade has hit.</summary>
    public readonly record struct AttackedMessage(
        LargeNumber AtkResult, bool IsCrit, bool IsMirrorBladeDamage) : IMessage;
}
