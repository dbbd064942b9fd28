namespace OSTREL.Common;

/// <summary>
/// Reminders of this computer. While the game runs, a due one appears in the window and, where the desktop
/// has a notification service, there as well. When the game closes, the desktop's session keeps the others.
/// </summary>
public static class LocalPushNotification
{
    public enum NortificationChannelId
    {
        RETERN_TO_TOWN_NOTIFICATION, MP_RESTORED_NOTIFICATION, ITEMBOX_NOTIFICATION, RECOVERY_STATUS_EFFECT_NOTIFICAION,
    }

    readonly record struct Reminder(string Title, string Message, DateTime Due, NortificationChannelId Channel);

    sealed class State
    {
        public CancellationTokenSource Scheduled = new();
        public readonly List<Reminder> Waiting = [];

        public State() => GameContext.Current.GetOrAdd<Closing>().Before(() => Task.WhenAll(Waiting.Select(reminder =>
            GameContext.Current.GetOrAdd<SessionReminders>().Keep(
                reminder.Title, reminder.Message, reminder.Due - GameTimer.Now, reminder.Channel))));
    }

    /// <param name="badgeCount">For systems that count on the game's icon.</param>
    /// <param name="elapsedTime">Seconds from now. Time in which the machine sleeps counts.</param>
    public static void AddSchedule(
        string title, string message, int badgeCount, int elapsedTime, NortificationChannelId channelId)
    {
        var state = GameContext.Current.GetOrAdd<State>();
        var reminder = new Reminder(title, message, GameTimer.Now.AddSeconds(elapsedTime), channelId);
        state.Waiting.Add(reminder);
        var scheduled = state.Scheduled.Token;
        Frames.Current.Forget(async () =>
        {
            await Frames.Current.WaitUntil(() => GameTimer.Now >= reminder.Due, scheduled);
            state.Waiting.Remove(reminder);
            Log.Info($"Notification on {channelId} ({badgeCount}).");
            GameContext.Current.GetOrAdd<DesktopNotifier>().Show(title, message, channelId);
            if (GameContext.Current.Find<Screen>() is not { } screen)
                return;
            if (screen.Speaker is { } speak)
                speak("bell", title, message);
            else
            {
                // Several may be due at once when the machine has slept.
                while (screen.HasToast)
                    await Frames.Current.WaitUntil(() => !screen.HasToast, default);
                await screen.ShowToast(title, "bell", message);
            }
        });
    }

    public static void AllClear()
    {
        var state = GameContext.Current.GetOrAdd<State>();
        state.Scheduled.Cancel();
        state.Scheduled = new();
        state.Waiting.Clear();
    }

    /// <summary>The game is open again, and reminds by itself.</summary>
    public static void TakeBack()
    {
        AllClear();
        Frames.Current.Forget(GameContext.Current.GetOrAdd<SessionReminders>().TakeBack);
    }
}
