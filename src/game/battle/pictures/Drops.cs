using System.Numerics;

namespace OSTREL.InGame;

/// <summary>What bursts from enemies and chests.</summary>
static class Drops
{
    const float Flying = 0.45f;

    static readonly Vector3 Gleam = new(1, .85f, .4f);

    /// <summary>Coins fly, lie for a moment, and then rise to the player's purse at the upper left.</summary>
    public static void Gold(FightPicture fight, Vector3 from, int count, bool isGolden = false)
    {
        var seed = (int)(fight.Now * 1000);
        // A heap is there to be looked at. A handful must not hide the next enemy.
        var falling = count > 20 ? 0.8f : 0.25f;
        SE.Play(SEType.CoinDrop, falling + Flying);
        fight.Play(falling + Flying + 0.2f, clock =>
        {
            var number = 0;
            foreach (var coin in Coins.Burst(from, Math.Min(clock, falling), count, isGolden ? 1.3f : 1, seed))
            {
                var way = Math.Clamp((clock - falling - number++ % 8 * 0.025f) / Flying, 0, 1);
                if (way >= 1)
                    continue;
                var at = Vector3.Lerp(coin.At, fight.Purse, way * way);
                fight.Coins.Add(coin with { At = at, Spin = coin.Spin + way * 2 });
                if (isGolden && number % 4 == 0)
                    fight.Sparks.Add(new(at, .7f, Gleam, .8f, Glow.Star, clock * 90 + number * 20));
            }
        });
    }

    /// <summary>It flies to where the player finds it again, which hops.</summary>
    public static async Task Prize(Node layer, Node prize, SKPoint from, Node goal)
    {
        (prize.Left, prize.Top) = (from.X, from.Y);
        layer.Add(prize);
        var way = goal.ToCanvas(new(goal.Size.Width / 2, 0)) - from - new SKPoint(prize.Width / 2, 0);
        await prize.Tween(0.6f, Ease.Linear, part =>
            prize.Shift = new(way.X * part, way.Y * part * part));
        layer.Remove(prize);
        _ = goal.Hop();
    }

    /// <summary>They pop out as signs of the event and fade away upwards.</summary>
    public static void EventPoints(FightPicture fight, Node layer, Vector3 from, int count)
    {
        var middle = fight.Find(from);
        for (var number = 0; number < Math.Min(count, 24); number++)
        {
            var (sin, cos) = MathF.SinCos(number * 2.4f - MathF.PI / 2);
            var reach = 70 + 24 * MathF.Sqrt(number) * 2;
            var icon = new Icon("treasure_point", 72) { Left = middle.X - 36, Top = middle.Y - 36, IsInert = true };
            layer.Add(icon);
            _ = Fly(icon, new(cos * reach, sin * reach));
        }

        static async Task Fly(Icon icon, SKPoint way)
        {
            await icon.Tween(1.4f, Ease.Linear, part =>
            {
                var out_ = Ease.Out(Math.Min(1, part * 2.5f));
                icon.Shift = new(way.X * out_, way.Y * out_ - 260 * Math.Max(0, part - 0.5f));
                icon.Opacity = Math.Min(1, (1 - part) * 3);
            });
            icon.Parent?.Remove(icon);
        }
    }
}
