using OSTREL.Shared;

namespace OSTREL.Common;

public sealed class BootPresenter(BootRunner runner, Scene scene) : IPresenter
{
    public async Task StartAsync(CancellationToken cancellation)
    {
        BootRunner.InitGameLanguage();
        scene.Add(new BootUI());
        // Whatever led back here, nothing of it may lie over the new start.
        ScreenManager.Clear();
        ApiMask.Off();
        if (GameContext.Current.Find<LocalServer>() is { } server)
            await server.Ready.WaitAsync(cancellation);
        await runner.Run(cancellation);
        await SceneLoader.WaitForLoading(cancellation);
        await SceneLoader.LoadScene("Title");
    }
}
