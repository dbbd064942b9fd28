using OSTREL.Common;
using OSTREL.Database.Master;

namespace Bench;

public static class TogetherMeasurements
{
    /// <summary>
    /// What one press for everybody buys, with all eighteen friends. After each purchase the party's tab works it out
    /// within a frame.
    /// </summary>
    [Measure("raise-together")]
    public static Figure Raise()
    {
        GameContext.Current = new();
        MasterContent.Load();
        Seat[] seats =
        [
            .. MasterData.PartySlots.GetAll().Zip(
                MasterData.CommonAdventurer.GetAll().OrderBy(friend => friend.PartySlotId),
                (slot, friend) => new Seat(
                    slot, Level: 1, friend.Name, friend.AdventurerData!, Proficiency: 1, SeatState.Fights)),
        ];
        LargeNumber gold = 1e30;
        seats = Together.Of(new(), dungeon: 1, seats, gold).Members;
        var rules = new Rules().WithParty(seats.Select(seat => seat.Fighter), dungeon: 1);
        return Measure.Time(() => Together.Of(rules, dungeon: 1, seats, gold * 2), runs: 200);
    }
}
