using OSTREL.Api;
using OSTREL.Common;

namespace OSTREL.Story;

public sealed class StoryPresenter(StoryRunner runner, StoryUI view, Scene scene) : IPresenter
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
