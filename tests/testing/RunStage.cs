using System.Data;
using System.Runtime.ExceptionServices;
using Dapper;
using Loomwork;
using Microsoft.Extensions.DependencyInjection;
using OSTREL.Api;
using OSTREL.Common;
using OSTREL.Database.Master;
using OSTREL.InGame;
using OSTREL.Shared;

namespace Testing;

/// <summary>
/// A whole run without pictures: the real runners in their loop, the real server behind them, a guest who has just
/// signed in, and frames that the test steps.
/// </summary>
sealed class RunStage : IDisposable
{
    /// <summary>Texts and tables, which take longest to read and never change.</summary>
    static readonly Lazy<GameContext> World = new(() =>
    {
        GameContext.Current = TestContext.Create();
        MasterContent.Load();
        return GameContext.Current;
    });

    readonly ServerStage server;
    readonly Assets assets = new(TestContext.Content);
    readonly ServiceProvider services;
    readonly Emitter<Func<World, Command>> wishes = new();
    readonly CancellationTokenSource closing = new();
    readonly string guest;
    Task<InGameNextSceneType>? loop;
    Exception? failure;

    /// <param name="runners">All, unless the test wants only some of them or brings others along.</param>
    /// <param name="change">Adds services that go before ours, such as views that tell the test what they show.</param>
    /// <param name="line">What lies between game and server, for tests that disturb it.</param>
    /// <param name="screen">The screen of a real window, for measurements.</param>
    /// <param name="isNewcomer">Otherwise the player knows everything that the game would explain.</param>
    /// <param name="killed">A game that ends now, wherever it is. This one starts where its server stands.</param>
    public RunStage(
        IEnumerable<Type>? runners = null, Action<IServiceCollection>? change = null, DelegatingHandler? line = null,
        Screen? screen = null, bool isNewcomer = false, RunStage? killed = null)
    {
        killed?.EndGame();
        server = killed?.server ?? new();
        var settings = server.Game.GetOrAdd<PreferencesStore>();
        server.Game = server.NewGame(line);
        var game = World.Value.Copy();
        game.Set(server.Game.Get<WebRequest>());
        game.Set(server.Game.Get<TimeProvider>());
        game.Set(settings);
        game.Set(this);
        game.Set(Screen = screen ?? new(assets) { HasMotion = false });
        server.Game = game;
        guest = server.SignIn(killed?.guest ?? "").Data.UserHash;
        if (!isNewcomer)
            Write(db => db.Execute("UPDATE user SET tutorial_end = 1"));

        GameContext.Current = game;
        Frames.Unobserved += exception => failure ??= exception;
        var collection = new ServiceCollection();
        collection.AddSingleton(Screen).AddSingleton(Frames);
        collection.AddSingleton<IInGameRunner>(new WishRunner(wishes));
        change?.Invoke(collection);
        InGameLifetimeScope.AddRunners(
            collection,
            runners ?? InGameLifetimeScope.AllRunners
                .Where(runner => isNewcomer || runner != typeof(SubTutorialRunner)),
            isSeen: false);
        services = collection.BuildServiceProvider();
    }

    public Frames Frames => server.Frames;
    public Screen Screen { get; }

    /// <summary>Where the run has led, once its loop has ended.</summary>
    public InGameNextSceneType? Next => loop is { IsCompletedSuccessfully: true } ? loop.Result : null;

    public T Get<T>() where T : notnull => services.GetRequiredService<T>();

    /// <summary>Changes the saved run as an SQL update does, also before it has begun.</summary>
    /// <param name="dungeon">Where it begins.</param>
    public void Save(string change, int dungeon = 1)
    {
        if (loop is null)
            server.Ask<DungeonEnterResponse>(() => ApiList.DungeonEnter(dungeon, default));
        Write(db => db.Execute($"UPDATE user_dungeon SET {change}"));
    }

    /// <summary>Changes the saved game in one transaction.</summary>
    public void Write(Action<IDbConnection> change)
    {
        using var work = server.Database.Begin(isWriting: true).Result;
        change(work.Db);
        work.Commit();
    }

    /// <summary>A value of the saved game: of the run, if nothing else is said.</summary>
    public T Saved<T>(string column, string table = "user_dungeon")
    {
        using var work = server.Database.Begin(isWriting: false).Result;
        return work.Db.ExecuteScalar<T>($"SELECT {column} FROM {table}")!;
    }

    /// <summary>Plays until the party fights its first enemy.</summary>
    public RunStage Start()
    {
        Begin();
        PlayUntil(() => Look<InGameBattleRunner.State>().IsInProgress);
        return this;
    }

    /// <summary>Opens the scene and leaves the rest to the test.</summary>
    public void Begin() => Frames.Forget(() => loop = Get<InGameRunner>().Run(closing.Token));

    public void Step(int count = 1)
    {
        for (; count > 0; count--)
        {
            Frames.Step();
            Act(() => Screen.Step(Frames.StepSeconds));
            if (failure is not null)
                ExceptionDispatchInfo.Throw(failure);
        }
    }

    /// <summary>What a hand does, and what the screen does by itself. Views may wait for frames.</summary>
    public void Act(Action action)
    {
        var outside = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(Frames);
        action();
        SynchronizationContext.SetSynchronizationContext(outside);
    }

    public void Play(float seconds) => Step((int)MathF.Round(seconds / Frames.StepSeconds));

    /// <param name="seconds">So long it may take at most.</param>
    public void PlayUntil(Func<bool> isReached, float seconds = 30)
    {
        for (var left = seconds / Frames.StepSeconds; !isReached(); left--)
        {
            Assert.True(left > 0, "It does not come to that.");
            Step();
        }
    }

    /// <summary>The first component of its kind, or an empty one.</summary>
    public S Look<S>() where S : struct, IState => Read(world => world.Entities.First<S>().WithDefault(default));

    public T Read<T>(Func<ReadOnlyWorld, T> read)
    {
        var found = default(T);
        Wish(_ => Dispatch.Just(world =>
        {
            found = read(world);
            return new ReadMessage();
        }));
        return found!;
    }

    public void Change<S>(StateWriter<S> change) where S : struct, IState =>
        Do(world => world.Entities.InspectFirst(change));

    public void Do(Action<World> action) => Wish(world =>
    {
        action(world);
        return Command.None;
    });

    public void Send<M>(M message) where M : struct, IMessage => Wish(_ => Dispatch.Just(_ => message));

    void Wish(Func<World, Command> wish)
    {
        wishes.Emit(wish);
        Step();
    }

    public void Dispose()
    {
        EndGame();
        server.Dispose();
    }

    void EndGame()
    {
        closing.Cancel();
        services.Dispose();
        Screen.Dispose();
        assets.Dispose();
    }

    readonly record struct ReadMessage : IMessage;

    /// <summary>Lets the test read and change the world as a message does.</summary>
    sealed class WishRunner(Emitter<Func<World, Command>> wishes) : IInGameRunner
    {
        readonly record struct WishMessage(Func<World, Command> Wish) : IMessage;

        public InGameOrder Order => InGameOrder.Root;

        public Updater GetUpdater() => Updater.Batch(
            Updater.FromCommand(Dispatch.OnEvent(
                (Listenable<Func<World, Command>>)wishes, (wish, _) => new WishMessage(wish))),
            Updater.CaseOf<WishMessage>((world, message) => message.Wish(world)));
    }
}
