using OSTREL.Database;
using OSTREL.InGame;

namespace Tests;

/// <summary>
/// Somebody who looks after his guild from the first journey on: fights as deep as the party gets, goes home, spends
/// what it has brought, and goes down again. The balance tool plays the same on paper.
/// </summary>
sealed class JourneyTrial : IDisposable
{
    const int FirstWayHome = 50, LastRooms = 7;

    static readonly TimeSpan Slow = TimeSpan.FromSeconds(300);

    readonly TownStage town;
    readonly ThriftyPlayer player;
    readonly Queue<(int Second, int Gold)> tasks;

    public JourneyTrial(int seed)
    {
        var run = new RunStage();
        GameContext.Current.Set(new Random(seed));
        town = new(run.Start());
        player = new(town.Run);
        tasks = new(MasterData.TutorialDatas.GetAll().Select(task => task.Reward).Where(reward => reward > 0)
            .Zip([60, 150, 240], (gold, second) => (second, gold)));
    }

    public readonly record struct Leg(int From, int To, TimeSpan Time);

    /// <summary>How deep the balance tool expects the journeys to lead, with the relics that were found.</summary>
    public int[] Forecast(int journeys)
    {
        var game = GameContext.Current;
        var finds = PlayerData.UserLegacyItems.GetAll().Select(item => item.LegacyItemId).ToArray();
        GameContext.Current = new();
        MasterContent.Load();
        var idle = Balance.Player.All.Single(player => player.Name == "idle");
        var journey = new Balance.Journey(idle with { Party = AdventurerType.Rarity.common }, finds);
        for (var day = 1; journey.Runs.Count < journeys; day++)
            journey.PlayDay(day, firstSessionMinutes: 1440);
        GameContext.Current = game;
        return [.. journey.Runs.Take(journeys).Select(run => run.ToRoom)];
    }

    public Leg Play()
    {
        var (start, from) = (town.Run.Frames.RealTime, Room);
        var rooms = new Queue<(int Room, TimeSpan Since)>([(from, start)]);
        while (true)
        {
            town.Run.Play(1);
            Read();
            var now = town.Run.Frames.RealTime;
            while (tasks.TryPeek(out var task) && task.Second <= now.TotalSeconds)
                player.Earn(tasks.Dequeue().Gold);
            player.Look();
            if (Room != rooms.Last().Room)
                rooms.Enqueue((Room, now));
            while (rooms.Count > LastRooms)
                rooms.Dequeue();
            if (Room >= FirstWayHome && now - rooms.Peek().Since > Slow && player.IsStuck)
                break;
        }
        var leg = new Leg(from, Room, town.Run.Frames.RealTime - start);
        town.GoHomeAndDown();
        SpendPoints();
        return leg;
    }

    public void Dispose() => town.Dispose();

    int Room => (int)player.Room;

    /// <summary>Closes what has opened by itself: advice after a lost boss, and the feasts for new friends.</summary>
    void Read()
    {
        var screen = town.Run.Screen;
        if (screen.Covers.Children.OfType<SixLampsFilm>().Any())
            screen.Tap("GoOn");
        if (screen.Windows.Count > 0)
            screen.Tap(screen.Shows("Down we go!") ? "Down we go!" : screen.Windows[^1].CloseButton.Name);
    }

    /// <summary>Buys on the relic shelf and on the skill board what the tool would buy.</summary>
    void SpendPoints()
    {
        player.StartJourney();
        while (Plan(guild => (IsAffordable: guild.ChooseRelic(out var relic, out _), relic)) is (true, var raised))
        {
            if (raised is null)
                town.Discover();
            else
                town.Raise(raised.Id);
        }
        var floor = (int)town.Run.Look<FloorInfoState>().DeepestReachFloor;
        while (Plan(guild => guild.ChooseCell(floor)) is { } cell)
            town.Furnish(cell.SkillBoardId);
        Plan(guild =>
        {
            guild.SpendPoints(floor); // nothing is left, but all of it counts now
            return guild;
        });
    }

    /// <summary>Lets the player think about what he owns now.</summary>
    T Plan<T>(Func<Balance.Guild, T> think)
    {
        var (relics, cells) = (
            PlayerData.UserLegacyItems.GetAll().ToArray(), PlayerData.UserDungeonSkillBoards.GetAll().ToArray());
        var (relicPoints, skillPoints) = (town.Player.Ap, town.Player.SkillPoint);
        return player.Plan(guild =>
        {
            PlayerData.UserLegacyItems.Update(relics);
            PlayerData.UserDungeonSkillBoards.Update(cells);
            (guild.RelicPoints, guild.SkillPoints) = (relicPoints, skillPoints);
            return think(guild);
        });
    }
}
