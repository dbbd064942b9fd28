using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Common;

// How the skill board comes in.
public sealed partial record Rules
{
    /// <summary>Only these cells count afterwards. Those of level 0 still have to be furnished.</summary>
    public Rules WithBoard(IEnumerable<UserDungeonSkillBoardData> cells) => this with
    {
        BoardValues = EffectValues.None.With(
            from cell in cells
            where cell.Level > 0
            orderby cell.Id // another order could move the last digit, and client and server would disagree
            from it in EffectsOf(Tables.SkillBoardLevels.GetLevelData(cell.SkillboardId, cell.Level))
            group it.Value by it.Effect into same
            select KeyValuePair.Create(same.Key, (LargeNumber?)same.Aggregate((sum, value) =>
                SkillEffect.GetSkillValue(same.Key, sum, value, isSkillBorard: true)))),
    };

    static IEnumerable<(SkillEffectType Effect, LargeNumber Value)> EffectsOf(SkillBoardLevelsData cell)
    {
        if (cell.Effect1 != nameof(SkillEffectType.nothing))
            yield return (SkillEffect.ConvertTypeFormString(cell.Effect1), LargeNumberExtra.Parse(cell.EffectParam1));
        if (cell.Effect2 != nameof(SkillEffectType.nothing))
            yield return (SkillEffect.ConvertTypeFormString(cell.Effect2), LargeNumberExtra.Parse(cell.EffectParam2));
    }
}
