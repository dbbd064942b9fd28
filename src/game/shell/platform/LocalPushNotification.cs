namespace OSTREL.Common;

/// <summary>
/// Reminders of this computer. While the game runs, a due one appears as a banner in the window and, where the desktop
/// has a notification service, there as well.
/// </summary>
public static class LocalPushNotification
{
    public enum NortificationChannelId
    {
        RETERN_TO_TOWN_NOTIFICATION, MP_RESTORED_NOTIFICATION, ITEMBOX_NOTIFICATION, RECOVERY_STATUS_EFFECT_NOTIFICAION,
    }

    sealed class State
    {
        public CancellationTokenSource Scheduled = new();
    }

    /// <param name="badgeCount">For systems that count on the game's icon.</param>
    /// <param name="elapsedTime">Seconds from now. Time in which the machine sleeps counts.</param>
    public static void AddSchedule(
        string title, string message, int badgeCount, int elapsedTime, NortificationChannelId channelId)
    {
        var due = GameTimer.Now.AddSeconds(elapsedTime);
        var scheduled = GameContext.Current.GetOrAdd<State>().Scheduled.Token;
        Frames.Current.Forget(async () =>
        {
            await Frames.Current.WaitUntil(() => GameTimer.Now >= due, scheduled);
            Log.Info($"Notification on {channelId} ({badgeCount}).");
            GameContext.Current.GetOrAdd<DesktopNotifier>().Show(title, message, channelId);
            if (GameContext.Current.Find<Screen>() is { } screen)
                await new BannerUI(title, message).Play(screen);
        });
    }

    public static void AllClear()
    {
        var state = GameContext.Current.GetOrAdd<State>();
        state.Scheduled.Cancel();
        state.Scheduled = new();
    }
}
