namespace OSTREL.Title;

public sealed class TitlePresenter(TitleRunner runner, TitleUI view, Scene scene) : IPresenter
{
    public Task StartAsync(CancellationToken cancel) => scene.Show(view, runner.Run, cancel);
}
