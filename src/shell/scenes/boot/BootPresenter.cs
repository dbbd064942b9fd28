namespace OSTREL.Common;

public sealed class BootPresenter(BootRunner runner, Scene scene) : IPresenter
{
    public async Task StartAsync(CancellationToken cancel)
    {
        BootRunner.InitGameLanguage();
        scene.Add(new BootUI());
        // Whatever led back here, nothing of it may lie over the new start.
        ScreenManager.Clear();
        ApiMask.Off();
        if (GameContext.Current.Find<LocalServer>() is { } server)
            await WaitFor(server, cancel);
        await runner.Run(cancel);
        await SceneLoader.WaitForLoading(cancel);
        await SceneLoader.LoadScene("Title");
    }

    /// <summary>
    /// Where the disk keeps it from starting, the player can help: with some room, or with his word that he goes on
    /// without a game that nobody can read.
    /// </summary>
    static async Task WaitFor(LocalServer server, CancellationToken cancel)
    {
        while (true)
            try
            {
                await server.Ready.WaitAsync(cancel);
                if (server.WasRestored())
                    await Tell("START_Restored_TITLE", "START_Restored_TEXT", "COMMON_Common_OK", cancel);
                return;
            }
            catch (InvalidDataException)
            {
                await Tell("START_Lost_TITLE", "START_Lost_TEXT", "START_Lost_ANEW", cancel);
                server.BeginAnew();
            }
            catch (IOException)
            {
                await Tell(
                    "ERROR_Title_9011", "ERORR_Message_9011", "COMMON_Common_OK", cancel,
                    isOver: () => server.Ready.IsCompletedSuccessfully);
            }
    }

    /// <param name="isOver">Whether it has become untrue before anybody has read it.</param>
    static async Task Tell(
        string title, string text, string answer, CancellationToken cancel, Func<bool>? isOver = null)
    {
        var message = new MessageBox(
            Localizer.GetString(title), Localizer.GetString(text), Localizer.GetString(answer));
        var reading = message.Ask(GameContext.Current.Get<Screen>());
        await Frames.Current.WaitUntil(() => reading.IsCompleted || isOver?.Invoke() == true, cancel);
        if (!reading.IsCompleted)
            _ = message.Close();
    }
}
