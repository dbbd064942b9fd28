using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>How fast a party gets on. What happens while nobody looks is counted with it.</summary>
public static class Pace
{
    /// <summary>From the last hit on an enemy until its follower can be hit.</summary>
    public const double SecondsToNextEnemy = 1.07;

    /// <summary>What the way to the next room takes on top, and the way to the next floor.</summary>
    public const double SecondsToNextRoom = 0.9, SecondsToNextFloor = 2.7;

    public const float BossSeconds = 30;

    /// <summary>What everybody who can fight deals a second, bashes included.</summary>
    public static LargeNumber DamageOfParty(
        Rules rules, IEnumerable<UserDungeonPartySlotData> slots, DungeonData dungeon, bool isBoss)
    {
        LargeNumber damage = 0;
        foreach (var slot in slots)
        {
            if (slot.Enable && slot.UserDungeonAdventurer is { StatusId: null, UserAdventurerData: { } fighter })
                damage += DamageOfSlot(
                    rules, MasterData.PartySlots.GetData((uint)slot.SlotId), LargeNumberExtra.Parse(slot.Level),
                    fighter.Adventurer!, fighter.ProficiencyNum, dungeon.AttackIntervalAdjustCoefficient, isBoss);
        }
        return damage;
    }

    public static LargeNumber DamageOfSlot(
        Rules rules, PartySlotData slot, LargeNumber slotLevel, AdventurerData adventurer, int proficiency,
        float intervalCoefficient, bool isBoss) =>
        StrikeOfSlot(rules, slot, slotLevel, adventurer, proficiency) * AverageFactor(rules, isBoss)
            / rules.AttackInterval(adventurer.AttackInterval, intervalCoefficient);

    /// <summary>The damage of one strike, before bashes and the kind of enemy count.</summary>
    public static LargeNumber StrikeOfSlot(
        Rules rules, PartySlotData slot, LargeNumber slotLevel, AdventurerData adventurer, int proficiency)
    {
        var order = MasterData.PartySlots.GetOrder(slot);
        var lastOrder = MasterData.PartySlots.GetAll().Count(other => other.PartyNum <= slot.PartyNum);
        var dps = AdventurerGrowth.CalcCharacterDps(adventurer.Rarity, proficiency, adventurer.Dps)
            * (1 + rules.DungeonDps);
        var slotDps = rules.SlotDPS(
            LargeNumberExtra.Parse(slot.GoldCost), slotLevel, order, LargeNumberExtra.FromDecimal(slot.DPSMultiplier));
        return rules.StrikeInSlot(
            dps, adventurer.AttackInterval, adventurer.ToDamageMultiplierParameter(), slotDps, order, lastOrder);
    }

    /// <summary>
    /// The strength that the player reads: the damage of such strikes in a second. It leaves out what slows everybody
    /// in a dungeon, and what a running skill lends.
    /// </summary>
    /// <param name="interval">The adventurer's own seconds from one strike to the next.</param>
    public static LargeNumber StrengthOf(Rules rules, LargeNumber strike, float interval) =>
        strike * AverageFactor(rules, isBoss: false)
        / (rules.AttackInterval(interval, intervalCoefficient: 1) * rules.LentStrength());

    /// <summary>The average factor of bashes and skills on a strike against this kind of enemy.</summary>
    public static LargeNumber AverageFactor(Rules rules, bool isBoss)
    {
        var bashes = LargeNumber.Min(rules.BashChance(), 1);
        return (1 + bashes * (rules.BashDamage() - 1))
            * (isBoss ? rules.NemesisDamage(1) : rules.MonsterDamage(1));
    }

    /// <summary>What the monsters of a room bring in a second.</summary>
    public static LargeNumber GoldPerSecond(Rules rules, LargeNumber room, LargeNumber damagePerSecond) =>
        LargeNumber.Max(rules.MonsterGoldDrop(rules.BaseGoldOf(room)), 1)
        / SecondsFor(rules.EnemyHp(room, isBoss: false), damagePerSecond);

    /// <summary>The seconds for one enemy, with the wait for the next one.</summary>
    public static double SecondsFor(LargeNumber hp, LargeNumber damagePerSecond) =>
        SecondsToNextEnemy + (double)LargeNumber.Min(hp / LargeNumber.Max(damagePerSecond, 1e-9), 1e9);
}
