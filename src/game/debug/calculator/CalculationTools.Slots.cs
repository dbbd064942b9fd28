/*
 * Builds the tools for the price and damage of party slots, and for the blow of an adventurer who
 * stands in one. The slot tools share their typed fields through mirrors. SlotAdventurer stands
 * apart: its slot DPS is typed in and not taken from the Slot DPS tool, and choices made in some
 * of its fields open others and name them.
 */
namespace OSTREL.DEBUG;

// Party slots, and whoever stands in them.
public sealed partial class CalculationTools
{
    static CommonCalculationTool[] Slots()
    {
        CalculationToolData purchase = new("Purchase cost"), level = new("Slot level"),
            lessForSlots = new("Slot upgrade cost reduction"), lessForAll = new(AllCost), more = new("Levels to add"),
            order = new("Slot unlock order", usual: 1), multiplier = new("DPS multiplier");
        // A set of its own: factors typed for the player's damage do not count here.
        var all = new AllDamage();
        return
        [
            new("Slot level-up cost", [purchase, level, lessForSlots, lessForAll], () =>
                Plain.SlotLevelUpCost(
                    purchase.Value, level.Value, lessForSlots.Value, lessForAll.Value)),
            new("Slot activation cost", [purchase.Mirror(), lessForSlots.Mirror(), lessForAll.Mirror()], () =>
                LargeNumber.Round(purchase.Value * (1 - lessForSlots.Value) * (1 - lessForAll.Value))),
            new("Cost of several slot levels",
                [purchase.Mirror(), level.Mirror(), more, lessForSlots.Mirror(), lessForAll.Mirror()], () =>
                Plain.SlotLevelUpCost(
                    purchase.Value, level.Value, more.Value, lessForSlots.Value, lessForAll.Value)),
            new("Slot DPS", [purchase.Mirror(), level.Mirror(), order, multiplier, .. all.Rows], () =>
                Plain.SlotDPS(purchase.Value, level.Value, order.Whole, multiplier.Value) * all.Value),
            SlotAdventurer(),
        ];
    }

    /// <summary>
    /// Empty and 0 have the same value, but only a typed 0 is a choice and opens the fields that
    /// depend on it.
    /// </summary>
    static CalculationToolData Choice(string label) => new(label) { Hint = "none" };

    static CommonCalculationTool SlotAdventurer()
    {
        const string alignmentAdvice = "Select AlignmentDamage(0~2)";
        CalculationToolData slotDps = new("Slot DPS"), dps = new("Adventurer DPS"),
            alignment = Choice("0 good, 1 neutral, 2 evil"), position = Choice("0 van, 1 rear"),
            place = position.Then("Select AdventurerPosition(0~1)", "Legacy van damage", "Legacy rear damage"),
            crit = Choice("1 for a critical hit");
        // A 1 for the alignment opens both fields, as "Adventurer neutral damage" and "Legacy
        // neutral damage". Any number outside 0 to 2 leaves them closed, and a closed field counts
        // as 1. The critical factors have no label for 0, so only a 1 opens them.
        CalculationToolData[] alignmentFactors =
        [
            alignment.Then(
                alignmentAdvice, "Adventurer good damage", "Adventurer neutral damage", "Adventurer evil damage"),
            alignment.Then(alignmentAdvice, "Legacy good damage", "Legacy neutral damage", "Legacy evil damage"),
        ], all = [.. FactorsOf("all adventurer damage"), Factor("Rally")], critical =
        [
            .. FactorsOf("bash damage").Append(Factor("Fatal assault"))
                .Select(factor => crit.Then("Select Critical(0~1)", null, factor.Label)),
        ];
        return new(
            "Adventurer in a slot",
            [slotDps, dps, alignment, .. alignmentFactors, position, place, .. all, crit, .. critical], () =>
        {
            var (aligned, slot) = (Product(alignmentFactors), slotDps.Value * place.OrOne);
            var damage = dps.Value * Product(all) * aligned;
            // The critical factor is worked out and logged for every blow, but goes into the
            // result only when the choice is 1.
            var (attack, factor) = (
                damage * slot, MasterData.GameIntSetting.GetDataByLabel("BASH_DAMAGE_DEFAULT") * Product(critical));
            Log.Info(
                $"aligmentDamageMultiplier {aligned}, slotDamage {slot}, crit {factor}, "
                + $"adventurerAttackDamage {damage}, damage {attack}, damageC {attack * factor}");
            // Rounded up once, after the critical factor: 10.5 with a factor of 3 gives 32, where
            // rounding first would give 33.
            return LargeNumber.Ceiling(crit.Value == 1 ? attack * factor : attack);
        })
        {
            // ALLResult passes it over, so it has to be calculated on its own.
            IsInAll = false,
        };
    }
}
