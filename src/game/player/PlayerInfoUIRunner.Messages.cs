using Loomwork;
using OSTREL.Database.Master;

namespace OSTREL.InGame;

public sealed partial class PlayerInfoUIRunner
{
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
