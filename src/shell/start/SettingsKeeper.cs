namespace OSTREL.Common;

/// <summary>
/// The key to a guest's guild lies in the settings. While the disk does not take them, they are written again and
/// again, and the player knows that he must not leave.
/// </summary>
static class SettingsKeeper
{
    static readonly TimeSpan Pause = TimeSpan.FromSeconds(2), UntilReminder = TimeSpan.FromMinutes(5);

    public static void Begin(PreferencesStore settings)
    {
        Frames.Current.Forget(() => KeepTrying(settings));
        Frames.Current.Forget(() => TellWhileUnsaved(settings));
    }

    static async Task KeepTrying(PreferencesStore settings)
    {
        while (true)
        {
            await Frames.Current.RealDelay(Pause);
            settings.Save();
        }
    }

    static async Task TellWhileUnsaved(PreferencesStore settings)
    {
        while (true)
        {
            await Frames.Current.WaitUntil(() => !settings.IsSaved);
            await Frames.Current.RealDelay(Pause * 2); // it may be over by then
            if (settings.IsSaved)
                continue;
            await FolderNotice.Tell(
                "START_Unsaved_TITLE", "START_Unsaved_TEXT", "COMMON_Common_OK", isOver: () => settings.IsSaved);
            await Frames.Current.RealDelay(UntilReminder);
        }
    }
}
