using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.InGame;
using OSTREL.Shared;
using static OSTREL.Common.SkillEffectType;

namespace OSTREL.Common;

/// <summary>What an effect is good for in the end. Some cannot be put into one figure.</summary>
public enum Benefit { None, Damage, Gold }

/// <summary>What something does for the whole party.</summary>
/// <param name="Share">0.05 for 5 % more.</param>
public readonly record struct Worth(Benefit Benefit, double Share);

/// <summary>
/// Weighs skills of every kind against each other: the same party fights with one and without it. Everybody in it
/// counts as well, for nobody chooses a skill for the minute in which a friend is out.
/// </summary>
public sealed class SkillScales(
    Rules rules, DungeonData dungeon, UserDungeonPartySlotData[] party, LargeNumber masterLevel)
{
    /// <summary>
    /// Skills are weighed as if the player tapped so often. His real pace would change them while he reads.
    /// </summary>
    public const int TapsPerSecond = 3;

    /// <summary>The gold of an enemy in this comparison: so much that no coin is lost to rounding.</summary>
    const double Purse = 1e12;

    static readonly HashSet<SkillEffectType> Damaging =
    [
        all_damage, tap_damage, all_adventurer_damage, good_damage, neutral_damage, evil_damage, van_damage,
        rear_damage, melee_damage, mystic_damage, stealth_damage, human_damage, elf_damage, dwarf_damage,
        quessil_damage, bash_damage, bash_chance, nemesis_damage, monster_damage, tap_damage_from_adventurers,
        all_adventurers_speed, adventurer_skills_additive,
    ];

    static readonly HashSet<SkillEffectType> Golden =
        [all_gold, nemesis_gold, jackpot_gold, jackpot_chance, all_legacy_gold_effect];

    readonly UserDungeonPartySlotData[] fighting = [.. party.Where(slot => slot.Enable)];

    /// <summary>What counts for this party, without what helps only for a moment.</summary>
    public Rules Now { get; } = rules.WithParty(Fighter.OnceWellIn(party), dungeon.Id) with { Moment = new() };

    /// <summary>What a skill does in this place of somebody, whatever he can do there now.</summary>
    public Worth OfSkill(UserAdventurerData owner, uint place, SkillEffectType effect, double strength)
    {
        var without = Now.WithParty(Fighter.OnceWellIn(party).Select(one =>
            one.Adventurer.Id != owner.Id ? one : one with
            {
                Adventurer = owner with { Adventurer = owner.Adventurer!.WithSkill(place, null) },
            }), dungeon.Id);
        var training = MasterData.AdventurerProficiency.FindByRarityAndProficiency(
            owner.Adventurer!.Rarity, Math.Max(owner.ProficiencyNum, 1));
        return Of(
            effect, without, without.WithSkill(effect, without.PassiveSkill($"{effect}", strength, place, training)));
    }

    /// <summary>What a skill of the guild master does while it runs.</summary>
    /// <param name="first">What its level raises, with the help of relics and the skill board.</param>
    public Worth OfActive(ActiveSkillType skill, LargeNumber first, LargeNumber second) =>
        skill == ActiveSkillType.GoldenTouch
            ? new(Benefit.Gold, More(GoldOf(Now), GoldOf(Now with { Moment = Now.Moment.With(skill, first, second) })))
            : new(Benefit.Damage, TimesWith([(skill, first, second)]) - 1);

    /// <summary>How many times as strong the party is while these skills run together.</summary>
    public double TimesWith(
        IEnumerable<(ActiveSkillType Type, LargeNumber First, LargeNumber Second)> skills,
        double taps = TapsPerSecond)
    {
        var (moment, blade) = (Now.Moment, (LargeNumber)0);
        foreach (var (type, first, second) in skills)
        {
            moment = moment.With(type, first, second);
            if (type == ActiveSkillType.MirrorBlade)
                blade = first;
        }
        return 1 + More(DamageOf(Now, taps: taps), DamageOf(Now with { Moment = moment }, blade, taps));
    }

    /// <summary>What more levels of a relic do. Whatever else it is good for, each of them raises all damage.</summary>
    public Worth OfRelic(LegacyData relic, IReadOnlyCollection<UserLegacyItemData> owned, int levels)
    {
        var (group, effect) = (
            dungeon.DungeonDetailData.LegacyItemGroupId, SkillEffect.ConvertTypeFormString(relic.Effect));
        return Of(
            Golden.Contains(effect) ? effect : all_damage, Now.WithRelics(group, owned), Now.WithRelics(group,
            [
                .. owned.Select(one => one.LegacyItemId == relic.Id ? one with { Level = one.Level + levels } : one),
            ]));
    }

    /// <summary>What the second rules bring more than the first.</summary>
    Worth Of(SkillEffectType effect, Rules without, Rules with) =>
        Damaging.Contains(effect) ? new(Benefit.Damage, More(DamageOf(without), DamageOf(with)))
        : Golden.Contains(effect) ? new(Benefit.Gold, More(GoldOf(without), GoldOf(with)))
        : default;

    static double More(LargeNumber before, LargeNumber after) => before > 0 ? (double)(after / before) - 1 : 0;

    /// <summary>The damage of a second, with the player's taps. Half of the fight is against bosses.</summary>
    /// <param name="blade">How many times as hard as the player the mirror blade strikes; 0 without it.</param>
    LargeNumber DamageOf(Rules rules, LargeNumber blade = default, double taps = TapsPerSecond)
    {
        var (strikes, damage) = ((LargeNumber)0, (LargeNumber)0);
        foreach (var slot in fighting)
        {
            if (slot.UserDungeonAdventurer?.UserAdventurerData is not { Adventurer: { } born } fighter)
                continue;
            var strike = Pace.StrikeOfSlot(
                rules, MasterData.PartySlots.GetData((uint)slot.SlotId), LargeNumber.Parse(slot.Level), born,
                fighter.ProficiencyNum);
            strikes += strike;
            damage += strike / rules.AttackInterval(born.AttackInterval, dungeon.AttackIntervalAdjustCoefficient);
        }
        damage += taps * rules.TotalTapDamage(masterLevel, strikes, ceiling: false);
        if (blade > 0)
            damage += rules.MirrorBladeRate(1) * rules.MirrorBladeDamage(masterLevel, strikes, blade);
        return damage * (Pace.AverageFactor(rules, isBoss: true) + Pace.AverageFactor(rules, isBoss: false));
    }

    /// <summary>The gold of all enemies in a room and of their boss, with average luck.</summary>
    static LargeNumber GoldOf(Rules rules)
    {
        var gold = rules.ExactGold() * Purse;
        var lucky = LargeNumber.Min(rules.JackpotChance(), 1);
        return (Rules.Enemies * rules.MonsterGoldDrop(gold) + rules.NemesisGoldDrop(gold))
            * (1 + lucky * (rules.JackpotGold() - 1));
    }
}
