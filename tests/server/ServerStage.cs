using Loomwork;
using OSTREL.Api;
using OSTREL.Common;
using OSTREL.Localization;
using OSTREL.Server;
using OSTREL.Shared;
using Testing;

namespace Tests;

/// <summary>
/// The real client and the real server in one process, over an empty saved game. One clock drives both, and an answer
/// is there as soon as the frame that asked is over.
/// </summary>
sealed class ServerStage : IDisposable
{
    /// <summary>They never change, and reading them takes longest.</summary>
    static readonly Lazy<MasterTables> Tables = new(GameServer.ReadTables);

    readonly string folder = Directory.CreateTempSubdirectory("guild").FullName;
    readonly GameServer server;

    public ServerStage()
    {
        server = new(folder, new SimulatedClock(Frames), Tables.Value, dice: new Random(1));
        GameContext.Current = Game = NewGame();
    }

    public Frames Frames { get; } = new();
    public Database Database => server.Database;
    public Mailbox Mailbox => server.Mailbox;

    /// <summary>The client that asks.</summary>
    public GameContext Game { get; set; }

    /// <summary>Another client of the same server.</summary>
    /// <param name="line">What lies between the two, for tests that disturb it.</param>
    public GameContext NewGame(DelegatingHandler? line = null)
    {
        HttpMessageHandler way = server.CreateHandler();
        if (line is not null)
            (line.InnerHandler, way) = (way, line);
        var game = new GameContext(new Texts(), new WebRequest(new HttpMessageInvoker(way)));
        game.Set<TimeProvider>(new SimulatedClock(Frames));
        return game;
    }

    /// <summary>Somebody who talks to the server without a game.</summary>
    public PlainClient NewClient() => new(new HttpMessageInvoker(server.CreateHandler()), new("http://localhost"));

    /// <summary>As a new guest.</summary>
    public GuestAuthResponse SignIn() => Ask<GuestAuthResponse>(() => ApiList.GuestAuth("", "", "", "", default));

    /// <summary>Plays frames until the answer is there.</summary>
    public ApiResult Ask(Func<Task<ApiResult>> call)
    {
        using var thread = new GameThread(this);
        var answer = call();
        for (var frame = 0; !answer.IsCompleted && frame < 1000; frame++)
            Frames.Step();
        Assert.True(answer.IsCompleted, "The call never ends.");
        return answer.GetAwaiter().GetResult();
    }

    /// <summary>The record of an answer that has to be a yes.</summary>
    public T Ask<T>(Func<Task<ApiResult>> call)
    {
        var result = Ask(call);
        if (!result.IsSuccessful)
            Assert.Fail($"{result.Response}");
        return (T)result.Response!;
    }

    /// <summary>The code of an answer that has to be a no.</summary>
    public string Refused(Func<Task<ApiResult>> call)
    {
        var result = Ask(call);
        Assert.False(result.IsSuccessful);
        Game.Get<WebRequest>().CancelRequestCancellation(); // the player has closed the message
        return ((ErrorResult)result.Response!).ErrorCode;
    }

    public void Dispose()
    {
        server.DisposeAsync().AsTask().GetAwaiter().GetResult();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>The test's thread plays the game's only while it asks.</summary>
    readonly struct GameThread : IDisposable
    {
        readonly SynchronizationContext? outside = SynchronizationContext.Current;

        public GameThread(ServerStage stage)
        {
            GameContext.Current = stage.Game;
            SynchronizationContext.SetSynchronizationContext(stage.Frames);
        }

        public void Dispose() => SynchronizationContext.SetSynchronizationContext(outside);
    }

    sealed class SimulatedClock(Frames frames) : TimeProvider
    {
        static readonly DateTimeOffset Start = new(2026, 12, 24, 10, 0, 0, TimeSpan.Zero);
        public override DateTimeOffset GetUtcNow() => Start + frames.RealTime;
    }
}
