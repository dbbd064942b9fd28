using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>What the skill board gives in this dungeon.</summary>
[Obsolete(HiddenState.Advice, DiagnosticId = HiddenState.Id)]
public static class SkillBoardEffect
{
    sealed class Cells : List<SkillBoardLevelsData>;

    static Cells Current => GameContext.Current.GetOrAdd<Cells>();

    static EffectValues Values
    {
        get => LogicCalculations.Now.BoardValues;
        set => LogicCalculations.Now = LogicCalculations.Now with { BoardValues = value };
    }

    public static bool HasValue(SkillEffectType key) => Values.Has(key);

    public static LargeNumber GetValue(SkillEffectType effectType, LargeNumber def) => Values.Get(effectType, def);

    /// <summary>Puts one cell at a level and sums its two effects up anew, over all cells.</summary>
    public static void UpdateSkill(uint id, int level)
    {
        var cells = Current;
        var cell = MasterData.SkillBoardLevels.GetLevelData(id, level);
        var place = cells.FindIndex(other => other.SkillBoardId == id);
        if (place < 0)
            cells.Add(cell);
        else
            cells[place] = cell;
        LogicCalculations.Now = LogicCalculations.Now.WithBoard(cells, cell);
    }

    public static void AllClearSkill()
    {
        Current.Clear();
        Values = EffectValues.None;
    }

    public static void SetDummyEffect(SkillEffectType effectType, LargeNumber value) =>
        Values = Values.With(effectType, value);
}
