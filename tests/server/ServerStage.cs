using Dapper;
using OSTREL.Server;

namespace Testing;

/// <summary>
/// The real client and the real server in one process, over an empty saved game. One clock drives both.
/// </summary>
sealed class ServerStage : ClientStage, IDisposable
{
    /// <summary>They never change, and reading them takes longest.</summary>
    static readonly Lazy<MasterTables> Tables = new(GameServer.ReadTables);

    readonly GameServer server;

    /// <param name="more">Endpoints that a player's server does not have.</param>
    public ServerStage(params Type[] more)
    {
        Database = new(Folder);
        server = new(Database, new SimulatedClock(Frames), Tables.Value, port: 0, new Random(1), more);
        GameContext.Current = Game = NewGame();
    }

    /// <summary>Of the saved game.</summary>
    public string Folder { get; } = Directory.CreateTempSubdirectory("guild").FullName;

    public Database Database { get; }

    /// <summary>As the real server does while the player is on his way.</summary>
    public void Prepare() => server.Prepare().GetAwaiter().GetResult();

    public Mailbox Mailbox => server.Mailbox;

    /// <summary>Another client of the same server.</summary>
    /// <param name="line">What lies between the two, for tests that disturb it.</param>
    public GameContext NewGame(DelegatingHandler? line = null)
    {
        if (line is null)
            return NewGame(server.CreateHandler());
        line.InnerHandler = server.CreateHandler();
        return NewGame((HttpMessageHandler)line);
    }

    /// <summary>Changes the saved game in one transaction, and says how many rows.</summary>
    public int Write(string statements, object? values = null)
    {
        using var work = Database.Begin(isWriting: true).Result;
        var rows = work.Db.Execute(statements, values);
        work.Commit();
        return rows;
    }

    public T Saved<T>(string query, object? values = null)
    {
        using var work = Database.Begin(isWriting: false).Result;
        return work.Db.ExecuteScalar<T>(query, values)!;
    }

    /// <summary>Somebody who talks to the server without a game.</summary>
    public PlainClient NewClient() => new(new HttpMessageInvoker(server.CreateHandler()), new("http://localhost"));

    public void Dispose()
    {
        server.DisposeAsync().AsTask().GetAwaiter().GetResult();
        Directory.Delete(Folder, recursive: true);
    }
}
