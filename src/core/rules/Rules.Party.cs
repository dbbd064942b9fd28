using Loomwork;
using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>Somebody who fights, in a slot of this level.</summary>
public readonly record struct Fighter(UserAdventurerData Adventurer, LargeNumber SlotLevel)
{
    /// <summary>Who waits or suffers from a status does not fight.</summary>
    public static IEnumerable<Fighter> In(IEnumerable<UserDungeonPartySlotData> slots) =>
        OnceWellIn(slots.Where(slot => slot.UserDungeonAdventurer is { StatusId: null }));

    /// <summary>Who will fight there when everybody is well again.</summary>
    public static IEnumerable<Fighter> OnceWellIn(IEnumerable<UserDungeonPartySlotData> slots) =>
        from slot in slots
        where slot is { Enable: true, UserDungeonAdventurer.UserAdventurerData: not null }
        select new Fighter(slot.UserDungeonAdventurer!.UserAdventurerData!, LargeNumber.Parse(slot.Level));
}

/// <summary>A passive skill's value for everybody.</summary>
public readonly record struct SlotSkillEffectData(SkillEffectType Type, LargeNumber SlotSkillValue);

/// <summary>All that one adventurer gives of an effect.</summary>
public readonly record struct SkillEffectData(SkillEffectType Type, LargeNumber SkillTotalValue);

// How the party comes in.
public sealed partial record Rules
{
    /// <summary>
    /// The rules for this party: only the skills of these adventurers count. The skill board must be in already, for it
    /// makes those skills stronger.
    /// </summary>
    public Rules WithParty(IEnumerable<Fighter> party, uint dungeon)
    {
        var (boosts, dungeonDps, skills) = (default(BoostData), (LargeNumber)0, new List<SkillEffectData>());
        foreach (var (owned, slotLevel) in party)
        {
            var born = owned.Adventurer!;
            if (Tables.AdventurerProficiency.FindByRarityAndProficiency(born.Rarity, owned.ProficiencyNum)
                is not { } growth)
                continue;
            boosts += BoostData.Of(born, growth.GrowthLegacy);
            dungeonDps += AdventurerDpsAdditive(dungeon, born);
            skills.AddRange(CalculateEffectsTotal(GetSlotSkillEffectDatas(born, growth, slotLevel, dungeon)));
        }
        return this with { Boosts = boosts, DungeonDps = dungeonDps, SkillValues = TotalOf(skills) };
    }

    /// <summary>As if somebody in the party had one more skill.</summary>
    public Rules WithSkill(SkillEffectType effect, LargeNumber value) => this with
    {
        SkillValues = SkillValues.With(
            effect, SkillValues.Get(effect, 0) is var others && others > 0
                ? SkillEffect.GetSkillValue(effect, others, value, isSkillBorard: false)
                : value),
    };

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
        var value = PassiveSkill(effect, param, index, adventurerProficiencyData);
        return value > 0
            ? new SlotSkillEffectData(SkillEffect.ConvertTypeFormString(effect), value)
            : default(Maybe<SlotSkillEffectData>);
    }

    /// <summary>What a passive skill of this strength does in its place, once training has made it grow.</summary>
    public LargeNumber PassiveSkill(
        string effect, double strength, uint place, AdventurerProficiencyData? training) =>
        SkillEffect.GetSkillMultiple(this, effect, strength)
        * (Math.Max(training?.GetGrowthSkill(place).GrowthSkill ?? 0, 0) + 1);
}
