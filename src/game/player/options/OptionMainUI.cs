namespace OSTREL.InGame;

/// <summary>The way to all that has nothing to do with the dungeon.</summary>
public sealed class OptionMainUI : Column
{
    /// <summary>Why the player leaves. The name goes along with the last report.</summary>
    public enum LogOutType { LogOut, ChangeLanguage, AccountMigration }

    /// <param name="IsGuest">He may still give his guild an owner.</param>
    /// <param name="HasNews">It is time to tell him so.</param>
    /// <param name="SupportCode">By which those who help him find his guild.</param>
    public readonly record struct Look(bool IsGuest, bool HasNews, string SupportCode);

    readonly Button gameSettings = Way("INGAME_OptionMainUI_GAMESETTINGS", "menu_options");
    readonly Button notices = Way("INGAME_OptionMainUI_NOTICESETTINGS", "bell");
    readonly Button helpSupport = Way("INGAME_OptionMainUI_HELPANDSUPPORT", "help");
    readonly Button accountPage = Way("INGAME_OptionMainUI_ACCOUNTPAGE", "user");
    readonly Button migration = new(Localizer.GetString("INGAME_OptionMainUI_ACCOUNT"), icon: "shield");
    readonly Badge badge = new();
    readonly Overlay account;
    readonly CodeUI supportCode = new("INGAME_OptionMainUI_SUPPORTCODE");

    public OptionMainUI()
    {
        supportCode.OnCopy.Listen(_ => Copy());
        account = new() { Children = [migration, badge] };
        Gap = 28;
        Children =
        [
            gameSettings, notices, accountPage, helpSupport, account,
            supportCode,
            new WebLinks(),
            new Label($"{GameStatus.GameName} {GameStatus.GameVersion}", TextStyle.Caption)
            {
                Colour = Skin.Text2, TextAlign = Align.Center,
            },
        ];
    }

    public Listenable<Unit> OnGameSettingsButtonClick => gameSettings.ToListenable();
    public Listenable<Unit> OnNoticeSettingsButtonClick => notices.ToListenable();
    public Listenable<Unit> OnAccountButtonClick => accountPage.ToListenable();
    public Listenable<Unit> OnHelpSupportButtonClick => helpSupport.ToListenable();
    public Listenable<Unit> OnAccountMigrationButtonClick => migration.ToListenable();

    public void Show(Look look) =>
        (account.IsVisible, badge.Count, supportCode.Code) = (look.IsGuest, look.HasNews ? -1 : 0, look.SupportCode);

    void Copy()
    {
        Screen!.Clipboard.Write(supportCode.Code);
        _ = Screen.ShowToast(LocalLocalizer.Localize("COMMON_Common_COPIED"), "copy");
    }

    static Button Way(string label, string icon) => new(Localizer.GetString(label), Skin.Azure, icon);
}
