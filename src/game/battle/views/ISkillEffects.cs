namespace OSTREL.InGame;

/// <summary>What the running skills of the guild master look like in the fight.</summary>
public interface ISkillEffects
{
    void Show(ActiveSkillType skill, bool isRunning);

    sealed class Unseen : ISkillEffects
    {
        public void Show(ActiveSkillType skill, bool isRunning) { }
    }
}
