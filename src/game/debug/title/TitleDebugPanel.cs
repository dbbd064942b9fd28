using OSTREL.Title;

namespace OSTREL.DEBUG;

/// <summary>Puts the developers' button onto every title that opens.</summary>
static class TitleDebugPanel
{
    public static async Task Watch()
    {
        for (var known = default(Scene); ;)
        {
            await Frames.Current.WaitUntil(() => FindTitle() is { } title && title != known);
            (known = FindTitle())!.Add(new TitleDebugPanelAccessUI(TitleDebugPanelAccessUI.CornerType.RightTop)
            {
                OnOpen = Open,
            });
        }
    }

    static Scene? FindTitle() =>
        GameContext.Current.Get<Screen>().Content?.Children.OfType<Scene>()
            .LastOrDefault(scene => scene.Name == "Title");

    static void Open()
    {
        var panel = new TitleDebugPanelUI();
        panel.OnGuestAccountDeleteButton.Listen(_ => DeleteGuest(panel));
        panel.OnConsoleButton.Listen(_ => DebugConsole.Open());
        _ = GameContext.Current.Get<Screen>().Open(panel);
    }

    /// <summary>The next start is that of somebody who has never played here.</summary>
    static void DeleteGuest(Window panel)
    {
        GuestContents.RemoveCryptoPrefs();
        LastPlayer.Leaves();
        _ = panel.Close();
        _ = SceneLoader.ReloadScene(needsFade: true);
    }
}
