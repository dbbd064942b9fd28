using Loomwork;
using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.InGame;

namespace Bench;

public static class ShellMeasurements
{
    const int Pictures = 600;

    /// <summary>
    /// A picture while a finger throws the list of 10,000 adventurers about, in a real window of 720 x 1280. The list
    /// must not make more cards for that.
    /// </summary>
    [Measure("list-10000")]
    public static IEnumerable<Figure> List()
    {
        using var assets = new Assets(TestContext.Content);
        GameContext.Current = TestContext.Create();
        MasterContent.Load();
        var frames = new Frames();
        SynchronizationContext.SetSynchronizationContext(frames);
        using var window = new GameWindow(assets, "Measurement", new(720, 1280));
        var people = SampleGuild.Create(10_000).ToArray();
        var list = new AdventurerListGroupUI { Find = place => LookOf(people[place]) };
        window.Screen.Content = list;
        list.Show(new(AdventurerListGroupUI.OpenType.Normal, default, default, 0, people.Length, HasFailed: false));
        window.Screen.Step(0);
        var scroll = list.All().OfType<ScrollView>().First();
        var cards = Cards();

        var (times, own) = (new double[Pictures], new double[Pictures]);
        for (var picture = -100; picture < Pictures; picture++)
        {
            var start = Stopwatch.GetTimestamp();
            scroll.Offset += picture % 200 < 150 ? 60 : 5000; // a quick finger, and now and then the bar
            if (picture % 2 == 0)
                frames.Step();
            window.Screen.Step(1 / 60f);
            var made = Stopwatch.GetElapsedTime(start) + window.TimeDraw();
            if (picture < 0)
                continue;
            times[picture] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            own[picture] = made.TotalMilliseconds;
        }
        Array.Sort(times);
        Array.Sort(own);
        yield return new(times[Pictures / 2], "ms");
        yield return new(times[Pictures * 99 / 100], "ms", "list-10000-worst");
        yield return new(own[Pictures / 2], "ms", "list-10000-without-opengl");
        yield return new(cards, "cards", "list-10000-cards");
        yield return new(Cards() - cards, "cards", "list-10000-more-cards");

        int Cards() => list.All().OfType<AdventurerListSlotUI>().Count();
    }

    /// <summary>Kills a program a hundred times while it changes settings. Fails when any are lost.</summary>
    [Measure("killed-settings")]
    public static Figure KilledSettings() => new(SettingsTrial.Run(kills: 100, seed: 7), "changes kept");

    static AdventurerListSlotUI.Look LookOf(UserAdventurerData person) => new(
        person.Id, person.Adventurer!, person.Name, 10, 1234, new("luck", "12"), new("trap_search", "7"), [], 0,
        default, "",
        IsChosen: false, IsStronger: false);
}
