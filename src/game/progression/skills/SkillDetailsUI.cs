using Loomwork;
using OSTREL.Database.Master;

namespace OSTREL.InGame;

/// <summary>A skill with all that it does.</summary>
public sealed class SkillDetailsUI
{
    /// <param name="AdventurerSkillIndex">The place of the skill among his.</param>
    public readonly record struct NeedAdventurerSkillDetailsData(
        uint AdventurerSkillIndex, Maybe<AdventurerData> MaybeAdventurerData, int ProficiencyNum);
}
