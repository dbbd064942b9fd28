using OSTREL.Api;
using OSTREL.Common;

namespace OSTREL.Story;

public sealed class StoryPresenter(StoryRunner runner, StoryUI view, Scene scene) : IPresenter
{
    public async Task StartAsync(CancellationToken cancel)
    {
        scene.Add(view);
        ApiList.ForgetListeners();
        var next = await runner.Run(cancel);
        await SceneLoader.WaitForLoading(cancel);
        await SceneLoader.LoadScene($"{next}");
    }
}
