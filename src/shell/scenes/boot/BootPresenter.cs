/*
 * Prepares the screen at the start, gets past the notices about damaged data, runs the boot
 * questions and goes on to the title. The steps run strictly one after the other, so the runner
 * asks nothing until the settings notice is answered and a local server, if there is one, is
 * ready. Cancelling ends the sequence at whichever wait it has reached.
 */
namespace OSTREL.Common;

public sealed class BootPresenter(BootRunner runner, Scene scene) : IPresenter
{
    public async Task StartAsync(CancellationToken cancel)
    {
        BootRunner.InitGameLanguage();
        scene.Add(new BootUI());
        ScreenManager.ClearForStart();
        ApiMask.Off();
        await TellOfSettings(cancel);
        if (GameContext.Current.Find<LocalServer>() is { } server)
            await WaitFor(server, cancel);
        await runner.Run(cancel);
        // LoadScene drops its request while another load is running, so without this wait a quick
        // boot could stay here for good.
        await SceneLoader.WaitForLoading(cancel);
        await SceneLoader.LoadScene("Title");
    }

    /// <summary>
    /// Waits for the server. Where the disk keeps it from starting, the player can help: with some room, or with his
    /// word that he goes on without a game that nobody can read.
    /// </summary>
    static async Task WaitFor(LocalServer server, CancellationToken cancel)
    {
        while (true)
            try
            {
                // Only success leaves the loop. The two failures below show a notice and come back
                // to this wait, while a cancellation passes through both handlers.
                await server.Ready.WaitAsync(cancel);
                if (server.WasRestored())
                    await FolderNotice.Tell("START_Restored_TITLE", "START_Restored_TEXT", "COMMON_Common_OK", cancel);
                return;
            }
            catch (InvalidDataException)
            {
                await FolderNotice.Tell("START_Lost_TITLE", "START_Lost_TEXT", "START_Lost_ANEW", cancel);
                server.BeginAnew();
            }
            catch (IOException)
            {
                await FolderNotice.Tell(
                    "ERROR_Title_9011", "ERORR_Message_9011", "COMMON_Common_OK", cancel,
                    isOver: () => server.Ready.IsCompletedSuccessfully);
            }
    }

    /// <summary>
    /// Lost settings with a guest key still present fall through to the last arm.
    /// </summary>
    static Task TellOfSettings(CancellationToken cancel) =>
        GameContext.Current.Get<PreferencesStore>().TakeNews() switch
    {
        SettingsDamage.None => Task.CompletedTask,
        SettingsDamage.Lost when !Preferences.HasKey(GuestContents.GuestLoginKey) => FolderNotice.Tell(
            "START_LostSettings_TITLE", "START_LostSettings_TEXT", "COMMON_Common_OK", cancel),
        _ => FolderNotice.Tell(
            "START_MendedSettings_TITLE", "START_MendedSettings_TEXT", "COMMON_Common_OK", cancel),
    };
}
