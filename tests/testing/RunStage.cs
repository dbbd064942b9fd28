using Dapper;
using Microsoft.Extensions.DependencyInjection;
using OSTREL.InGame;

namespace Testing;

/// <summary>A whole run: the dungeon as a <see cref="SceneStage"/>.</summary>
/// <param name="runners">All, unless the test wants only some of them or brings others along.</param>
/// <param name="change">Adds services that go before ours, such as views that tell the test what they show.</param>
/// <param name="line">What lies between game and server, for tests that disturb it.</param>
/// <param name="screen">The screen of a real window, for measurements.</param>
/// <param name="isNewcomer">Otherwise the player knows everything that the game would explain.</param>
/// <param name="killed">A game that ends now, wherever it is. This one starts where its server stands.</param>
sealed class RunStage(
    IEnumerable<Type>? runners = null, Action<IServiceCollection>? change = null, DelegatingHandler? line = null,
    Screen? screen = null, bool isNewcomer = false, SceneStage? killed = null)
    : SceneStage(services =>
    {
        change?.Invoke(services);
        InGameLifetimeScope.AddRunners(services, runners ?? InGameLifetimeScope.AllRunners, isSeen: false);
    }, line, screen, isNewcomer, killed)
{
    Task<InGameNextSceneType>? loop;

    /// <summary>Where the run has led, once its loop has ended.</summary>
    public InGameNextSceneType? Next => loop is { IsCompletedSuccessfully: true } ? loop.Result : null;

    /// <summary>What counts in this run.</summary>
    public Rules Rules
    {
        get => Look<RulesState>().Rules;
        set => Change((ref RulesState state) => state.Rules = value);
    }

    /// <summary>An effect has another value for all adventurers together, until the party changes.</summary>
    public void Give(SkillEffectType effect, LargeNumber value) =>
        Rules = Rules with { SkillValues = Rules.SkillValues.With(effect, value) };

    /// <summary>Changes the saved run as an SQL update does, also before it has begun.</summary>
    /// <param name="dungeon">Where it begins.</param>
    public void Save(string change, int dungeon = 1)
    {
        if (loop is null)
            Server.Enter(dungeon);
        Write(db => db.Execute($"UPDATE user_dungeon SET {change}"));
    }

    /// <summary>Plays until the party fights its first enemy.</summary>
    public RunStage Start()
    {
        Begin();
        PlayUntil(() => Look<InGameBattleRunner.State>().IsInProgress);
        return this;
    }

    /// <summary>Opens the scene and leaves the rest to the test.</summary>
    public void Begin() => Frames.Forget(() => loop = Get<InGameRunner>().Run(Closing));
}
