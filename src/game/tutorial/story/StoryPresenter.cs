namespace OSTREL.Story;

public sealed class StoryPresenter(StoryRunner runner, StoryUI view, Scene scene) : IPresenter
{
    public Task StartAsync(CancellationToken cancel) => scene.Show(view, runner.Run, cancel);
}
