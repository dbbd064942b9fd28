namespace OSTREL.InGame;

public sealed partial class PlayerInfoUIRunner
{
    /// <summary>A skill of the guild master, while it rests and while it runs. Times are in seconds.</summary>
    public record struct ActiveSkillState : IState
    {
        /// <summary>Seconds that a skill rests after each use, and when the run begins.</summary>
        public const float Rest = 1;

        public uint SkillId;
        public ActiveSkillType Type;

        /// <summary>Until it can be used again.</summary>
        public float CooldownCounter;

        /// <summary>The skill has been paid for and starts with the next message.</summary>
        public bool IsStarting;

        public bool IsActive;
        public float ActiveDuration;
        public float FullDuration;

        public readonly bool IsReady => CooldownCounter <= 0 && !IsActive && !IsStarting;

        public void SetActiveDuration(float seconds) =>
            (IsStarting, IsActive, ActiveDuration, FullDuration) = (false, true, seconds, seconds);

        /// <summary>Returns whether it has just run out.</summary>
        public bool AddTimeCounter(float seconds)
        {
            CooldownCounter = Math.Max(CooldownCounter - seconds, 0);
            ActiveDuration = Math.Max(ActiveDuration - seconds, 0);
            return IsActive && ActiveDuration == 0;
        }

        /// <summary>The skill has run out, and rests.</summary>
        public void Complete() => (IsActive, CooldownCounter) = (false, Rest);

        /// <summary>Somebody has ended the skill early: it can be used again at once.</summary>
        public void CloseSkill() => (IsActive, ActiveDuration) = (false, 0);
    }
}
