using System.Diagnostics;
using Dapper;
using OSTREL.Server;

namespace Testing;

/// <summary>The server as the game starts it: a program of its own, which can be killed at any moment.</summary>
public sealed class ServerProcess : IDisposable
{
    Process process;

    public ServerProcess()
    {
        process = Run(port: 0);
        Address = new(process.StandardOutput.ReadLine()!);
    }

    public string Folder { get; } = Directory.CreateTempSubdirectory("guild").FullName;
    public Uri Address { get; }
    public HttpClient Http { get; } = new();

    public PlainClient NewClient() => new(Http, Address);

    /// <summary>The next letter, as the game's window gets it. Waits until it is there.</summary>
    public Letter ReadLetter() => Json.ReadWire<Letter>(process.StandardOutput.ReadLine()!);

    /// <summary>Puts the saved game where a player would need hours to get. The server may go on meanwhile.</summary>
    public void Write(string sql)
    {
        using var work = new Database(Folder).Begin(isWriting: true).Result;
        work.Db.Execute(sql);
        work.Commit();
    }

    /// <summary>Ends it without a warning and starts it again at the same address.</summary>
    /// <param name="meanwhile">Looks at what was saved while nobody writes.</param>
    public void KillAndStartAgain(Action<Database>? meanwhile = null)
    {
        process.Kill();
        process.WaitForExit();
        process.Dispose();
        meanwhile?.Invoke(new Database(Folder));
        process = Run(Address.Port);
        process.StandardOutput.ReadLine();
    }

    public void Dispose()
    {
        process.Kill();
        process.WaitForExit();
        process.Dispose();
        Http.Dispose();
        Directory.Delete(Folder, recursive: true);
    }

    Process Run(int port) => Process.Start(new ProcessStartInfo(
        Path.Combine(AppContext.BaseDirectory, "GuildOfSix.Server"),
        ["--data", Folder, "--port", $"{port}", "--parent", $"{Environment.ProcessId}"])
    {
        RedirectStandardOutput = true,
    })!;
}
