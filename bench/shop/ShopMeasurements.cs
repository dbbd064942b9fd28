using OSTREL.InGame;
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

    /// <summary>
    /// From the tap on the market's tab until the first offers can be seen, measured in the same way.
    /// </summary>
    [Measure("market-open")]
    public static IEnumerable<Figure> OpenMarket()
    {
        using var game = new ShopGame();
        game.Open();
        double Visit()
        {
            game.Stage.Play(1);
            game.Stage.Screen.Tap("Market");
            var time = game.ShowUntil(() => game.Stage.Screen.Content!.All().OfType<MarketCardUI>().Any());
            game.Stage.Play(1);
            game.Stage.Screen.Tap("Shop");
            game.ShowUntil("Welcome parcel");
            return time;
        }

        yield return new(Visit(), "ms", "market-open-first");
        yield return new(Enumerable.Range(0, 10).Min(_ => Visit()), "ms");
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
            Stage.PrepareServer();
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

        public double ShowUntil(string text) => ShowUntil(() => Stage.Screen.Shows(text));

        public double ShowUntil(Func<bool> isReached)
        {
            var sum = 0.0;
            do
                sum += Show();
            while (!isReached());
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
