using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Common;

public static class AdventurerUtility
{
    /// <summary>Whether a dungeon makes this adventurer stronger.</summary>
    public static bool HasDungeonEffect(uint dungeonId, AdventurerData adventurerData) =>
        MasterData.Dungeon.TryGetData(dungeonId, out var dungeon)
        && MasterData.AdventurerDungeonEffectData
            .GetByDungeon(dungeon.DungeonDetailData.AdventurerDungeonEffectGroupId)
            .Any(effect => effect.Condition.IsMatch(adventurerData));

    /// <summary>How many of the adventurer's skills work differently in a dungeon.</summary>
    public static int OverridePassiveEffectNum(uint dungeonId, AdventurerData adventurerData) =>
        adventurerData.UserPassiveSkills.Count(skill =>
            adventurerData.GetPassiveEffectDataFromSkillIdx(dungeonId, skill.SkillIndex).IsOverridden);

    public static AdventurerSkillsData[] GetSkillsData(AdventurerData adventurerData) =>
        [.. adventurerData.UserPassiveSkills
            .OrderBy(skill => skill.SkillIndex)
            .Select(skill => MasterData.AdventurerSkills.GetData(skill.SkillId))];

    /// <summary>The adventurer's skills, the last one first, and whether the slot's level still locks them.</summary>
    public static List<(uint SkillId, bool IsLocked)> GetAdventurerAllSkillDatas(
        AdventurerData adventurerData, LargeNumber slotLevel)
    {
        var skills = new List<(uint, bool)>();
        foreach (var step in MasterData.PartySlotSkillLevels.GetAll().Reverse())
        {
            if (adventurerData.GetMaybePassiveSkill(step.AdventurerPassiveSkillIndex).TryGet(out var passive))
                skills.Add((passive.SkillId, slotLevel < step.ConditionLevel));
        }
        return skills;
    }

    /// <summary>Whether the next smaller training would already bring the adventurer to the last step.</summary>
    public static bool IsPreviousTrainingMaxedOut(UserAdventurerData userAdventurer, int trainingCount) =>
        MasterData.AdventurerProficiencyTraining.FindPreviousTraining(trainingCount) is { } training
        && MasterData.AdventurerProficiency.FindByRarityAndExperience(
            userAdventurer.Adventurer!.Rarity, userAdventurer.ProficiencyExperience + training.ExperienceGained)
            .IsMaxProficiencyNum();
}
