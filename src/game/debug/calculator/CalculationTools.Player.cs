/*
 * Builds the tools for the guild master's damage, level prices and MP recovery. Player sets up the
 * input fields and the formulas over them, and AllDamage bundles the damage factors, which the
 * slot tools use as well. Both level tools rest on PriceAt: one takes the difference of two
 * prices, the other solves the same curve for the number of levels.
 */
using System.Globalization;

namespace OSTREL.DEBUG;

// The guild master: his damage, the price of his levels, and his MP.
public sealed partial class CalculationTools
{
    const string AllCost = "All upgrade cost reduction";

    /// <summary>All that raises all damage.</summary>
    sealed record AllDamage
    {
        /// <summary>
        /// Those made by Factor count as 1 when empty; the last three are amounts and count as 0.
        /// </summary>
        readonly CalculationToolData legacy = Factor("Legacy all damage"),
            effect = Factor("Legacy all-legacy damage effect"), adventurer = Factor("Adventurer all damage"),
            mimic = Factor("Mimic damage bonus"), items = Factor("Legacy all-legacy-item damage"),
            bonus = new("All-legacy-item bonus"), perOwned = new("Damage per owned legacy"),
            owned = new("Legacy item count");

        public CalculationToolData[] Rows => [legacy, effect, adventurer, mimic, items, bonus, perOwned, owned];

        /// <summary>
        /// The all-legacy effect goes in twice, once with the legacy damage and once with the
        /// items: 1.5 there and nothing else gives 1.5 * 1.5 = 2.25. The owned part counts only
        /// above 1, so 0.05 for each of 10 items, which makes 0.5, changes nothing.
        /// </summary>
        public LargeNumber Value =>
            LargeNumberExtra.Get(legacy.Value * effect.OrOne, 1) * adventurer.OrOne * mimic.OrOne
            * LargeNumberExtra.Get(items.Value * effect.OrOne, 1) * (1 + bonus.Value)
            * LargeNumber.Max(perOwned.Value * owned.Value, 1);
    }

    static CommonCalculationTool[] Player()
    {
        var all = new AllDamage();
        CalculationToolData level = new("Player level", usual: 1), from = new("Level"), more = new("Levels to add"),
            less = new(AllCost), gold = new("Gold"), lessForAll = new(AllCost),
            legacy = new("Legacy MP regen"), adventurer = new("Adventurer MP regen"),
            board = Factor("Skill board MP regen");
        return
        [
            new("Player damage", [level, .. all.Rows], () =>
            {
                Log.Info($"{level.Value}");
                return level.Value * all.Value * Plain.TapBonus(level.Value);
            }),
            new("Player level-up cost", [from, more, less], () => LargeNumber.Round(
                PriceAt(from.Value + more.Value, less.Value) - PriceAt(from.Value, less.Value))),
            new("Affordable player levels", [gold, from.Mirror(), lessForAll], () => LargeNumber.Floor(
                LargeNumber.Ln(gold.Value / PriceAt(from.Value, lessForAll.Value) + 1) / LargeNumber.Ln(Growth))),
            new("MP recovery", [legacy, adventurer, board], () =>
                (Setting("MP_REGEN_DEFAULT") + legacy.Value + adventurer.Value) * board.OrOne)
            {
                Write = TellRecovery,
            },
        ];
    }

    /// <summary>
    /// The base of the power in PriceAt, whose logarithm turns gold back into levels. If it were 2
    /// and the gold 4 times PriceAt of the present level, ln 5 / ln 2 = 2.3 would give 2 levels,
    /// which cost 3 of the 4.
    /// </summary>
    static LargeNumber Growth => Setting("PLAYER_LEVEL_UP_COST_B");

    /// <summary>What levels cost is the difference between two of these.</summary>
    static LargeNumber PriceAt(LargeNumber level, LargeNumber reduction) =>
        Setting("PLAYER_LEVEL_UP_COST_A") * LargeNumber.Pow(Growth, level) / Setting("PLAYER_LEVEL_UP_COST_C")
        * (1 - reduction);

    /// <summary>
    /// Takes the regeneration per minute and tells it as an interval and the MP gained in it. 6 a
    /// minute gives 1 MP every 10 seconds. The interval never falls below one second, so 120 a
    /// minute gives 2 MP every second.
    /// </summary>
    static string TellRecovery(LargeNumber regen)
    {
        var interval = Math.Max(60 / (float)regen, 1);
        var amount = Math.Max(MathF.Round((float)regen * interval / 60), 0);
        return string.Create(
            CultureInfo.InvariantCulture, $"{interval:0.##} {CommonCalculationTool.Say("s", "秒")} {amount} MP");
    }
}
