/*
 * Leads the player out of the run, step by step through messages. A sign-out or a change of
 * language opens a popup, whose OK sends GameExitUpdateDungeonMessage; that sends the last report
 * and answers with GameExitEmitMessage. Only a successful report ends the run. After it, a change
 * of language restarts the scene, while a sign-out shows one more popup before LogoutMessage
 * leaves the game loop. If the report fails the run goes on, and a changed language is taken back.
 */
using OSTREL.Cache;
using OSTREL.Title;
using static OSTREL.InGame.OptionMainUI;

namespace OSTREL.InGame;

/// <summary>
/// Two ways out: signing out, and coming back in another language. Both begin with a last report of the run.
/// </summary>
public sealed partial class OptionUIRunner
{
    /// <summary>The player wants to sign out.</summary>
    public readonly record struct LogoutWindowMessage : IMessage;

    public readonly record struct OnLanguageChangedMessage(Locale Locale) : IMessage;
    public readonly record struct GameExitUpdateDungeonMessage(LogOutType LogOutType) : IMessage;
    /// <summary>
    /// IsSuccess is the result of the report; LogOutType travels along from the first message, so
    /// that the handler knows which way out was taken.
    /// </summary>
    public readonly record struct GameExitEmitMessage(bool IsSuccess, LogOutType LogOutType) : IMessage;
    public readonly record struct LogoutMessage : IMessage;
    public readonly record struct RestartMessage : IMessage;

    Updater ExitUpdater() => Updater.Batch(
        Updater.CaseOf<LogoutWindowMessage>(OnLogoutWindow),
        Updater.CaseOf<OnLanguageChangedMessage>(OnLanguageChanged),
        Updater.CaseOf<GameExitUpdateDungeonMessage>(OnGameExitUpdateDungeon),
        Updater.CaseOf<GameExitEmitMessage>(OnGameExitEmit),
        Updater.CaseOf<LogoutMessage>((world, _) => SignOut(world)),
        Updater.CaseOf<RestartMessage>(OnRestart));

    static Command OnLogoutWindow(World world, LogoutWindowMessage _)
    {
        var name = world.Entities.First<UserState>().Unwrap(user => user.Name, InGameContents.PLAYER_DEFAULT_NAME);
        PopupRunner.OpenMessagePopup(
            world, Localizer.GetString("IMGAME_PopupMessage_VERIFYLOGOUT"),
            Localizer.GetStringFormat("INGAME_PopupMessage_LOGOUTTEXT", name),
            Localizer.GetString("IMGAME_PopupMessage_LOGOUT"), isClose: true,
            OkCommand: Dispatch.Just(_ => new GameExitUpdateDungeonMessage(LogOutType.LogOut)));
        return Command.None;
    }

    static Command OnLanguageChanged(World world, OnLanguageChangedMessage message)
    {
        // The present language is set once more with isUpdateBeforeData, ahead of the new one, so
        // that KeepLanguage can get it back through GetBeforeLocale if the report fails.
        Localizer.SetLocale(Localizer.GetLocale(), isUpdateBeforeData: true);
        Localizer.SetLocale(message.Locale);
        PopupRunner.OpenMessagePopup(
            world, "", LocalLocalizer.Localize("LANGUAGE_CHANGED_TIP"), LocalLocalizer.Localize("COMMON_Common_OK"),
            OkCommand: Dispatch.Just(_ => new GameExitUpdateDungeonMessage(LogOutType.ChangeLanguage)));
        return Command.None;
    }

    static Command OnGameExitUpdateDungeon(World world, GameExitUpdateDungeonMessage message)
    {
        // The leave task is added before the report is started. From here on the work is
        // asynchronous and does not touch the world; its outcome comes back as a message.
        world.Entities.InspectFirst<InGameStageRunner.UpdateDungeonTaskState>(
            (ref state) => state.TaskSet.Add(UpdateDungeonTaskType.Leave));
        return Dispatch.FromTask(async (now, cancel) =>
        {
            // Held until the task ends, also when it is cancelled or throws.
            using var mask = ApiMask.On();
            var result = await RunReport.Send($"{message.LogOutType}", now, cancel);
            // Awaited before the message goes out, so the restart begins only after the policy and
            // terms have been read in the new language.
            if (result.IsSuccessful && message.LogOutType == LogOutType.ChangeLanguage)
                await BootRunner.ReadPolicyAndTerms(cancel);
            return new GameExitEmitMessage(result.IsSuccessful, message.LogOutType);
        });
    }

    Command OnGameExitEmit(World world, GameExitEmitMessage message)
    {
        // A failed sign-out needs nothing undone: the run is not locked yet and the remembered
        // sign-in is still there. Only the language has been changed beforehand.
        if (!message.IsSuccess)
            return message.LogOutType == LogOutType.ChangeLanguage ? KeepLanguage() : Command.None;
        // Has to wait for the success above, as it locks further reports and stops the battle.
        EndRun(world);
        if (message.LogOutType == LogOutType.ChangeLanguage)
            return Dispatch.Just<RestartMessage>();
        RememberedSignIn.Forget(); // whoever reads that he is signed out may close the window at once
        PopupRunner.OpenMessagePopup(
            world, "", Localizer.GetString("INGAME_PopupMessage_LOGGEDOUT"), Localizer.GetString("COMMON_Common_OK"),
            OkCommand: Dispatch.Just<LogoutMessage>());
        return Command.None;
    }

    /// <summary>The run is over for the server, so nothing of it may be reported any more.</summary>
    void EndRun(World world)
    {
        application.IsUpdateDungeonLocked = true;
        world.Entities.InspectFirst<InGameBattleRunner.State>((ref battle) => battle.IsInProgress = false);
    }

    /// <summary>
    /// Given to MigrationUpdater as a callback. It ends the run and leaves the same cache entry as
    /// OnRestart, but returns the next scene to its caller instead of sending a scene change.
    /// </summary>
    TitleRunner.NextScene LeaveForAccount(World world)
    {
        EndRun(world);
        CacheManager.Set(CacheKey.InGameStart, new InGameStartCache(false, IsReEnteredDungeon: true));
        return TitleRunner.NextScene.InGame;
    }

    /// <summary>Half of the screen would speak one language and half the other. The player can choose again.</summary>
    Command KeepLanguage()
    {
        // The language goes back first; then the settings page is closed, which still shows the
        // language that was refused.
        Localizer.SetLocale(Localizer.GetBeforeLocale());
        return Render.Just(world => PopupRunner.ClosePopupWindow<OptionGameSettingsUIState>(world, popups));
    }

    /// <summary>The same fight, with every view made anew. Nobody has to go through the title for it.</summary>
    static Command OnRestart(World world, RestartMessage _)
    {
        // Written before the scene change is sent, so that the entry is there when the new scene
        // starts.
        CacheManager.Set(CacheKey.InGameStart, new InGameStartCache(false, IsReEnteredDungeon: true));
        return Dispatch.Just(_ => new InGameRunner.SceneChangeMessage(InGameNextSceneType.Reload));
    }

    static Command SignOut(World world)
    {
        // The last step of a sign-out. RememberedSignIn was already forgotten in OnGameExitEmit,
        // before the popup whose OK leads here.
        WebRequest.Instance.ResetAuth();
        world.ExitGameLoop();
        return Command.None;
    }
}
