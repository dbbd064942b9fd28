namespace OSTREL.InGame;

/// <summary>The way to all that has nothing to do with the dungeon.</summary>
public sealed class OptionMainUI : Column
{
    /// <summary>Why the player leaves. The name goes along with the last report.</summary>
    public enum LogOutType { LogOut, ChangeLanguage, AccountMigration }

    /// <param name="IsGuest">He may still give his guild an owner.</param>
    /// <param name="SupportCode">By which those who help him find his guild.</param>
    /// <param name="CallsForAccount">The mark that has led the player here stands for the way to an account.</param>
    public readonly record struct Look(bool IsGuest, string SupportCode, bool CallsForAccount = false);

    readonly PictureButton gameSettings = Way("INGAME_OptionMainUI_GAMESETTINGS", "menu_options");
    readonly PictureButton notices = Way("INGAME_OptionMainUI_NOTICESETTINGS", "bell");
    readonly PictureButton helpSupport = Way("INGAME_OptionMainUI_HELPANDSUPPORT", "letter");
    readonly PictureButton accountPage = Way("INGAME_OptionMainUI_ACCOUNTPAGE", "adventurer");
    readonly Button migration = new(Localizer.GetString("INGAME_OptionMainUI_ACCOUNT"), icon: "shield");
    readonly Badge call = new();
    readonly CodeUI supportCode = new("INGAME_OptionMainUI_SUPPORTCODE");

    public OptionMainUI()
    {
        supportCode.OnCopy.Listen(_ => Copy());
        migration.Add(call);
        Gap = 28;
        Children =
        [
            new Row { Gap = 24, Children = [gameSettings, notices] },
            new Row { Gap = 24, Children = [accountPage, helpSupport] },
            migration, supportCode,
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

    public void Show(Look look) => (migration.IsVisible, supportCode.Code, call.Count) = (
        look.IsGuest, look.SupportCode, look.CallsForAccount ? Badge.AtLeisure : 0);

    void Copy()
    {
        Screen!.Clipboard.Write(supportCode.Code);
        _ = Screen.ShowToast(LocalLocalizer.Localize("COMMON_Common_COPIED"), "copy");
    }

    static PictureButton Way(string label, string icon) => new(icon, Localizer.GetString(label));
}
