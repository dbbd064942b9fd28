using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Common;

// How the skill board comes in.
public sealed partial record Rules
{
    /// <param name="cells">All that the player has, in the order in which he has got them.</param>
    /// <param name="changed">Only its effects are worked out; those of all cells when it is not given.</param>
    public Rules WithBoard(IReadOnlyCollection<SkillBoardLevelsData> cells, SkillBoardLevelsData? changed = null) =>
        this with
        {
            BoardValues = BoardValues.With(cells.SelectMany(EffectsOf)
                .GroupBy(it => it.Effect, it => it.Value)
                .Where(same => changed is null || EffectsOf(changed).Any(it => it.Effect == same.Key))
                .Select(same => KeyValuePair.Create(same.Key, (LargeNumber?)Total(same.Key, [.. same])))),
        };

    // The last one comes first: another order could move the last digit, and client and server would disagree.
    static LargeNumber Total(SkillEffectType effect, LargeNumber[] values) => values[..^1].Aggregate(
        values[^1], (sum, value) => SkillEffect.GetSkillValue(effect, sum, value, isSkillBorard: true));

    static IEnumerable<(SkillEffectType Effect, LargeNumber Value)> EffectsOf(SkillBoardLevelsData cell)
    {
        if (cell.Effect1 != nameof(SkillEffectType.nothing))
            yield return (SkillEffect.ConvertTypeFormString(cell.Effect1), LargeNumberExtra.Parse(cell.EffectParam1));
        if (cell.Effect2 != nameof(SkillEffectType.nothing))
            yield return (SkillEffect.ConvertTypeFormString(cell.Effect2), LargeNumberExtra.Parse(cell.EffectParam2));
    }
}
