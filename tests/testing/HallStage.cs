using Microsoft.Extensions.DependencyInjection;
using OSTREL.Town;

namespace Testing;

/// <summary>The town as a <see cref="SceneStage"/>, with the player in its hall.</summary>
/// <param name="line">What lies between game and server, for tests that disturb it.</param>
/// <param name="killed">A game that ends now, wherever it is. This one starts where its server stands.</param>
/// <param name="screen">The screen of a real window, for measurements.</param>
/// <param name="change">Adds what shall stand in for a part of the scene.</param>
sealed class HallStage(
    DelegatingHandler? line = null, SceneStage? killed = null, Screen? screen = null,
    Action<IServiceCollection>? change = null)
    : SceneStage(
        services =>
        {
            change?.Invoke(services);
            MintContentsLifetimeScope.AddRunners(services, MintContentsLifetimeScope.AllRunners, isSeen: false);
        },
        line, screen, isNewcomer: false, killed)
{
    Task<string>? loop;

    /// <summary>The scene to which the player has gone, once he has.</summary>
    public string? Next => loop is { IsCompletedSuccessfully: true } ? loop.Result : null;

    /// <summary>Opens the scene and leaves the rest to the test.</summary>
    public void Begin()
    {
        Screen.Content = Get<MintContentsLayout>();
        Frames.Forget(() => loop = Get<MintContentsRunner>().Run(Closing));
    }

    /// <summary>Plays until the player can see the hall.</summary>
    public HallStage Start()
    {
        Begin();
        PlayUntil(() => IsOpen);
        return this;
    }

    /// <summary>Taps it and plays until the curtain is open again.</summary>
    public void Go(string nameOrText)
    {
        Screen.Tap(nameOrText);
        Play(0.2f);
        PlayUntil(() => IsOpen);
    }

    static bool IsOpen => ScreenManager.IsLoaded();
}
