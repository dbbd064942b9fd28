using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Database;

/// <summary>What has to happen before a cell of the skill board can be had.</summary>
public static class SkillBoardRules
{
    /// <param name="levelOf">The level of the cell with this id.</param>
    public static bool IsOpen(this SkillBoardData cell, LargeNumber deepestFloor, Func<uint, int> levelOf) =>
        cell.ConditionFloor <= deepestFloor
        && (cell.ConditionPrevColumnLevel <= 0
            || levelOf(MasterData.SkillBoard.GetPrevSkillDataList(cell).FirstOrDefault()?.Id ?? 0)
                >= cell.ConditionPrevColumnLevel);
}
