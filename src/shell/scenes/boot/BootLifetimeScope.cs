using Microsoft.Extensions.DependencyInjection;

namespace OSTREL.Common;

/// <summary>The first scene, to which every forced return leads back.</summary>
public sealed class BootLifetimeScope() : SceneDefinition(SceneLoader.FirstScene)
{
    public override void Configure(IServiceCollection services)
    {
        services.AddSingleton<BootRunner>();
        services.AddSingleton<IPresenter, BootPresenter>();
    }
}
