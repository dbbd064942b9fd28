using OSTREL.Database.Master;
using OSTREL.Shared;

namespace Balance;

/// <summary>
/// The first hour of an eager player. Chance makes some guilds a quarter of an hour faster than others, so many play,
/// and each figure is the middle one.
/// </summary>
static class FirstHour
{
    const int Guilds = 24, Minutes = 75, Lamps = 9, Quarter = 15;
    const double Never = double.PositiveInfinity;
    static readonly int[] Rooms = [28, 50, 64, 78, 92, 99];

    public static async Task Print()
    {
        var journeys = await Task.WhenAll(Enumerable.Range(1, Guilds).Select(luck => Task.Run(() => Play(luck))));
        Console.WriteLine("  minute of lamp      " + string.Join("  ", Enumerable.Range(2, Lamps - 1)
            .Select(lamp => $"{lamp}: {Usual(journey => MinuteOf(journey, $"lamp {lamp}", 0)):0}")));
        Console.WriteLine("  minute of room      " + string.Join("  ", Rooms
            .Select(room => $"{room}: {Usual(journey => MinuteOf(journey, room)):0}")));
        Console.WriteLine("  goes home in minute " + string.Join("  ", Enumerable.Range(0, 3)
            .Select(run => $"{Usual(journey => MinuteOf(journey, "home", run)):0}")));
        Console.WriteLine("  the strongest two   " + string.Join("  ", Enumerable.Range(1, Minutes / Quarter - 1)
            .Select(quarter => $"from {quarter * Quarter}: {Usual(journey => ShareOfTwo(journey, quarter)):P0}")));
        Console.WriteLine($"  in slow rooms       {Usual(journey => journey.SecondsInSlowRooms / 60 / Minutes):P0}");

        double Usual(Func<Journey, double> figure) => journeys.Select(figure).Order().ElementAt(Guilds / 2);
    }

    static Journey Play(int luck)
    {
        GameContext.Current = new();
        MasterContent.Load();
        var journey = new Journey(Player.Eager with { Luck = luck });
        journey.PlayDay(1, Minutes);
        return journey;
    }

    static double MinuteOf(Journey journey, string what, int before) => journey.News
        .Where(news => news.What == what).Select(news => news.Minute).Append(Never).Skip(before).FirstOrDefault(Never);

    static double MinuteOf(Journey journey, int room) => journey.Rooms
        .Where(entry => entry.Room >= room).Select(entry => entry.Minute).FirstOrDefault(Never);

    /// <summary>The share of what all friends deal.</summary>
    static double ShareOfTwo(Journey journey, int quarter) => journey.Shares
        .Where(entry => (int)entry.Minute / Quarter == quarter).Select(entry => entry.Shares.Friends)
        .Select(friends => friends.OrderDescending().Take(2).Sum() / friends.Sum()).DefaultIfEmpty().Average();
}
