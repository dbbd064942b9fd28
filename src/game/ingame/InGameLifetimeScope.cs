using Microsoft.Extensions.DependencyInjection;

namespace OSTREL.InGame;

/// <summary>
/// The dungeon and nearly everything that is played in it. Nobody registers anything: the scene finds all
/// <see cref="IInGameRunner"/>s and makes whatever their constructors ask for, each once.
/// </summary>
public sealed class InGameLifetimeScope() : SceneDefinition("InGame")
{
    public override void Configure(IServiceCollection services)
    {
        services.AddSingleton<IPresenter, InGamePresenter>();
        services.AddSingleton<InGameLayout>();
        AddRunners(services, AllRunners, isSeen: true);
    }

    public static IEnumerable<Type> AllRunners => SceneParts.RunnersOf<IInGameRunner>();

    /// <summary>Whether anybody answers to the buttons of this runner. Those that lead nowhere stay hidden.</summary>
    public static bool Has<R>() => typeof(R).IsAssignableTo(typeof(IInGameRunner));

    /// <param name="isSeen">Otherwise all views are replaced by those that show nothing.</param>
    public static void AddRunners(IServiceCollection services, IEnumerable<Type> runners, bool isSeen)
    {
        var parts = new SceneParts(services, isSeen);
        parts.Add(typeof(InGameRunner));
        parts.AddRunners<IInGameRunner>(runners);
    }
}
