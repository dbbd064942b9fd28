using OSTREL.InGame;
using OSTREL.Localization;

namespace Tests;

static class InGamePictures
{
    [Picture("welcome-back")]
    public static Node WelcomeBack()
    {
        var view = new WelcomeBackUI();
        view.Set(Localizer.GetStringFormat(
            "INGAME_WelcomeBackUI_AWAY", IdleRewardRunner.TimeText(new TimeSpan(8, 12, 0))), 37, "48.2M");
        view.ShowSales(new(
            "adventurer", 2, "Rosalind, Gold Key ×3", [new(AssetType.MATIC, "7.12"), new(AssetType.UT, "5.41")]));
        _ = view.Celebrate();
        return InWindow(view, "INGAME_WelcomeBackUI_TITLE");
    }

    static Window InWindow(Node view, string title) => new(Localizer.GetString(title), width: 1040) { Body = [view] };
}
