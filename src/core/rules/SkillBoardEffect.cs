using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>What the skill board gives in this dungeon.</summary>
public static class SkillBoardEffect
{
    sealed class Table
    {
        public readonly EffectValues Totals = new();
        public readonly Dictionary<uint, SkillBoardLevelsData> Cells = [];
    }

    static Table Current => GameContext.Current.GetOrAdd<Table>();

    public static bool HasValue(SkillEffectType key) => Current.Totals.Has(key);

    public static LargeNumber GetValue(SkillEffectType effectType, LargeNumber def) =>
        Current.Totals.Get(effectType, def);

    /// <summary>Puts one cell at a level and sums its two effects up anew, over all cells.</summary>
    public static void UpdateSkill(uint id, int level)
    {
        var table = Current;
        var cell = MasterData.SkillBoardLevels.GetLevelData(id, level);
        table.Cells.Remove(id);
        foreach (var (effect, value) in EffectsOf(cell).ToArray())
        {
            if (effect == SkillEffectType.nothing)
                continue;

            table.Totals[effect] = table.Cells.Values.SelectMany(EffectsOf)
                .Where(other => other.Effect == effect)
                .Aggregate(value, (sum, other) =>
                    SkillEffect.GetSkillValue(effect, sum, other.Value, isSkillBorard: true));
        }
        table.Cells[id] = cell;
    }

    public static void AllClearSkill()
    {
        Current.Totals.Clear();
        Current.Cells.Clear();
    }

    public static void SetDummyEffect(SkillEffectType effectType, LargeNumber value) =>
        Current.Totals[effectType] = value;

    static IEnumerable<(SkillEffectType Effect, LargeNumber Value)> EffectsOf(SkillBoardLevelsData cell) =>
    [
        (SkillEffect.ConvertTypeFormString(cell.Effect1), LargeNumberExtra.Parse(cell.EffectParam1)),
        (SkillEffect.ConvertTypeFormString(cell.Effect2), LargeNumberExtra.Parse(cell.EffectParam2)),
    ];
}
