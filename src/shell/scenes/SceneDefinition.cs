using Microsoft.Extensions.DependencyInjection;

namespace OSTREL.Common;

/// <summary>
/// A scene of the game and what it is made of. A feature derives one in its own folder; nobody has to list it.
/// </summary>
public abstract class SceneDefinition(string name)
{
    public string Name => name;

    /// <summary>
    /// Registers the scene's services, among them its <see cref="IPresenter"/>. They may ask for the
    /// <see cref="Scene"/>, the <see cref="Engine.Screen"/> and the <see cref="Loomwork.Frames"/>, and are disposed
    /// with the scene.
    /// </summary>
    public abstract void Configure(IServiceCollection services);
}

/// <summary>Plays a scene from its first frame on, and usually ends by loading the next.</summary>
public interface IPresenter
{
    /// <param name="cancel">Ends with the scene.</param>
    Task StartAsync(CancellationToken cancel);
}
