using OSTREL.InGame;
using OSTREL.Localization;

namespace Tests;

/// <summary>The guild master's side of the dungeon, next to the design's screens 03 and 15.</summary>
static class PlayerPictures
{
    [Picture("player-tab")]
    public static Node Tab() => Scene(isLow: false);

    [Picture("player-tab-low")]
    public static Node LowTab() => Scene(isLow: true);

    [Picture("player-tab-new")]
    public static Node NewPlayer() => Scene(isLow: false, isNew: true);

    [Picture("mp-recovery")]
    public static Node MpRecovery() => MpRecovery(bottles: 2);

    [Picture("mp-recovery-none")]
    public static Node MpRecoveryWithout() => MpRecovery(bottles: 0);

    static Node MpRecovery(int bottles)
    {
        var view = new MpRecoveryUI(Localizer.GetString("ITEM_401_NAME"));
        view.MpStatusUI.Show(new(95, 140, 4));
        view.Show(new(bottles, IsFull: false, HasShop: true, Price: "4.00"));
        return InWindow(view, "INGAME_Popup_MpRecovery_Title_TEXT");
    }

    [Picture("profile")]
    public static Node Profile()
    {
        var view = new PlayerProfileUI();
        view.Show("Marielle", "edd7989f47558a310bfa1bf41b68fb6a");
        return InWindow(view, "INGAME_PlayerProfileUI_TITLE");
    }

    [Picture("options")]
    public static Node Options()
    {
        var view = new OptionMainUI();
        view.Show(new(IsGuest: true, "edd7989f47558a310bfa1bf41b68fb6a", CallsForAccount: true));
        return InWindow(view, "INGAME_OptionMainUI_OPTION");
    }

    [Picture("options-game")]
    public static Node GameSettings()
    {
        var view = new OptionGameSettingsUI();
        view.Show(7, 4, Locale.English, isCalm: true, asks: true, isFull: false);
        return InWindow(view, "INGAME_OptionMainUI_GAMESETTINGS");
    }

    [Picture("options-reminders")]
    public static Node Reminders() =>
        InWindow(
            new OptionNoticeSettingsUI([true, true, true, false], needsGame: true),
            "INGAME_OptionMainUI_NOTICESETTINGS");

    [Picture("options-help")]
    public static Node Help() => InWindow(new OptionHelpSupportUI(), "INGAME_OptionMainUI_HELPANDSUPPORT");

    [Picture("options-account")]
    public static Node Account()
    {
        var view = new OptionAccountMigrationRewardUI();
        view.Show(new(Localizer.GetString("ITEMBOX_302_NAME"), "ItemBox_302", 2, "×1"));
        return InWindow(view, "INGAME_GUEST_ACCOUNT_REGISTER_POPUP_TITLE");
    }

    [Picture("options-my-account")]
    public static Node MyAccount() =>
        InWindow(new OptionAccountUI("olga.the.unhurried@example.com"), "INGAME_OptionMainUI_ACCOUNTPAGE");

    [Picture("options-register")]
    public static Node Register() => InWindow(new OptionAccountMigrationUI(), "TITLE_Common_REGISTER");

    [Picture("options-delete")]
    public static Node Delete() =>
        InWindow(new OptionAccountDeleteConfirmUI(), "INGAME_AccountDeleteConfirmUI_TITLE");

    [Picture("options-delete-form")]
    public static Node DeleteForm() => InWindow(new OptionAccountDeleteUI(), "INGAME_AccountDeleteConfirmUI_TITLE");

    [Picture("options-licences")]
    public static Node Licences() => InWindow(new CopyrightUI(), "COMMON_Common_COPYRIGHT");

    static Window InWindow(Node view, string title) => new(Localizer.GetString(title), width: 1160) { Body = [view] };

    static InGameLayout Scene(bool isLow, bool isNew = false)
    {
        var layout = new InGameLayout();
        layout.Insert(0, new Picture
        {
            File = isLow ? "art/high-crypt.jpg" : "art/high-library.jpg", Left = 0, Top = 0, Width = 1440,
            Height = isLow ? 2100 : 830,
        });
        var footer = new FooterUI(layout);
        footer.SliderWindowAnim(0, isLow);
        var side = new SideCommonUI(layout);
        side.SetInBoxReadMark(3);
        side.ShowAdvice(isNew);
        var head = new PlayerDataUI(layout);
        head.Show(isNew ? new(130, 0, 0, IsTaught: false) : new(48.2e6, 1284.5, 12.04, IsTaught: true));
        footer.Window.Add(isNew ? NewTab() : OldTab());
        return layout;
    }

    static PlayerInfoUI OldTab()
    {
        var view = NewView();
        view.Show(new(new(476.2e3, Lent: "3"), 99, 2, HasNewBox: true, 38));
        view.ShowBoxes(14);
        view.Mp.Show(new(95, 140, 4));
        view.Status.Show(new(
            "Marielle", 524, 380e3, new(525, 92e3), new(Offer.Payable, 10, 1.34e6, 8.2e3), Leap: new(550, 1.2e6),
            LeapPrice: 8.4e6));
        view.SkillsHead.Show(new(Growing: 3, IsLearning: false, 6.42e6, MustChoose: true));
        view.SkillBoard.SetSkillPointValue(3, 10);
        view.Prestige.Show(new(
            default, "+670", "+42.50", "+1", "+1", "", Localizer.GetString("INGAME_Common_RETURNTOTOWN"),
            true, "", false));
        ActiveSkillSlotUI.Look[] slots =
        [
            new(SkillState.Ready, 25, IsNeeded: true), new(SkillState.Running, 30, 0.6f, 18),
            new(SkillState.Cooling, 40, 0.7f, 1),
            new(SkillState.TooLittleMp, 145), new(SkillState.Locked, 50, NeedLevel: 600),
        ];
        PlayerActiveSkillUI.Look[] rows =
        [
            new(12, 25, 25, "Critical damage <b>x140</> <good>→ x152</>", "Critical chance +25%"),
            new(8, 30, 34, "All gold <b>x6</> <good>→ x6.4</>", "Lasts 30 s"),
            new(4, 40, 42, "Tap damage <b>x9</> <good>→ x10</>", "Lasts 30 s"),
            new(20, 145, 145, "Adventurer damage <b>x1.23M</>", "Attack speed x2"),
            new(0, 50, 50, "Mirror Blade <b>x3</>", "Lasts 30 s"),
        ];
        LevelOffer[] offers =
        [
            new(Offer.Payable, 1, 2.1e6), new(Offer.Payable, 10, 2.85e6), new(Offer.TooDear, 1, 330e6),
            new(Offer.Maximum, 0, 0), new(Offer.TooDear, 1, 3e6, NeedLevel: 600),
        ];
        for (var i = 0; i < 5; i++)
        {
            view.Slots[i].Show(slots[i]);
            view.Skills[i].Show(rows[i]);
            view.Skills[i].Show(offers[i]);
        }
        return view;
    }

    static PlayerInfoUI NewTab()
    {
        var view = NewView();
        view.Show(new(new(3), 0, 0, HasNewBox: false, 0));
        view.ShowBoxes(0);
        view.Mp.Show(new(0, 0, 4));
        view.Status.Show(new("Marielle", 1, 2, new(10, 38), new(Offer.Payable, 1, 5, 1)));
        view.SkillBoard.SetSkillPointValue(0, 0);
        view.Prestige.Show(new(
            default, "+1", "+0", "+0", "+0", "", Localizer.GetStringFormat("TUTORIAL_Lock_TEXT", 2, 1), false, "",
            false, IsEarly: true, IsUnknown: true));
        int[] levels = [10, 30, 60, 100, 150];
        for (var i = 0; i < 5; i++)
        {
            view.Slots[i].Show(new(SkillState.Locked, 20, NeedLevel: levels[i]));
            view.Skills[i].Show(
                new PlayerActiveSkillUI.Look(0, 20, 20, "Critical damage <b>x5</>", "Critical chance +25%"));
            view.Skills[i].Show(i == 0
                ? new LevelOffer(Offer.Unlock, 1, 200, IsNew: true)
                : new LevelOffer(Offer.TooDear, 1, 200, NeedLevel: levels[i]));
        }
        return view;
    }

    static PlayerInfoUI NewView() => new([.. Enumerable.Range(1, 5).Select(id => new PlayerInfoUI.Skill(
        $"PlayerActiveSkill_{id:000}", Localizer.GetString($"ACTIVE_SKILL_{id:000}_NAME")))]);
}
