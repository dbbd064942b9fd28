namespace Engine;

/// <summary>Shows a battle below the interface.</summary>
public sealed class BattleStage(Battle battle, WindowCanvas canvas) : IStage
{
    SKSizeI drawnSize;

    /// <summary>It grows when the panel goes down.</summary>
    public SKRect Area { get; set; } = new(0, 0, 1440, 830);

    /// <summary>20 are enough while everybody only breathes.</summary>
    public int Rate { get; set; } = 30;

    /// <summary>The time by which the actors move; the game's own, if its steps decide about them.</summary>
    public Func<float>? Clock { get; set; }

    /// <summary>What flies through the air at a moment.</summary>
    public Func<float, (IEnumerable<Spark> Sparks, IEnumerable<Coin> Coins)> Air { get; set; } = _ => ([], []);

    public void Draw(SKSizeI size, double time)
    {
        if (size != drawnSize)
            battle.Resize(size.Width, size.Height);
        drawnSize = size;
        battle.Upload();
        var now = Clock?.Invoke() ?? (float)time;
        var (sparks, coins) = Air(now);
        battle.Draw(now, sparks, coins);
    }

    public void Show(SKRectI place, int windowHeight) => canvas.Show(windowHeight, place.Left, place.Top);
}
