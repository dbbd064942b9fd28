namespace OSTREL.Common;

/// <summary>Tells what is wrong in the player's folder. The text may name the folder: <c>{0}</c>.</summary>
static class FolderNotice
{
    /// <param name="isOver">Whether it has become untrue before anybody has read it.</param>
    public static async Task Tell(
        string title, string text, string answer, CancellationToken cancel = default, Func<bool>? isOver = null)
    {
        ScreenManager.SetFadePanel(false);
        var folder = GameContext.Current.Get<PreferencesStore>().Folder;
        var message = new MessageBox(
            Localizer.GetString(title), Localizer.GetStringFormat(text, folder), Localizer.GetString(answer));
        var reading = message.Ask(GameContext.Current.Get<Screen>());
        await Frames.Current.WaitUntil(() => reading.IsCompleted || isOver?.Invoke() == true, cancel);
        if (!reading.IsCompleted)
            _ = message.Close();
    }
}
