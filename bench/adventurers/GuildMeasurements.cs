using Dapper;
using Loomwork;
using OSTREL.Database.Master;
using OSTREL.InGame;
using OSTREL.Localization;
using OSTREL.Server;

namespace Bench;

/// <summary>A guild of 5,000 at 720 x 1280, in a real window.</summary>
public static class GuildMeasurements
{
    const int People = 5000, Frames = 600;

    /// <summary>From the click on the party's tab until the list shows its people, in the real program.</summary>
    [Measure("people-open")]
    public static Figure Open() => Task.Run(async () =>
    {
        GameContext.Current = new(new Texts());
        using var first = await GameDriver.Start();
        using var game = await Play(first, People);
        var (somebody, times) = (SampleGuild.First, new List<double>());
        for (var time = 0; time < 9; time++)
        {
            await game.Tap("Members");
            var start = Stopwatch.GetTimestamp();
            while (!await game.Shows(somebody))
                await Task.Yield();
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            await Task.Delay(600);
            await game.Press(Key.Escape);
            await Task.Delay(600);
        }
        return new Figure(times.Order().ElementAt(times.Count / 2), "ms");
    }).GetAwaiter().GetResult();

    /// <summary>A frame while the list slides past.</summary>
    [Measure("people-scroll")]
    public static IEnumerable<Figure> Scroll()
    {
        using var assets = new Assets(TestContext.Content);
        using var window = new GameWindow(assets, "Measurement", new(720, 1280));
        GameContext.Current = new(
            Texts.Load(Path.Combine(TestContext.Content, "texts")), window.Screen);
        MasterContent.Load();
        SynchronizationContext.SetSynchronizationContext(new Frames());
        var list = new AdventurerListGroupUI { Find = SampleGuild.Cards(people: 200) };
        window.Screen.Open(new Window("Adventurers") { Body = [list] });
        list.Show(new(AdventurerListGroupUI.OpenType.Normal, default, default, 0, People, HasFailed: false));
        window.Screen.Step(1);
        var scroll = list.All().OfType<ScrollView>().First();
        var times = new double[Frames];
        for (var frame = -100; frame < Frames; frame++)
        {
            var start = Stopwatch.GetTimestamp();
            scroll.Offset += 60; // seven rows a second
            if (window.Screen.Step(1 / 60f))
                window.Draw();
            if (frame >= 0)
                times[frame] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        Array.Sort(times);
        return [new(times[Frames / 2], "ms"), new(times[Frames * 99 / 100], "ms", "people-scroll-slow-frame")];
    }

    /// <summary>A new player in his first room, with the party's tab open and a full house.</summary>
    /// <param name="first">A game that has just started. It goes on in the one that is returned.</param>
    /// <param name="meanwhile">What else befalls the guild between the two, in SQL.</param>
    internal static async Task<GameDriver> Play(GameDriver first, int people, string? meanwhile = null)
    {
        await Newcomer.Begin(first);
        await first.Close();
        using (var work = await new Database(first.Folder).Begin(isWriting: true))
        {
            SampleGuild.Join(work.Db, SampleGuild.Create(people));
            if (meanwhile is not null)
                work.Db.Execute(meanwhile);
            work.Commit();
        }

        var game = await GameDriver.Start(first.Folder, size: "720x1280");
        try
        {
            await Newcomer.Return(game);
            await game.Tap("Party");
            await game.WaitFor("Members");
            return game;
        }
        catch
        {
            game.Dispose();
            throw;
        }
    }
}
