using Balance;
using OSTREL.Database.Master;
using OSTREL.Shared;

// Plays the tables in content/ with the real rules and prints how far everybody gets.
// dotnet run --project tools/balance -- 7 plays a week; without a number it is 60 days.
// dotnet run --project tools/balance -- guilds writes how far the other guilds of the server get.
// dotnet run --project tools/balance -- economy prints what players earn and pay, and fails if trading alone earns.
// dotnet run --project tools/balance -- hand prints what the same gold brings in own levels and in those of the party.
// dotnet run --project tools/balance -- hour prints the first hour of a usual eager guild, out of many.
// dotnet run --project tools/balance -- skills prints what sets of the guild master's skills do in the first hour.
// dotnet run --project tools/balance -- ranking prints the places of players in the ranking of an event, day by day.
if (args is ["ranking"])
{
    RankingTrial.Print();
    return 0;
}
if (args is ["hand"])
{
    GameContext.Current = new();
    MasterContent.Load();
    HandOrParty.Print();
    return 0;
}
if (args is ["hour"])
{
    await FirstHour.Print();
    return 0;
}
if (args is ["skills"])
{
    SkillChoice.Print();
    return 0;
}
if (args is ["guilds"])
{
    await GuildProgress.Write("content/house/guild_progress.json");
    return 0;
}
if (args is ["economy"])
    return Economy.Print();

int[] minutes = [2, 5, 10, 15, 20, 25, 27, 30, 35, 40, 50, 60, 90];
var lastDay = args.Length > 0 ? int.Parse(args[0]) : 60;
int[] days = [.. new[] { 1, 2, 3, 7, 14, 30, 60, 120 }.Where(day => day <= lastDay)];

foreach (var player in Player.All.Append(Player.Eager))
{
    GameContext.Current = new();
    MasterContent.Load();
    var journey = new Journey(player);

    Console.WriteLine($"\n{player.Name}");
    var reached = new List<string>();
    for (var day = 1; day <= days[^1]; day++)
    {
        journey.PlayDay(day, firstSessionMinutes: 90);
        if (days.Contains(day))
            reached.Add($"day {day}: {journey.Deepest} ({journey.Runs.Count} returns, {journey.Relics} relics)");
    }

    Console.WriteLine("  room by minute  " + string.Join("  ", minutes.Select(minute =>
        $"{minute}: {journey.Rooms.Last(entry => entry.Minute <= minute).Room}")));
    foreach (var minute in Enumerable.Range(1, 6).Select(ten => ten * 10))
        if (journey.Shares.Last(entry => entry.Minute <= minute) is var (_, gold, level, shares))
            Console.WriteLine($"  damage at {minute}    master {shares.Master:P0} (level {level}), "
                + $"party's part of taps {shares.Taps:P0}, "
                + $"friends {string.Join(" ", shares.Friends.Select(share => $"{share:P1}"))}, "
                + $"gold {(double)gold:0.0e0}");
    Console.WriteLine("  first hour      " + string.Join(", ", journey.News
        .Where(news => news.Minute <= 60).Select(news => $"{news.Minute:0} {news.What} ({news.Room})")));
    Console.WriteLine("  great bosses    " + string.Join("  ", journey.GreatBosses
        .Select(boss => $"{boss.Room}: {boss.Seconds:0} s ({boss.Awake:0} awake)"
            + (boss.Practice > 0 ? $" after {boss.Practice:0} s" : ""))));
    Console.WriteLine("  longest stay    " + string.Join("  ", journey.LongestStays.Take(7)
        .Select((minutes, day) => $"day {day + 1}: {minutes:0.0} min")));
    foreach (var run in journey.Runs.Take(12))
        Console.WriteLine($"  run {run.Number,2}  {run.Minutes,6:0} min  room {run.FromRoom,5} to {run.ToRoom,5}  "
            + $"{run.Points} points"
            + (run.ChestMinutes is { } worth ? $", chests worth {worth:0.0} min of fight" : ""));
    Console.WriteLine("  " + string.Join("\n  ", reached));
}
return 0;
