using Engine;
using Loomwork;
using OSTREL.Common;
using OSTREL.Localization;

namespace OSTREL.InGame;

/// <summary>The way to all that has nothing to do with the dungeon.</summary>
public sealed class OptionMainUI : Column
{
    /// <summary>Why the player leaves. The name goes along with the last report.</summary>
    public enum LogOutType { LogOut, ChangeLanguage }

    readonly Button gameSettings = Way("INGAME_OptionMainUI_GAMESETTINGS", "menu_options");
    readonly Button notices = Way("INGAME_OptionMainUI_NOTICESETTINGS", "bell");
    readonly Button helpSupport = Way("INGAME_OptionMainUI_HELPANDSUPPORT", "help");

    public OptionMainUI()
    {
        Gap = 28;
        Children =
        [
            gameSettings, notices, helpSupport,
            new Label($"Guild of Six {GameStatus.GameVersion}", TextStyle.Caption)
            {
                Colour = Skin.Text2, TextAlign = Align.Center,
            },
        ];
    }

    public Listenable<Unit> OnGameSettingsButtonClick => gameSettings.ToListenable();
    public Listenable<Unit> OnNoticeSettingsButtonClick => notices.ToListenable();
    public Listenable<Unit> OnHelpSupportButtonClick => helpSupport.ToListenable();

    static Button Way(string label, string icon) => new(Localizer.GetString(label), Skin.Azure, icon);
}
