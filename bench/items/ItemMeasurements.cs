/*
 * Measures bag, shelf and box opening with far more things than a usual player has. Open and
 * Scroll work on a FullBag, which puts a run of the game into a real window and fills save, item
 * table and state before anything is timed. OpenHundred does without a window and asks a server
 * stage, whose database gets its boxes from the same Fill. The figures are medians, apart from the
 * worst scrolling picture and the count of boxes opened in the trial that kills the game.
 */
using Dapper;
using Engine;
using OSTREL.Api;
using OSTREL.InGame;

namespace Bench;

/// <summary>A bag with 500 different things, a shelf with 10,000 boxes, and a hundred of them opened at once.</summary>
public static class ItemMeasurements
{
    const int Things = 500, Boxes = 10_000, Pictures = 400;

    /// <summary>From the press until the window stands, for the slower of bag and shelf.</summary>
    [Measure("inventory-open")]
    public static Figure Open()
    {
        using var stage = new FullBag();
        // Both are timed one after the other on the same stage, which works because TimeToOpen
        // closes each window it has opened.
        return new(Math.Max(
            stage.TimeToOpen(new InGameInventoryItemRunner.OpenInventoryUIMessage(IsSellMode: false)),
            stage.TimeToOpen(new InGameInventoryItemRunner.OpenItemBoxUIMessage())), "ms");
    }

    /// <summary>A picture while the bag scrolls.</summary>
    [Measure("inventory-scroll")]
    public static IEnumerable<Figure> Scroll()
    {
        using var stage = new FullBag();
        stage.Run.Send(new InGameInventoryItemRunner.OpenInventoryUIMessage(IsSellMode: false));
        // The window has to stand before the next line can take the last one and look for its
        // scroll view.
        stage.Run.Play(1);
        var scroll = stage.Run.Screen.Windows[^1].All().OfType<ScrollView>().First();
        var times = new double[Pictures];
        // The first hundred pictures warm up and are not noted.
        for (var picture = -100; picture < Pictures; picture++)
        {
            var start = Stopwatch.GetTimestamp();
            // Swings between 0 and 6000. A full swing takes about 377 pictures, so the 400 that
            // count see the whole way down and up.
            scroll.Offset = 3000 + 3000 * MathF.Sin(picture / 60f);
            stage.Show();
            if (picture >= 0)
                times[picture] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        Array.Sort(times);
        yield return new(times[Pictures / 2], "ms");
        yield return new(times[Pictures * 99 / 100], "ms", "inventory-scroll-worst");
    }

    /// <summary>A hundred boxes at the server, from the question to the answer.</summary>
    [Measure("open-hundred")]
    public static Figure OpenHundred()
    {
        using var server = new ServerStage();
        server.SignIn();
        var run = server.Ask<DungeonEnterResponse>(() => ApiList.DungeonEnter(1, default)).UserDungeon.Id;
        // Fill only writes the SQL; here it runs in a writing transaction of the server's
        // database, and without the commit there would be no boxes to open.
        FullBag.Fill(sql =>
        {
            using var work = server.Database.Begin(isWriting: true).Result;
            work.Db.Execute(sql);
            work.Commit();
        });
        // Warm-up and measurement make 80 calls, 8,000 boxes at a hundred each, out of the 10,000
        // that were filled in. More runs need more boxes.
        return Measure.Time(
            () => server.Ask<ItemBoxOpenResponse>(
                () => ApiList.ItemBoxOpenMultiple(run, 1, 100, useKey: false, default)),
            runs: 40);
    }

    /// <summary>In a real window of 720 x 1280.</summary>
    sealed class FullBag : IDisposable
    {
        readonly Assets assets = new(TestContext.Content);
        readonly GameWindow window;
        readonly TownStage stage;

        public FullBag()
        {
            GameContext.Current = TestContext.Create();
            window = new(assets, "Measurement", new(720, 1280));
            var run = new RunStage(screen: window.Screen);
            // Boxes go into the save before the run starts on the next line.
            run.Write(db => Fill(sql => db.Execute(sql)));
            stage = new(run.Start());
            // As many kinds as no table has yet.
            var kinds = OSTREL.Database.Master.MasterData.Item;
            var first = kinds.FirstData;
            // Copies of the first item under ids 10,000 to 10,499, with the icons of the first
            // twenty rows in turn: 10,000 gets that of row 0, 10,021 that of row 1.
            for (var id = 10_000u; id < 10_000 + Things; id++)
                kinds.AddOrUpdateData(first with { Id = id, IconName = kinds.GetAll()[(int)id % 20].IconName });
            // Replaces what the player owns by one entry for each new kind, so place 0 points to
            // item 10,000. The kinds must be in the table by then.
            Run.Change<InGameInventoryItemRunner.ItemsState>((ref state) => state.Items =
            [
                .. Enumerable.Range(0, Things).Select(place => new OSTREL.Database.UserItemData
                {
                    Id = (uint)place + 1, ItemId = (uint)(10_000 + place), Count = $"{place}",
                }),
            ]);
            Run.Play(1);
        }

        public RunStage Run => stage.Run;

        /// <summary>
        /// One frame as the game would show it: the screen is drawn only when its step says that
        /// there is something to draw.
        /// </summary>
        public void Show() => Run.Act(() =>
        {
            if (window.Screen.Step(1 / 60f))
                window.Draw();
        });

        /// <summary>Boxes of all kinds that the dungeon knows.</summary>
        public static void Fill(Action<string> execute) => execute(
            $"""
            WITH RECURSIVE box(number) AS (SELECT 1 UNION ALL SELECT number + 1 FROM box WHERE number < {Boxes})
            INSERT INTO user_item_box (user_id, item_box_id) SELECT 1, iif(number % 20, 1, 1 + number / 20 % 5) FROM box
            """);

        /// <summary>
        /// Returns the median of 15 openings in milliseconds. No window may be open at the start,
        /// or the wait would be over before the message has done anything.
        /// </summary>
        public double TimeToOpen<M>(M message) where M : struct, Loomwork.IMessage
        {
            var times = Enumerable.Range(0, 15).Select(_ =>
            {
                var start = Stopwatch.GetTimestamp();
                Run.Send(message);
                while (Run.Screen.Windows.Count == 0)
                    Run.Step();
                // The first picture of the window belongs to the time.
                Show();
                var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
                Run.Act(() => Run.Screen.PressKey(Key.Escape));
                // Lets the window close, so that the next round again begins with none.
                Run.Play(0.5f);
                return time;
            }).Order().ToArray();
            return times[times.Length / 2];
        }

        public void Dispose()
        {
            // The stage goes first, while the assets that its screen draws with are still there.
            stage.Dispose();
            assets.Dispose();
        }
    }

    /// <summary>
    /// Kills server and game two hundred times while boxes are opened. Fails when a box or a prize is lost.
    /// </summary>
    [Measure("killed-openings")]
    public static Figure Kill() => new(BoxKillTrial.Run(kills: 200, seed: 3).GetAwaiter().GetResult(), "boxes opened");
}
