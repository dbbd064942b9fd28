using OSTREL.Title;

namespace OSTREL.InGame;

public sealed class InGamePresenter(InGameRunner runner, InGameLayout layout, Scene scene) : IPresenter
{
    public async Task StartAsync(CancellationToken cancel)
    {
        scene.Add(layout);
        ApiList.ForgetListeners();
        var next = await runner.Run(cancel);
        ApiList.ForgetListeners();
        Log.Info($"InGamePresenter > Game loop has ended. nextSceneType:{next}");

        if (next == InGameNextSceneType.Reload)
        {
            PlayerData.AllClearData();
            Bgm.Stop();
            await GateCurtain.Close();
        }
        await SceneLoader.WaitForLoading(cancel);
        await (next switch
        {
            InGameNextSceneType.Reload => SceneLoader.ReloadScene(needsFade: true),
            InGameNextSceneType.MintContents => SceneLoader.LoadScene("MintContents"),
            _ => SceneLoader.LoadScene(SceneLoader.FirstScene),
        });
    }
}
