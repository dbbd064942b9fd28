using OSTREL.InGame;
using OSTREL.Localization;

namespace Tests;

static class TutorialPictures
{
    [Picture("tutorial-task")]
    public static Node Task()
    {
        var layout = new InGameLayout();
        var view = new TutorialUI(layout);
        view.Show(new(Localizer.GetString("TUTORIAL_005_TEXT"), CurrentCount: 4, TargetCount: 10));
        new PlayerDataUI(layout).ShowBuff("damage_up", 300, GameTimer.Now);
        return layout;
    }
}
