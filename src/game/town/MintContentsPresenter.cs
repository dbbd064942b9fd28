namespace OSTREL.Town;

public sealed class MintContentsPresenter(
    MintContentsRunner runner, MintContentsLayout layout, Scene scene) : IPresenter
{
    public Task StartAsync(CancellationToken cancel) => scene.Show(layout, runner.Run, cancel);
}
