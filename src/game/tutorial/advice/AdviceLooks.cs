namespace OSTREL.InGame;

/// <summary>How the adviser's words and pictures stand in his window.</summary>
static class AdviceLooks
{
    public static AdviceUI.Look Of(Counsel counsel)
    {
        var tips = counsel.Best.Select(advice => new AdviceUI.Tip(
            IconOf(advice.Kind), AdviceWords.NumberOf(advice),
            advice.IsSoon ? Localizer.GetString("ADVICE_SOON_TITLE") : AdviceWords.TitleOf(advice.Kind),
            AdviceWords.TextOf(advice, isMarked: true), GoOf(advice))).ToArray();
        // Whoever had better go home now is not told what lies further ahead.
        if (counsel.Aim is not { IsFar: false } aim)
            return new("", "", "", 0, "", tips);
        var way = AdviceWords.CountsAlong(aim)
            ? FloorInfoData.ROOMS_PER_FLOOR
            : FloorInfoData.CalculateCurrentRoom(aim.Floor, aim.Room) - 1;
        return new(
            aim.SkillPoints > 0 ? "skill_point" : "portal_town", AdviceWords.NameOf(aim), AdviceWords.WayTo(aim),
            (float)(double)((way - aim.RoomsLeft) / way), AdviceWords.BossOf(counsel), tips);
    }

    static string GoOf(Advice advice) => AdviceRunner.PlaceOf(advice) is { Tab: var tab }
        ? Localizer.GetStringFormat("ADVICE_GO_TAB", FooterUI.NameOf(tab))
        : Localizer.GetString(advice.Kind == AdviceKind.FightBoss ? "INGAME_StageInfoUI_BOSS" : "ADVICE_GO");

    static string IconOf(AdviceKind kind) => kind switch
    {
        AdviceKind.FightBoss => "boss",
        AdviceKind.CallFriends or AdviceKind.OpenPlace => "adventurer",
        AdviceKind.RaiseLevels or AdviceKind.RaiseEverybody => "damage_up",
        AdviceKind.RaiseMaster => "passive_tap",
        AdviceKind.LearnSkill or AdviceKind.RaiseSkills or AdviceKind.UseSkills or AdviceKind.TeachFriend =>
            "skill_all",
        AdviceKind.TrainFriend => "exp",
        AdviceKind.FillMp => "mp",
        AdviceKind.LineUp => "auto",
        AdviceKind.Cure => "potion_cure",
        AdviceKind.DiscoverRelic => "tab_relic",
        AdviceKind.GoHome => "portal_town",
        AdviceKind.FurnishRoom => "skill_point",
        AdviceKind.OpenPresents => "menu_inbox",
        AdviceKind.MeetNewcomers => "box_candidates",
        AdviceKind.OpenChests => "box_wood",
        _ => "menu_reward",
    };
}
