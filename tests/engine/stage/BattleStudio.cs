namespace Tests;

/// <summary>One moment of a battle, painted without a window.</summary>
static class BattleStudio
{
    public delegate (IEnumerable<Spark>? Sparks, IEnumerable<Coin>? Coins) Direct(Battle battle, float now);

    public static SKImage Draw(string room, string pattern, int width, int height, Direct direct)
    {
        const float now = 10;
        using var canvas = new PaperCanvas();
        using var battle = new Battle(canvas);
        battle.Resize(width, height);
        battle.Enter(room, pattern);
        var (sparks, coins) = direct(battle, now);
        battle.Finish();
        battle.Draw(now, sparks, coins);
        return canvas.Snapshot();
    }
}
