namespace OSTREL.InGame;

public sealed partial class InGameEnemyRunner
{
    /// <summary>How long a boss may still be fought, in seconds. -1 for other enemies.</summary>
    public record struct TimerState(float TimeLimit, float Timer, bool TimeOver) : IState;

    /// <summary>What the enemy has done to adventurers since the last report.</summary>
    public record struct UpdateDungeonStatusAdventurerState(List<UpdateDungeonRequest.Adventurer> Adventurers) : IState;

    /// <summary>The next enemy is due.</summary>
    public readonly record struct EnemyUpdateMessage : IMessage;

    /// <summary>An enemy comes of whom more is to be said than of others.</summary>
    public readonly record struct GuestComesMessage(MonsterData Guest, Meeting Meeting) : IMessage;

    public readonly record struct SpawnedMessage(bool IsBoss, bool IsMiniBoss) : IMessage
    {
        /// <summary>What was left of the last strike, and hits this one now.</summary>
        public LargeNumber Splash { get; init; }
    }

    /// <summary>The party is about to go, and looks at no boss's entrance any more.</summary>
    public readonly record struct HurryMessage : IMessage;

    public readonly record struct DeadMessage : IMessage;
    public readonly record struct DiedMessage(bool IsDeathCompulsory) : IMessage;
    public readonly record struct DeathCompulsoryMessage(bool IsPrestigeKill) : IMessage;
    public readonly record struct EnemyDamageMessage(bool IsCompulsoryKill, LargeNumber EnemyHp) : IMessage;

    public readonly record struct BlowAnnouncedMessage : IMessage;

    /// <summary>The blow that the enemy has announced is due.</summary>
    public readonly record struct EnemyAttackMessage : IMessage;

    /// <param name="EffectList">Who gets which status.</param>
    public readonly record struct EnemyAttackRequestMessage(
        List<(uint StatusId, List<uint> AdventurerIds)> EffectList) : IMessage;
}
