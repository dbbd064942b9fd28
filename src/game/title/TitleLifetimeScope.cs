using Engine;
using Microsoft.Extensions.DependencyInjection;
using OSTREL.Common;

namespace OSTREL.Title;

/// <summary>So far only the game's name.</summary>
public sealed class TitleLifetimeScope() : SceneDefinition("Title")
{
    public override void Configure(IServiceCollection services) => services.AddSingleton<IPresenter, TitlePresenter>();
}

public sealed class TitlePresenter(Scene scene) : IPresenter
{
    public Task StartAsync(CancellationToken cancellation)
    {
        scene.Add(new Overlay
        {
            Ground = Skin.Plain(Skin.Deep, 0),
            Children = [new Label("Guild of Six", TextStyle.Title) { Colour = Skin.Brass, Self = Align.Center }],
        });
        return Task.CompletedTask;
    }
}
