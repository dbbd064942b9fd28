namespace OSTREL.InGame;

/// <summary>
/// Lies over a window that has opened by itself until the finger rests, so that nobody closes unread what has come
/// while he was tapping.
/// </summary>
sealed class TapGuard : Overlay
{
    /// <summary>So long nobody taps who has seen that there is something to read.</summary>
    const float SecondsOfRest = 1;

    readonly Window window;
    Motion? waiting;

    public TapGuard(Window window)
    {
        (this.window, Left, Right, Top, Bottom, Sound) = (window, 0, 0, 0, 0, "");
        OnClick = AwaitRest;
    }

    protected override void OnEnter()
    {
        window.OnOutside = null; // a press beside it may still be meant for the fight
        AwaitRest();
    }

    void AwaitRest()
    {
        waiting?.Stop();
        waiting = Tween(SecondsOfRest, Ease.Linear, part =>
        {
            if (part == 1 || Screen?.Windows.Contains(window) != true)
                Parent?.Remove(this);
        });
    }
}
