using Engine;
using OSTREL.Localization;
using OSTREL.Shared;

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

    /// <summary>Only a disk on which it cannot write keeps it from starting. There the player can help.</summary>
    static async Task WaitFor(LocalServer server, CancellationToken cancel)
    {
        while (true)
            try
            {
                await server.Ready.WaitAsync(cancel);
                return;
            }
            catch (IOException)
            {
                await new MessageBox(
                    Localizer.GetString("ERROR_Title_9011"), Localizer.GetString("ERORR_Message_9011"),
                    Localizer.GetString("COMMON_Common_OK")).Ask(GameContext.Current.Get<Screen>());
            }
    }
}
