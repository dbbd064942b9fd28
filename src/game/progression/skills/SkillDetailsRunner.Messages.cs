using OSTREL.InGame;

namespace OSTREL.Shared;

public sealed partial class SkillDetailsRunner
{
    /// <summary>Explains a skill in a popup of its own.</summary>
    /// <param name="IsActiveSkill">Of the guild master; otherwise of adventurers.</param>
    /// <param name="NeedAdventurerSkillDetailsData">Whose skill it is, if it is anybody's.</param>
    /// <param name="SkillIndex">Its place, for a skill that the adventurer does not have yet.</param>
    /// <param name="SkillBaseEffectParam">Its strength in that case.</param>
    public readonly record struct OpenSkillDetailsUIMessage(
        bool IsActiveSkill, uint Id,
        SkillDetailsUI.NeedAdventurerSkillDetailsData NeedAdventurerSkillDetailsData = default,
        uint SkillIndex = 0, double SkillBaseEffectParam = 0) : IMessage;
}
