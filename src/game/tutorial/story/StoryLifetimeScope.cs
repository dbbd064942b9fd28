using Microsoft.Extensions.DependencyInjection;
using OSTREL.Api;
using OSTREL.Common;

namespace OSTREL.Story;

/// <summary>The short way from the first sign-in to the first room. Nobody sees it twice.</summary>
public sealed class StoryLifetimeScope() : SceneDefinition("Story")
{
    public override void Configure(IServiceCollection services) => services
        .AddSingleton<IPresenter, StoryPresenter>()
        .AddSingleton<StoryRunner>()
        .AddSingleton<PopupRunner>()
        .AddSingleton<StoryUI>()
        .AddSingleton<PopUpUI>();
}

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
