namespace OSTREL.Common;

/// <summary>
/// Black over everything, or a picture. It takes all presses from the moment it begins to close. When it stays closed
/// for long, it says that the game is still there.
/// </summary>
sealed class Curtain : Overlay
{
    const float SecondsUntilMark = 0.4f, SecondsUntilText = 3;

    /// <summary>Where the words stand below a picture.</summary>
    const float FootOfPicture = 2260;

    readonly LoadingMark mark = new() { Self = Align.Center, IsVisible = false };
    readonly Label text = new("", TextStyle.Strong)
    {
        Self = Align.Center, Margin = (0, 300, 0, 0), Colour = Skin.Mist,
    };

    Motion? waiting, moving;
    float target;
    Task fading = Task.CompletedTask;

    public Curtain()
    {
        Ground = (painter, node) => painter.Fill(node.Box, 0, SKColors.Black);
        (IsLayer, IsVisible, Opacity) = (true, false, 0);
        Children = [mark, text];
    }

    public bool IsOpen => target == 0;

    /// <summary>Seen instead of the dark until the curtain has opened again.</summary>
    public Node? Picture
    {
        get;
        set
        {
            field = value;
            Children = value is null ? [mark, text] : [value, mark, text];
            text.Margin = (0, value is null ? 300 : FootOfPicture, 0, 0);
        }
    }

    /// <summary>
    /// Ends when the curtain is there, or when the time is over because somebody has decided otherwise meanwhile.
    /// </summary>
    public Task Fade(float opacity, TimeSpan time)
    {
        if (target != opacity)
        {
            target = opacity;
            if (time == TimeSpan.Zero)
                Set(opacity == 1);
            else
                fading = Move(opacity, time);
        }
        return fading;
    }

    public void Set(bool isClosed)
    {
        target = isClosed ? 1 : 0;
        moving?.Stop(); // on a busy machine it lags behind the game
        (fading, IsVisible, Opacity) = (Task.CompletedTask, isClosed, target);
        if (!isClosed && Picture is not null)
            Picture = null;
        ShowPatience(isClosed);
    }

    void ShowPatience(bool isClosed)
    {
        // Closing the curtain once more does not begin the wait anew.
        if (isClosed && waiting is not null)
            return;
        waiting?.Stop();
        (waiting, mark.IsVisible, text.Text) = (null, false, "");
        if (isClosed && Screen is { HasMotion: true })
            waiting = Tween(SecondsUntilText, Ease.Linear, part =>
            {
                var isLong = part * SecondsUntilText >= SecondsUntilMark;
                if (isLong && Picture is null && ScreenManager.LongWait?.Invoke() is { } picture)
                {
                    Picture = picture;
                    picture.Tween(0.2f, Ease.Out, share => picture.Opacity = share);
                }
                mark.IsVisible = isLong && Picture is null;
                text.Text = part < 1 ? "" : LocalLocalizer.Localize("COMMON_Common_LIGHTINGLAMPS");
            });
    }

    // The wait is the game's, for a window that nobody sees draws no motion.
    async Task Move(float opacity, TimeSpan time)
    {
        var from = Opacity;
        IsVisible = true;
        moving?.Stop();
        moving = Tween((float)time.TotalSeconds, Ease.Linear, part => Opacity = from + (opacity - from) * part);
        await Frames.Current.RealDelay(time);
        if (target == opacity)
            Set(opacity == 1);
    }
}
