using OSTREL.Api;
using OSTREL.Common;

namespace OSTREL.Title;

public sealed class TitlePresenter(TitleRunner runner, TitleUI view, Scene scene) : IPresenter
{
    public async Task StartAsync(CancellationToken cancellation)
    {
        scene.Add(view);
        ApiList.ForgetListeners();
        var next = await runner.Run(cancellation);
        await SceneLoader.WaitForLoading(cancellation);
        await SceneLoader.LoadScene($"{next}");
    }
}
