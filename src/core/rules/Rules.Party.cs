using Loomwork;
using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>A passive skill's value for everybody.</summary>
public readonly record struct SlotSkillEffectData(SkillEffectType Type, LargeNumber SlotSkillValue);

/// <summary>All that one adventurer gives of an effect.</summary>
public readonly record struct SkillEffectData(SkillEffectType Type, LargeNumber SkillTotalValue);

// How the party comes in.
public sealed partial record Rules
{
    /// <summary>
    /// Only what these adventurers can do counts afterwards, whoever stood there before. Who waits or suffers from a
    /// status gives nothing. The skill board has to be in already, for it makes their skills stronger.
    /// </summary>
    public Rules WithParty(IEnumerable<UserDungeonPartySlotData> slots, uint dungeon)
    {
        var boosts = default(BoostData);
        var skills = new List<SkillEffectData>();
        foreach (var slot in slots)
        {
            if (slot is not { Enable: true, UserDungeonAdventurer: { StatusId: null, UserAdventurerData: { } owned } })
                continue;
            var born = owned.Adventurer!;
            if (Tables.AdventurerProficiency.FindByRarityAndProficiency(born.Rarity, owned.ProficiencyNum)
                is not { } growth)
                continue;
            boosts += BoostData.Of(born, growth.GrowthLegacy);
            skills.AddRange(CalculateEffectsTotal(
                GetSlotSkillEffectDatas(born, growth, LargeNumber.Parse(slot.Level), dungeon)));
        }
        return this with { Boosts = boosts, SkillValues = TotalOf(skills) };
    }

    /// <summary>What the skills of all slots give together. An effect that nobody has counts 0.</summary>
    public static EffectValues TotalOf(IEnumerable<SkillEffectData> skills)
    {
        var totals = new LargeNumber[(int)SkillEffectType.max + 1];
        foreach (var skill in skills)
        {
            ref var total = ref totals[(int)skill.Type];
            total = total == 0
                ? skill.SkillTotalValue
                : SkillEffect.GetSkillValue(skill.Type, total, skill.SkillTotalValue, isSkillBorard: false);
        }
        return EffectValues.Of(totals);
    }

    /// <summary>Several skills of one effect, as one.</summary>
    public static List<SkillEffectData> CalculateEffectsTotal(IEnumerable<SlotSkillEffectData> slotSkills) =>
        [.. slotSkills.GroupBy(skill => skill.Type, skill => skill.SlotSkillValue).Select(same => new SkillEffectData(
            same.Key,
            same.Aggregate((sum, value) => SkillEffect.GetSkillValue(same.Key, sum, value, isSkillBorard: false))))];

    public List<SlotSkillEffectData> GetSlotSkillEffectDatas(
        AdventurerData adventurerData, AdventurerProficiencyData adventurerProficiencyData, LargeNumber slotLevel,
        uint dungeonId)
    {
        var skills = new List<SlotSkillEffectData>();
        foreach (var step in Tables.PartySlotSkillLevels.GetAll().Reverse())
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
    public Maybe<SlotSkillEffectData> GetAdvSkillEffectData(
        uint index, AdventurerData adventurerData, AdventurerProficiencyData adventurerProficiencyData, uint dungeonId)
    {
        if (!adventurerData.GetMaybePassiveSkill(index).TryGet(out var passive))
            return default;

        var (param, _) = adventurerData.GetPassiveEffectDataFromSkillIdx(dungeonId, index);
        var effect = MasterData.AdventurerSkills.GetData(passive.SkillId).Effect;
        var growth = Math.Max(adventurerProficiencyData.GetGrowthSkill(index).GrowthSkill, 0);
        var value = SkillEffect.GetSkillMultiple(this, effect, param) * (growth + 1);
        return value > 0
            ? new SlotSkillEffectData(SkillEffect.ConvertTypeFormString(effect), value)
            : default(Maybe<SlotSkillEffectData>);
    }
}
