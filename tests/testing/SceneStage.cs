using System.Data;
using System.Runtime.ExceptionServices;
using Dapper;
using Loomwork;
using Microsoft.Extensions.DependencyInjection;
using OSTREL.Database;
using OSTREL.InGame;
using OSTREL.Town;

namespace Testing;

/// <summary>
/// A whole scene without pictures: the real runners in their loop, the real server behind them, a guest who has just
/// signed in, and frames that the test steps.
/// </summary>
abstract class SceneStage : IDisposable
{
    /// <summary>Texts and tables, which take longest to read and never change.</summary>
    static readonly Lazy<GameContext> World = new(() =>
    {
        GameContext.Current = TestContext.Create();
        MasterContent.Load();
        return GameContext.Current;
    });

    static readonly Lazy<NotificationData[]> Notices = OSTREL.Server.House.Read<NotificationData>("notifications");

    readonly Assets assets = new(TestContext.Content);
    readonly ServiceProvider services;
    readonly Emitter<Func<World, Command>> wishes = new();
    readonly CancellationTokenSource closing = new();
    readonly string guest;
    Exception? failure;

    /// <param name="add">Adds the scene's services.</param>
    /// <param name="line">What lies between game and server, for tests that disturb it.</param>
    /// <param name="screen">The screen of a real window, for measurements.</param>
    /// <param name="isNewcomer">Otherwise the player knows everything that the game would explain.</param>
    /// <param name="killed">A game that ends now, wherever it is. This one starts where its server stands.</param>
    protected SceneStage(
        Action<IServiceCollection> add, DelegatingHandler? line, Screen? screen, bool isNewcomer, SceneStage? killed)
    {
        killed?.EndGame();
        Server = killed?.Server ?? new();
        var settings = Server.Game.GetOrAdd<PreferencesStore>();
        Server.Game = Server.NewGame(line);
        var game = World.Value.Copy();
        game.Set(Server.Game.Get<WebRequest>());
        game.Set(Server.Game.Get<TimeProvider>());
        game.Set(settings);
        game.Set(this);
        assets.Fonts.Myriads = SpokenNumber.Myriads;
        game.Set(Screen = screen ?? new(assets) { HasMotion = false });
        Server.Game = game;
        guest = Server.SignIn(killed?.guest ?? "").Data.UserHash;
        if (!isNewcomer)
            Write(db => db.Execute("UPDATE user SET tutorial_end = 1"));

        GameContext.Current = game;
        if (!isNewcomer)
        {
            foreach (var notice in Notices.Value)
                NoticeMarks.SetSilent(notice, isSilent: true); // or it opens by itself
            foreach (var help in MasterData.SubTutorialDatas.GetAll())
                SubTutorial.SetHidden(help.Id, true);
        }
        Frames.Unobserved += Note;
        var collection = new ServiceCollection();
        collection.AddSingleton(Screen).AddSingleton(Frames);
        var wisher = new WishRunner(wishes);
        collection.AddSingleton<IInGameRunner>(wisher).AddSingleton<IMintContentsRunner>(wisher);
        add(collection);
        services = collection.BuildServiceProvider();
    }

    protected ServerStage Server { get; }

    /// <summary>Ends with the game.</summary>
    protected CancellationToken Closing => closing.Token;

    public Frames Frames => Server.Frames;
    public OSTREL.Server.Mailbox Mailbox => Server.Mailbox;
    public string GuestKey => guest;
    public Screen Screen { get; }

    public T Get<T>() where T : notnull => services.GetRequiredService<T>();

    /// <summary>Changes the saved game in one transaction.</summary>
    public void Write(Action<IDbConnection> change)
    {
        using var work = Server.Database.Begin(isWriting: true).Result;
        change(work.Db);
        work.Commit();
    }

    /// <summary>A value of the saved game: of the run, if nothing else is said.</summary>
    public T Saved<T>(string column, string table = "user_dungeon")
    {
        using var work = Server.Database.Begin(isWriting: false).Result;
        return work.Db.ExecuteScalar<T>($"SELECT {column} FROM {table}")!;
    }

    /// <inheritdoc cref="ServerStage.Prepare"/>
    public void PrepareServer() => Server.Prepare();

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

    /// <summary>The server goes with the last game that has played on it.</summary>
    public void Dispose()
    {
        if (closing.IsCancellationRequested)
            return;
        EndGame();
        Server.Dispose();
    }

    void Note(Exception exception) => failure ??= exception;

    void EndGame()
    {
        Frames.Unobserved -= Note;
        closing.Cancel();
        LocalPushNotification.AllClear(); // they would look for its screen
        services.Dispose();
        Screen.Dispose();
        assets.Dispose();
    }

    readonly record struct ReadMessage : IMessage;

    /// <summary>Lets the test read and change the world as a message does.</summary>
    sealed class WishRunner(Emitter<Func<World, Command>> wishes) : IInGameRunner, IMintContentsRunner
    {
        readonly record struct WishMessage(Func<World, Command> Wish) : IMessage;

        public InGameOrder Order => InGameOrder.Root;
        public MintContentsOrder MintOrder => MintContentsOrder.Popup;

        public Updater GetUpdater() => Updater.Batch(
            Updater.FromCommand(Dispatch.OnEvent(
                (Listenable<Func<World, Command>>)wishes, (wish, _) => new WishMessage(wish))),
            Updater.CaseOf<WishMessage>((world, message) => message.Wish(world)));
    }
}
