using System.Diagnostics;
using OSTREL.Town;

namespace Bench;

/// <summary>The shop with the real server behind it, in a real window of 720 x 1280.</summary>
public static class ShopMeasurements
{
    const int Pictures = 400;

    /// <summary>
    /// From the moment in which the curtain is closed until the shelves can be seen: all work of game, server and
    /// window, without the time between two steps.
    /// </summary>
    [Measure("shop-open")]
    public static IEnumerable<Figure> Open()
    {
        using var game = new ShopGame();
        yield return new(game.Open(), "ms", "shop-open-first");
        var best = double.MaxValue;
        for (var again = 0; again < 10; again++)
        {
            game.Close();
            best = Math.Min(best, game.Open());
        }
        yield return new(best, "ms");
    }

    /// <summary>A picture while the longest shelf scrolls.</summary>
    [Measure("shop-scroll")]
    public static IEnumerable<Figure> Scroll()
    {
        using var game = new ShopGame();
        game.Open();
        game.Stage.Play(1);
        game.Stage.Screen.Tap("Items");
        game.ShowUntil("Panacea");
        var list = game.Stage.Screen.Content!.All().OfType<ScrollView>().First(view => !view.IsAcross);
        var times = new double[Pictures];
        for (var picture = -100; picture < Pictures; picture++)
        {
            list.Offset = 1500 + 1500 * MathF.Sin(picture / 60f);
            var time = game.Show();
            if (picture >= 0)
                times[picture] = time;
        }
        Array.Sort(times);
        yield return new(times[Pictures / 2], "ms");
        yield return new(times[Pictures * 99 / 100], "ms", "shop-scroll-worst");
    }

    sealed class ShopGame : IDisposable
    {
        readonly Assets assets = new(TestContext.Content);
        readonly GameWindow window;

        public ShopGame()
        {
            window = new(assets, "Measurement", new(720, 1280));
            Stage = new HallStage(screen: window.Screen).Start();
            Stage.Play(1);
        }

        public HallStage Stage { get; }

        /// <returns>What it took, in milliseconds.</returns>
        public double Open()
        {
            Stage.Screen.Tap("Guild shop");
            while (Stage.Get<MintContentsLayout>().Hall.IsVisible)
                Stage.Step();
            return ShowUntil("Welcome parcel");
        }

        public void Close()
        {
            Stage.Play(1);
            Stage.Go("Back");
            Stage.Play(1);
        }

        public double ShowUntil(string text)
        {
            var sum = 0.0;
            do
                sum += Show();
            while (!Stage.Screen.Shows(text));
            return sum + Show();
        }

        /// <summary>One step of the game and its picture.</summary>
        public double Show()
        {
            var start = Stopwatch.GetTimestamp();
            Stage.Step();
            if (window.Screen.Step(0))
                window.Draw();
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }

        public void Dispose()
        {
            Stage.Dispose();
            assets.Dispose();
        }
    }
}
