using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>What the passive skills of the party's adventurers give, by slot and in all.</summary>
[Obsolete(HiddenState.Advice, DiagnosticId = HiddenState.Id)]
public static class AdventurerSkillEffects
{
    sealed class Table : Dictionary<int, List<SkillEffectData>>;

    static Table Current => GameContext.Current.GetOrAdd<Table>();

    static EffectValues Totals
    {
        get => LogicCalculations.Now.SkillValues;
        set => LogicCalculations.Now = LogicCalculations.Now with { SkillValues = value };
    }

    public static bool HasValue(SkillEffectType key) => Totals.Has(key);

    public static LargeNumber GetTotalValue(SkillEffectType effectType, LargeNumber def) => Totals.Get(effectType, def);

    /// <summary>
    /// Takes over what the slot's adventurer can do at this level. With a status effect, or without any active skill,
    /// the slot gives nothing: whoever stood there before must not go on counting.
    /// </summary>
    public static void UpdateSlotSkillEffect(
        int partySlotOrder, LargeNumber slotLevel, AdventurerData adventurerData,
        AdventurerProficiencyData adventurerProficiencyData, uint dungeonId, bool isStatusEffectOn)
    {
        var skills = Rules.CalculateEffectsTotal(LogicCalculations.Now.GetSlotSkillEffectDatas(
            adventurerData, adventurerProficiencyData, slotLevel, dungeonId));
        if (isStatusEffectOn || skills.Count == 0)
            Current.Remove(partySlotOrder);
        else
            Current[partySlotOrder] = skills;
    }

    public static void Forget(int partySlotOrder) => Current.Remove(partySlotOrder);

    /// <summary>To be called once after the slots have changed.</summary>
    public static void UpdateTotalSlotSkillEffect() =>
        Totals = Rules.TotalOf(Current.Values.SelectMany(skills => skills));

    public static void AllClearSkill()
    {
        Current.Clear();
        Totals = EffectValues.None;
    }

    public static void SetDummyEffect(SkillEffectType effectType, LargeNumber value) =>
        Totals = Totals.With(effectType, value);
}
