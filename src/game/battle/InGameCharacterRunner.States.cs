namespace OSTREL.InGame;

public sealed partial class InGameCharacterRunner
{
    /// <summary>An adventurer who fights, on screen or not.</summary>
    /// <param name="Id">Of the adventurer's row in this dungeon.</param>
    public record struct CharacterState(
        uint Id, uint AdventurerId, int ProficiencyNum, string Name, int RaceIndex, int JobIndex,
        AdventurerType.Aligment Alignment, EntityId SlotEntityId) : IState
    {
        public readonly AdventurerDamageMultiplierParameter ToDamageMultiplierParameter() =>
            new(Alignment, (AdventurerType.Job)JobIndex, (AdventurerType.Race)RaceIndex);
    }

    /// <summary>How hard and how often he strikes. Times are in seconds.</summary>
    public record struct AttackState(
        LargeNumber DpsBase, float BaseInterval, float Interval, float TimeCounter) : IState
    {
        /// <summary>The sword is raised this long before it hits.</summary>
        public readonly bool IsAutoAttackAnim => Interval - InGameContents.ADVENTURER_ATTACK_ANIM_TIME <= TimeCounter;

        public readonly bool IsAutoAttack => Interval <= TimeCounter;

        /// <summary>Some dungeons make some adventurers stronger.</summary>
        public readonly LargeNumber DpsIn(Rules rules) => DpsBase * (1 + rules.DungeonDps);

        public void AddTimeCounter(float time) => TimeCounter += time;
        public void ResetTimeCounter() => TimeCounter = 0;
    }
}
