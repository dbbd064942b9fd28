using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.InGame;
using OSTREL.Server;
using OSTREL.Shared;

namespace Balance;

/// <summary>Sends players into a ranking against the other guilds, and prints their places day by day.</summary>
static class RankingTrial
{
    const int Days = 14, Returns = 5;
    static readonly DateTime Start = new(2027, 1, 16, 0, 0, 0, DateTimeKind.Utc);
    static readonly EventRankingMasterData Ranking = new() { Id = 1, AggregateEndTime = Start.AddDays(Days) };

    public static void Print()
    {
        GameContext.Current = new();
        MasterContent.Load();
        foreach (var player in Player.All)
        {
            // By the time of their first event they have a few good people.
            var journey = new Journey(player with
            {
                MostReturns = Returns,
                Party = AdventurerType.Rarity.rare,
                Mastery = 2,
            });
            Console.WriteLine($"\n{player.Name}");
            Print(day: 0, journey);
            for (var day = 1; day <= Days; day++)
            {
                journey.PlayDay(day, player.LookingMinutesADay);
                Print(day, journey);
            }
        }
    }

    static void Print(int day, Journey journey)
    {
        var now = Start.AddDays(day).AddMinutes(day == 0 ? 30 : 0);
        var (floor, room) = FloorInfoData.CalculateCurrentFloorRoom(journey.Deepest);
        var list = new EventRanking(Ranking, Start, now,
        [
            new EventRankingUserData
            {
                UserId = 1, ProgressFloor = (int)floor, ProgressRoom = (int)room, ProgressReachTime = now,
            },
        ]);
        var (place, guilds) = ((int)list.Find(1)!.Rank, list.Count);
        Console.WriteLine(
            $"  day {day,2}: room {journey.Deepest,5}, place {place,6:#,0} of {guilds,6:#,0}, "
            + $"best {100.0 * place / guilds:0.0} %");
    }
}
