namespace OSTREL.InGame;

public sealed partial class InGamePlayerRunner
{
    /// <summary>The guild master's levels.</summary>
    /// <param name="IsBuying">In this frame. There is no other purchase until the next one.</param>
    /// <param name="IsReporting">The server is just being told.</param>
    public record struct GuildMasterConsumeState(bool IsBuying, bool IsReporting) : IState
    {
        public void Reset() => this = default;
    }

    /// <summary>Skills whose new level has not been reported yet.</summary>
    public record struct ActiveSkillProgressLevelUpState(ImmutableArray<uint> CurrentLevelUpIds) : IState
    {
        public readonly bool IsBuying => CurrentLevelUpIds.Count > 0;
        public void Start(uint skillId) => CurrentLevelUpIds = CurrentLevelUpIds.Add(skillId);
        public void End(uint skillId) => CurrentLevelUpIds = CurrentLevelUpIds.Remove(skillId);
        public void Reset() => CurrentLevelUpIds = ImmutableArray<uint>.Empty;
    }

    /// <summary>An enemy has fallen: its gold is due.</summary>
    public readonly record struct RewardCalculationMessage(bool IsDeadBoss, bool IsEnemyLoop) : IMessage;

    public readonly record struct OnGuildMasterLevelUpMessage : IMessage;

    /// <summary>The guild master has paid for his levels, and has them.</summary>
    public readonly record struct GuildMasterCoinsConsumedMessage : IMessage;

    public readonly record struct GuildMasterLevelUpdatedMessage(bool IsSuccess) : IMessage;


    /// <summary>What adventurers say about an enemy's attack.</summary>
    public readonly record struct AttackStateMessage(string[] DisplayTexts) : IMessage;

    /// <param name="Icon">A later one with the same icon takes its place.</param>
    /// <param name="Duration">In seconds from CreateAt on.</param>
    public readonly record struct AddBuffEffectTextMsg(string Icon, int Duration, DateTime CreateAt) : IMessage;

    public readonly record struct LoadSpendingWalletSceneMessage : IMessage;

    /// <summary>The player or his mirror blade has hit.</summary>
    public readonly record struct AttackedMessage(
        LargeNumber AtkResult, bool IsCrit, bool IsMirrorBladeDamage) : IMessage;
}
