using Loomwork;
using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>What the passive skills of the party's adventurers give, by slot and in all.</summary>
public static class AdventurerSkillEffects
{
    public readonly record struct SkillEffectData(SkillEffectType Type, LargeNumber SkillTotalValue);
    public readonly record struct SlotSkillEffectData(SkillEffectType Type, LargeNumber SlotSkillValue);

    sealed class Table
    {
        public readonly Dictionary<int, List<SkillEffectData>> Slots = [];
        public readonly EffectValues Totals = new();
    }

    static Table Current => GameContext.Current.GetOrAdd<Table>();

    public static bool HasValue(SkillEffectType key) => Current.Totals.Has(key);

    public static LargeNumber GetTotalValue(SkillEffectType effectType, LargeNumber def) =>
        Current.Totals.Get(effectType, def);

    /// <summary>
    /// Takes over what the slot's adventurer can do at this level. With a status effect, or without any active skill,
    /// the slot gives nothing: whoever stood there before must not go on counting.
    /// </summary>
    public static void UpdateSlotSkillEffect(
        int partySlotOrder, LargeNumber slotLevel, AdventurerData adventurerData,
        AdventurerProficiencyData adventurerProficiencyData, uint dungeonId, bool isStatusEffectOn)
    {
        var skills = CalculateEffectsTotal(
            GetSlotSkillEffectDatas(adventurerData, adventurerProficiencyData, slotLevel, dungeonId));
        if (isStatusEffectOn || skills.Count == 0)
            Current.Slots.Remove(partySlotOrder);
        else
            Current.Slots[partySlotOrder] = skills;
    }

    public static void Forget(int partySlotOrder) => Current.Slots.Remove(partySlotOrder);

    /// <summary>To be called once after the slots have changed.</summary>
    public static void UpdateTotalSlotSkillEffect()
    {
        var table = Current;
        for (var type = SkillEffectType.nothing; type <= SkillEffectType.max; type++)
            table.Totals[type] = 0;
        foreach (var skill in table.Slots.Values.SelectMany(skills => skills))
        {
            var total = table.Totals[skill.Type] ?? 0;
            table.Totals[skill.Type] = total == 0
                ? skill.SkillTotalValue
                : SkillEffect.GetSkillValue(skill.Type, total, skill.SkillTotalValue, isSkillBorard: false);
        }
    }

    /// <summary>Several skills of one effect, as one.</summary>
    public static List<SkillEffectData> CalculateEffectsTotal(IEnumerable<SlotSkillEffectData> slotSkills) =>
        [.. slotSkills.GroupBy(skill => skill.Type, skill => skill.SlotSkillValue).Select(same => new SkillEffectData(
            same.Key,
            same.Aggregate((sum, value) => SkillEffect.GetSkillValue(same.Key, sum, value, isSkillBorard: false))))];

    public static List<SlotSkillEffectData> GetSlotSkillEffectDatas(
        AdventurerData adventurerData, AdventurerProficiencyData adventurerProficiencyData, LargeNumber slotLevel,
        uint dungeonId)
    {
        var skills = new List<SlotSkillEffectData>();
        foreach (var step in MasterData.PartySlotSkillLevels.GetAll().Reverse())
        {
            if (slotLevel >= step.ConditionLevel
                && GetAdvSkillEffectData(
                    step.AdventurerPassiveSkillIndex, adventurerData, adventurerProficiencyData, dungeonId)
                    .TryGet(out var skill))
                skills.Add(skill);
        }
        return skills;
    }

    /// <summary>One passive skill's value in this dungeon, with its growth and what the skill board adds.</summary>
    public static Maybe<SlotSkillEffectData> GetAdvSkillEffectData(
        uint index, AdventurerData adventurerData, AdventurerProficiencyData adventurerProficiencyData, uint dungeonId)
    {
        if (!adventurerData.GetMaybePassiveSkill(index).TryGet(out var passive))
            return default;

        var (param, _) = adventurerData.GetPassiveEffectDataFromSkillIdx(dungeonId, index);
        var effect = MasterData.AdventurerSkills.GetData(passive.SkillId).Effect;
        var growth = Math.Max(adventurerProficiencyData.GetGrowthSkill(index).GrowthSkill, 0);
        var value = SkillEffect.GetSkillMultiple(effect, param) * (growth + 1);
        return value > 0
            ? new SlotSkillEffectData(SkillEffect.ConvertTypeFormString(effect), value)
            : default(Maybe<SlotSkillEffectData>);
    }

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

    public static void AllClearSkill()
    {
        Current.Slots.Clear();
        Current.Totals.Clear();
    }

    public static void SetDummyEffect(SkillEffectType effectType, LargeNumber value) =>
        Current.Totals[effectType] = value;
}
