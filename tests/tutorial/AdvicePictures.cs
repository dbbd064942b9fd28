using OSTREL.InGame;
using OSTREL.Localization;

namespace Tests;

/// <summary>The adviser in the best and in the worst of situations.</summary>
static class AdvicePictures
{
    static readonly Aim Home = new(2, 1, 38, SkillPoints: 0);

    [Picture("advice")]
    public static Node First() => InWindow(new(
        [new(AdviceKind.OpenPlace, 8.7, 1, 4, "Primwyn"), new(AdviceKind.OpenPresents, 0, 8)], IsDue: true, Home,
        BossNeeds: 0));

    [Picture("advice-stuck")]
    public static Node Stuck() => InWindow(new(
        [
            new(AdviceKind.LineUp, 7.2), new(AdviceKind.GoHome, 2.5, 14, SkillPoints: 10),
            new(AdviceKind.CallFriends, 1.8, 3),
        ],
        IsDue: true, new(3, 1, 12, 10), BossNeeds: 26.4));

    [Picture("advice-calm")]
    public static Node Calm() => InWindow(new([], IsDue: false, new(3, 14, 58, 0), BossNeeds: 0));

    [Picture("advice-lost")]
    public static Node Lost() => InWindow(new([], IsDue: false, Home, BossNeeds: 2.9));

    [Picture("advice-worn")]
    public static Node Worn() => InWindow(new(
        [new(AdviceKind.FightBoss, 2.4), new(AdviceKind.GoHome, 0, 14)], IsDue: true, Home, BossNeeds: 0.8));

    [Picture("advice-saving")]
    public static Node Saving() => InWindow(new(
        [new(AdviceKind.RaiseLevels, 3.7, 5, 1, "Tobrin") { IsSoon = true, Level = 25 }],
        IsDue: false, Home, BossNeeds: 0));

    static Window InWindow(Counsel counsel)
    {
        var view = new AdviceUI();
        view.Show(AdviceLooks.Of(counsel));
        var page = ScenePictures.Get("tutorial_detail_reward1");
        Portraits.Finish();
        view.HelpPicture = page.GetAwaiter().GetResult();
        return new(Localizer.GetString("ADVICE_TITLE"), width: 1240) { Body = [view] };
    }
}
