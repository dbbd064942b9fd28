/*
 * Defines a scene whose single presenter, once started, fills it with the appearance page and a
 * button that leads to the previous scene.
 */
using Microsoft.Extensions.DependencyInjection;

namespace OSTREL.DEBUG;

/// <summary>The page on which appearances are tried out, and a way back.</summary>
public sealed class CharacterGenerateLifetimeScope() : SceneDefinition(SceneName)
{
    public const string SceneName = "CharacterGenerate";

    /// <summary>
    /// The container creates the presenter and hands it the Scene through its constructor.
    /// </summary>
    public override void Configure(IServiceCollection services) => services.AddSingleton<IPresenter, Presenter>();

    sealed class Presenter(Scene scene) : IPresenter
    {
        public Task StartAsync(CancellationToken cancel)
        {
            scene.Add(new Column
            {
                Ground = Skin.Plain(Skin.Deep), Padding = 32, Gap = 32,
                Children =
                [
                    new CharacterCheck { Grow = 1 },
                    new Button("Back", Skin.Cream) { OnClick = () => _ = SceneLoader.LoadPreviousScene() },
                ],
            });
            // The page is built without waiting for anything, so the start is already complete
            // here.
            return Task.CompletedTask;
        }
    }
}
