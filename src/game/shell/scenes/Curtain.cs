using Engine;
using Loomwork;

namespace OSTREL.Common;

/// <summary>Black over everything. It takes all presses from the moment it begins to close.</summary>
sealed class Curtain : Overlay
{
    float target;
    Task fading = Task.CompletedTask;

    public Curtain()
    {
        Ground = (painter, node) => painter.Fill(node.Box, 0, SKColors.Black);
        (IsLayer, IsVisible, Opacity) = (true, false, 0);
    }

    public bool IsOpen => target == 0;

    /// <summary>
    /// Ends when the curtain is there, or when the time is over because somebody has decided otherwise meanwhile.
    /// </summary>
    public Task Fade(float opacity, TimeSpan time)
    {
        if (target != opacity)
        {
            target = opacity;
            fading = Move(opacity, time);
        }
        return fading;
    }

    public void Set(bool isClosed)
    {
        target = isClosed ? 1 : 0;
        (fading, IsVisible, Opacity) = (Task.CompletedTask, isClosed, target);
    }

    // The wait is the game's, for a window that nobody sees draws no motion.
    async Task Move(float opacity, TimeSpan time)
    {
        var from = Opacity;
        IsVisible = true;
        _ = Tween((float)time.TotalSeconds, Ease.Linear, part =>
        {
            if (target == opacity)
                Opacity = from + (opacity - from) * part;
        });
        await Frames.Current.RealDelay(time);
        if (target == opacity)
            Set(opacity == 1);
    }
}
