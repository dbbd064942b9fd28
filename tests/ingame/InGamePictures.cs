using OSTREL.InGame;
using OSTREL.Localization;

namespace Tests;

static class InGamePictures
{
    [Picture("welcome-back")]
    public static Node WelcomeBack()
    {
        var view = new WelcomeBackUI();
        view.Set("8 h 12 min", 37, "48.2M");
        _ = view.Celebrate();
        return InWindow(view, "INGAME_WelcomeBackUI_TITLE");
    }

    [Picture("boss-tip")]
    public static Node BossTip() => InWindow(
        new BossFailedTipWindowUI().With(view => view.Show(gain: 26)), "INGAME_BossFailed_TIP_TITLE");

    static Window InWindow(Node view, string title) => new(Localizer.GetString(title), width: 1040) { Body = [view] };
}
