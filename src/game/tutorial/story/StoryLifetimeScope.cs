using Microsoft.Extensions.DependencyInjection;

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
