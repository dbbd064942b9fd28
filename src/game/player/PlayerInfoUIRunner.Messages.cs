using Loomwork;
using OSTREL.Database.Master;

namespace OSTREL.InGame;

public sealed partial class PlayerInfoUIRunner
{
    /// <summary>There while the player looks at his guild master.</summary>
    /// <param name="BuyCount">How many levels a press buys; MaxBuyCount stands for as many as possible.</param>
    /// <param name="IsPrestigeRefresh">Flips whenever the offer to return to town must be drawn anew.</param>
    public record struct State(
        int BuyCount, int MaxBuyCount, int AllocatedSkillPoint, int SkillPointMaxValue, bool IsUpdateSkillBoard,
        bool IsUpdateDungeonChangeSkillLevel, bool IsPrestigeRefresh) : IState;

    /// <summary>A skill of the guild master, while it rests and while it runs.</summary>
    public record struct ActiveSkillState : IState
    {
        public uint SkillId;
        public ActiveSkillType Type;

        /// <summary>Seconds until it can be used again.</summary>
        public float CooldownCounter;

        public float fireRate;
        public float fireRateCounter;
        public bool AutoActivateSkill;
        public float ActiveDuration;
        public bool IsActive;
        public bool CanFire;
        public bool IsComplete;
    }

    /// <summary>The popup with this entity proposes a return to town.</summary>
    public readonly record struct CheckReturnToTownClickMessage(EntityId EntityId) : IMessage;
}
