/*
 * Times BestParty.Search on a made-up guild in which every party slot is enabled and taken. The
 * people are copies of the common adventurers with random strength, and the first of them also
 * fill the places.
 */
using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.Common;

namespace Bench;

public static class LineupMeasurements
{
    const int People = 300;

    /// <summary>
    /// One search for a guild with all places and hundreds of people. "Line up" makes up to fourteen of them, spread
    /// over frames.
    /// </summary>
    [Measure("line-up-search")]
    public static Figure Search()
    {
        GameContext.Current = new();
        MasterContent.Load();
        // The fixed seed gives the same Dps values, 10 to 99, in each run.
        var chance = new Random(1);
        var born = MasterData.CommonAdventurer.GetAll().Select(person => person.AdventurerData).ToArray();
        // With 300 people the common adventurers repeat: the remainder of the id picks one, and
        // only the copy gets a new Dps.
        UserDungeonAdventurerData[] people =
        [
            .. Enumerable.Range(1, People).Select(id => new UserDungeonAdventurerData
            {
                UserAdventurerData = new()
                {
                    Id = (uint)id, ProficiencyNum = 1,
                    Adventurer = born[id % born.Length] with { Dps = chance.Next(10, 100) },
                },
            }),
        ];
        UserDungeonPartySlotData[] places =
        [
            .. MasterData.PartySlots.GetAll().Select((slot, place) => new UserDungeonPartySlotData
            {
                SlotId = place + 1, Enable = true, Level = "300", UserDungeonAdventurer = people[place],
            }),
        ];
        // Last() walks through the results to the end, so the whole search is timed and not just
        // its first step.
        return Measure.Time(
            () => BestParty.Search(new(), MasterData.Dungeon.GetData(1), 300, places, people, new()).Last(), runs: 3);
    }
}
