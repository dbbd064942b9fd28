/*
 * Wires the option pages to the popup system and to the messages that open them. Each page has an
 * empty state type: Opens creates an entity with that state and a title, and Page ties the same
 * state to a view and binds its buttons. Most buttons only send a message, which another handler
 * here or in another runner answers. The game settings are different, as most of their changes are
 * stored and applied at once. Signing out and changing the language continue in ExitUpdater, and
 * the two account flows in MigrationUpdater and DeletionUpdater.
 */
namespace OSTREL.InGame;

/// <summary>The options: pages that lie on top of each other, and change nothing in the run.</summary>
public sealed partial class OptionUIRunner(
    SideCommonUI side, PopUpUI popups, InGameApplication application) : IInGameRunner
{
    /// <summary>
    /// These states carry no data. Their type alone says which page is meant, both for opening it
    /// and for closing it, as KeepLanguage does with the game settings.
    /// </summary>
    public record struct OptionMainUIState : IState;
    public record struct OptionHelpSupportUIState : IState;
    public record struct OptionAccountUIState : IState;
    public record struct OptionGameSettingsUIState : IState;
    public record struct OptionCopyrightUIState : IState;

    public readonly record struct OpenOptionMainMessage : IMessage;
    public readonly record struct OpenHelpSupportMessage : IMessage;
    public readonly record struct OpenAccountMessage : IMessage;
    public readonly record struct OpenGameSettingsMessage : IMessage;
    public readonly record struct OpenCopyrightMessage : IMessage;
    /// <summary>
    /// The sender brings the help texts along, so OnOpenHelp has nothing to look up.
    /// </summary>
    public readonly record struct OpenHelpMessage(AccordionUI.Args[] HelpArgs) : IMessage;

    public InGameOrder Order => InGameOrder.OptionUI;

    /// <summary>
    /// The first batch describes views and their events, the entries after it the messages. A new
    /// page needs both a Page and an Opens with the same state type; with only one of them, either
    /// no view is tied to the state or nothing here opens it.
    /// </summary>
    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Command.Batch(
            Dispatch.OnEvent(side.OnOptionButtonClick, _ => new OpenOptionMainMessage()),
            Page<OptionMainUIState, OptionMainUI>(() => new(), view => Command.Batch(
                Render.Just(world =>
                {
                    var code = world.Entities.First<UserState>().Unwrap(user => user.Hash, "");
                    // Asked once and kept, because storing HasSeenAccount below makes
                    // ShouldRegister false. Asked again after that, it would hide the badge on the
                    // very page that should show it.
                    var callsForAccount = ShouldRegister(world);
                    view.Show(new(GuestContents.IsGuestloggedIn(), code, callsForAccount));
                    // The mark on the side button goes out as soon as the page is shown, whatever
                    // the reason it was lit.
                    side.SetOptionNoticeBatch(false);
                    // Stored only when the call was really shown. A guest who opens the options
                    // before finishing the tutorial is therefore still called later.
                    if (callsForAccount)
                        Preferences.SetInt(HasSeenAccount, 1);
                }),
                Dispatch.OnEvent(view.OnGameSettingsButtonClick, _ => new OpenGameSettingsMessage()),
                Dispatch.OnEvent(
                    view.OnNoticeSettingsButtonClick, _ => new OptionNoticeSettingsUIRunner.OpenMessage()),
                Dispatch.OnEvent(view.OnAccountButtonClick, _ => new OpenAccountMessage()),
                Dispatch.OnEvent(view.OnHelpSupportButtonClick, _ => new OpenHelpSupportMessage()),
                Dispatch.OnEvent(view.OnAccountMigrationButtonClick, _ => new OpenCreateAccountRewardUIMessage()))),
            Page<OptionGameSettingsUIState, OptionGameSettingsUI>(() => new(), BindGameSettings),
            Page<OptionAccountUIState, OptionAccountUI>(
                () => new(GuestContents.IsGuestloggedIn() ? "" : CryptoPrefs.GetString(InGameContents.LAST_EMAIL)),
                view => Command.Batch(
                    Dispatch.OnEvent(view.OnDeleteAccountClick, _ => new OpenAccountDeleteConfirmUIMessage()),
                    Dispatch.OnEvent(view.OnLogoutClick, _ => new LogoutWindowMessage()))),
            Page<OptionHelpSupportUIState, OptionHelpSupportUI>(() => new(), view => Command.Batch(
                Dispatch.OnEvent(view.OnHelpClick, _ => new OpenHelpMessage(
                    OptionHelpSupportUI.GetHelps(MasterData.HelpDatas.GetAll()))),
                Dispatch.OnEvent(view.OnContactClick, _ => new PopupRunner.OnContactClickedMessage()),
                Dispatch.OnEvent(view.OnCopyrightClick, _ => new OpenCopyrightMessage()))),
            Page<OptionCopyrightUIState, CopyrightUI>(() => new(), _ => Command.None))),
        Opens<OpenOptionMainMessage, OptionMainUIState>("INGAME_OptionMainUI_OPTION"),
        Opens<OpenGameSettingsMessage, OptionGameSettingsUIState>("INGAME_OptionMainUI_GAMESETTINGS"),
        Opens<OpenAccountMessage, OptionAccountUIState>("INGAME_OptionMainUI_ACCOUNTPAGE"),
        Opens<OpenHelpSupportMessage, OptionHelpSupportUIState>("INGAME_OptionMainUI_HELPANDSUPPORT"),
        Opens<OpenCopyrightMessage, OptionCopyrightUIState>("COMMON_Common_COPYRIGHT"),
        Updater.CaseOf<OpenHelpMessage>(OnOpenHelp),
        Updater.CaseOf<InGameRunner.SpawnLoadedMessage>((_, _) =>
            Render.Just(world => side.SetOptionNoticeBatch(ShouldRegister(world)))),
        ExitUpdater(),
        MigrationUpdater(popups, LeaveForAccount),
        DeletionUpdater());

    /// <summary>The setting that says that the player has seen the way to an account.</summary>
    const string HasSeenAccount = "InGame/HasSeenAccount";

    /// <summary>A guest who has learned the game has something to lose. One call is enough.</summary>
    static bool ShouldRegister(ReadOnlyWorld world) => GuestContents.IsGuestloggedIn()
        && TutorialRunner.TutorialProgressState.Of(world).IsCompleted && !Preferences.HasKey(HasSeenAccount);

    /// <summary>
    /// Passes only the view on to bind; the other three arguments of SpawnContent are not needed by
    /// these pages. All share one width, so that pages lying on top of each other line up.
    /// </summary>
    Command Page<S, V>(Func<V> template, Func<V, Command> bind) where S : struct, IState where V : Engine.Node =>
        PopupRunner.SpawnContent<S, V>(popups, template, (_, _, _, view) => bind(view), width: 1160);

    /// <summary>
    /// M is the message that opens the page, S the state that names it. The title is looked up when
    /// the message arrives, not when the updater is built, so it follows the language of that
    /// moment.
    /// </summary>
    static Updater Opens<M, S>(string title) where M : struct, IMessage where S : struct, IState =>
        Updater.CaseOf<M>((world, _) =>
        {
            world.CreateEntity(new PopupRunner.State { TitleName = Localizer.GetString(title) }, new S());
            return Command.None;
        });

    static Command BindGameSettings(OptionGameSettingsUI view)
    {
        // May be null where there is no game window. Full screen is then shown as off, and
        // toggling it does nothing.
        var window = GameContext.Current.Find<GameWindow>();
        // Fills the controls from what is stored. A volume never stored counts as the loudest, and
        // reduced effects are on only for the value 1.
        view.Show(
            Preferences.GetInt(InGameContents.BGM_VOLUME_KEY, SavedOptions.LoudestVolume),
            Preferences.GetInt(InGameContents.SE_VOLUME_KEY, SavedOptions.LoudestVolume), Localizer.GetLocale(),
            Preferences.GetInt(InGameContents.REDUCE_EFFECTS_KEY) == 1, HarmlessQuestions.AreAsked,
            window?.IsFullScreen == true);
        // Render.OnEvent carries out a change on the spot, while Dispatch.OnEvent turns it into a
        // message. Only the language takes the second way, since it needs a popup, a report and a
        // restart.
        return Command.Batch(
            Render.OnEvent(view.BGMVolumeEvent, (_, level) =>
            {
                // Stored and heard at once, for every new level while the player drags. There is
                // no confirming step, so closing the page takes nothing back.
                Preferences.SetInt(InGameContents.BGM_VOLUME_KEY, level);
                Bgm.VolumeSet(level);
            }),
            Render.OnEvent(view.SEVolumeEvent, (_, level) =>
            {
                Preferences.SetInt(InGameContents.SE_VOLUME_KEY, level);
                SE.VolumeSet(level);
            }),
            Render.OnEvent(view.OnCalmChangedEvent, (_, isCalm) =>
            {
                // Stored before Apply, which is given no value and so depends on what has been
                // saved.
                Preferences.SetInt(InGameContents.REDUCE_EFFECTS_KEY, isCalm ? 1 : 0);
                SavedOptions.Apply();
            }),
            Render.OnEvent(view.OnFullScreenEvent, _ => window?.ToggleFullScreen()),
            Render.OnEvent(view.OnQuestionsChangedEvent, (_, asks) => HarmlessQuestions.AreAsked = asks),
            Dispatch.OnEvent(view.OnLanguageChangedEvent, (locale, _) => new OnLanguageChangedMessage(locale)));
    }

    static Command OnOpenHelp(World world, OpenHelpMessage message)
    {
        // Help uses the ready-made accordion popup, and so has neither a Page nor a state of its
        // own here.
        PopupRunner.OpenAccordionPopup(
            world, Localizer.GetString("INGAME_OptionHelpSupportUI_HELP"), message.HelpArgs);
        return Command.None;
    }
}
