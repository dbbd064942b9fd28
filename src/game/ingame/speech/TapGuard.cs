namespace OSTREL.InGame;

/// <summary>
/// Lies over a window that opens by itself, from its first moment until the finger rests, so that nobody closes unread
/// what has come while he was tapping.
/// </summary>
sealed class TapGuard : Overlay
{
    /// <summary>After so long without a tap the player has seen that there is something to read.</summary>
    const float SecondsOfRest = 1;

    /// <summary>Whoever still taps after that means the window, and must not find its buttons dead.</summary>
    const float MostSeconds = 2;

    /// <summary>After so many rests without a window none will come: what was to be read is out of date.</summary>
    const int MostRests = 4;

    Motion? waiting;
    int rests;
    double? end;

    public TapGuard() => (Left, Right, Top, Bottom, Sound, OnClick) = (0, 0, 0, 0, "", AwaitRest);

    bool HasWindow => Screen?.Windows.Count > 0;

    /// <summary>Until the window is there, every tap is meant for the fight.</summary>
    protected override bool TakesPress => HasWindow;

    protected override void OnEnter() => AwaitRest();

    void AwaitRest()
    {
        waiting?.Stop();
        if (HasWindow)
            end ??= Screen!.Time + MostSeconds;
        var left = (float)(end - Screen!.Time ?? SecondsOfRest);
        waiting = Tween(Math.Clamp(left, 0.01f, SecondsOfRest), Ease.Linear, part =>
        {
            if (part < 1)
                return;
            if (!HasWindow && ++rests < MostRests)
                AwaitRest();
            else
                GiveWay();
        });
    }

    void GiveWay()
    {
        if (Screen?.Windows is [.., var window])
            window.OnOutside = null; // a press beside it may still be meant for the fight
        Parent?.Remove(this);
    }
}
