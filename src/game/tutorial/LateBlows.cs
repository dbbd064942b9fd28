namespace OSTREL.InGame;

/// <summary>
/// Lies on a panel that has risen by itself, until the hand that may still be fighting has seen it. A blow that comes
/// so late strikes the monster and buys nothing.
/// </summary>
sealed class LateBlows : Overlay
{
    /// <summary>The panel's way up, and a second to see what is there now.</summary>
    const float SecondsToSee = 1.5f;

    /// <summary>Blows follow each other faster than this. Whoever has found a button takes longer.</summary>
    const float SecondsBetween = 0.5f;

    readonly Action<SKPoint> strike;
    float left = SecondsToSee;
    Motion? waiting;

    /// <param name="strike">With the place on the canvas.</param>
    public LateBlows(Action<SKPoint> strike)
    {
        this.strike = strike;
        (Left, Right, Top, Height, Sound) = (0, 0, 0, InGameLayout.LowEdge - InGameLayout.HighEdge, "");
    }

    protected override bool TakesPress => true;

    // As in the fight, it counts when the finger comes.
    protected override bool TakesDrag => true;

    protected override void OnEnter() => Await();

    protected override void OnDrag(SKPoint point, bool isStart)
    {
        if (!isStart)
            return;
        strike(ToCanvas(point));
        left = Math.Max(left, SecondsBetween);
        Await();
    }

    void Await()
    {
        waiting?.Stop();
        var whole = left;
        waiting = Tween(whole, Ease.Linear, part =>
        {
            left = whole * (1 - part);
            if (part >= 1)
                Parent?.Remove(this);
        });
    }
}
