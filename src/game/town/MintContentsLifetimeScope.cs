using Microsoft.Extensions.DependencyInjection;
using OSTREL.InGame;

namespace OSTREL.Town;

/// <summary>
/// The town above the dungeon. As there, nobody registers anything: the scene finds all
/// <see cref="IMintContentsRunner"/>s and makes whatever their constructors ask for, each once.
/// </summary>
public sealed class MintContentsLifetimeScope() : SceneDefinition("MintContents")
{
    public override void Configure(IServiceCollection services)
    {
        services.AddSingleton<IPresenter, MintContentsPresenter>();
        AddRunners(services, AllRunners, isSeen: true);
    }

    public static IEnumerable<Type> AllRunners => SceneParts.RunnersOf<IMintContentsRunner>();

    /// <param name="isSeen">Otherwise all views are replaced by those that show nothing.</param>
    public static void AddRunners(IServiceCollection services, IEnumerable<Type> runners, bool isSeen)
    {
        var parts = new SceneParts(services, isSeen);
        parts.Add(typeof(MintContentsRunner));
        parts.Add(typeof(MintContentsLayout));
        parts.AddRunners<IMintContentsRunner>(runners);
        parts.AddRunners<IShopPage>(SceneParts.RunnersOf<IShopPage>());
    }
}
