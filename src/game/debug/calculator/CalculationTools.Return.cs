/*
 * Builds the tools for the points of a return, the room where the next run begins, and the prices
 * of relics. The number of rooms and the values of a relic are typed once, and later tools mirror
 * them. Fields read through Whole lose their fraction, and throw when the number does not fit an
 * int.
 */
using OSTREL.InGame;

namespace OSTREL.DEBUG;

// The return to town, and the relics for which its points are spent.
public sealed partial class CalculationTools
{
    /// <summary>They are counted one by one.</summary>
    const int MostRelicLevels = 10_000;

    static CommonCalculationTool[] Return()
    {
        CalculationToolData rooms = new("Rooms"), prestige = Factor("Legacy prestige AP"), keys = new("Elevator keys"),
            owned = new("Owned relics"), coefficient = new("Cost coefficient"), exponent = new("Cost exponent"),
            level = new("Relic level"), more = new("Levels to add"), points = new("Relic points");
        return
        [
            new("Relic points of a return", [rooms, prestige], () =>
            {
                // The factor is applied before the fraction is cut off, so it can still lift the
                // result by a whole point.
                var reward = LargeNumber.Floor(PrestigeInfoData.GetCalculate(rooms.Value) * prestige.OrOne);
                Log.Info($"ap reward = {reward}");
                return reward;
            }),
            new("Where the next run begins", [rooms.Mirror(), keys], () =>
                Math.Max(Math.Min(rooms.Whole / 2 + (long)keys.Whole, rooms.Whole * 19L / 20), 1))
            {
                // Half the rooms plus the keys, but at most 19/20 of the rooms and at least 1: 100
                // rooms and 10 keys give 60, while 60 keys would give 110 and are held at 95. The
                // sum and the product are taken as long, since they can outgrow an int.
                Write = TellPlace,
            },
            new("Cost of another relic", [owned], () => CalculateAP.GetDiscoverNextApCost(owned.Whole)),
            new("Relic level-up cost", [coefficient, exponent, level], () =>
                CalculateAP.GetAPUpgradeCost((float)coefficient.Value, (float)exponent.Value, level.Whole)),
            new("Cost of several relic levels",
                [coefficient.Mirror(), exponent.Mirror(), level.Mirror(), more, points], () =>
                CalculateAP.GetAPMultipleUpgradeCost(
                    (float)coefficient.Value, (float)exponent.Value, level.Whole,
                    Math.Min(more.Whole, MostRelicLevels), points.Value).Price),
        ];
    }

    /// <summary>
    /// The total is counted back from the floor and room just found, not copied from the start, so
    /// it shows whether both conversions agree.
    /// </summary>
    static string TellPlace(LargeNumber start)
    {
        var (floor, room) = FloorInfoData.CalculateCurrentFloorRoom(start);
        return $"Floor {LargeNumberExtra.ScientificNotation(floor, 0)} "
            + $"Room {LargeNumberExtra.ScientificNotation(room, 0)} "
            + $"TotalRoom {FloorInfoData.CalculateCurrentRoom(floor, room)}";
    }
}
