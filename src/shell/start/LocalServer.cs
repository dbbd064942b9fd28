using System.ComponentModel;
using System.Diagnostics;

namespace OSTREL.Common;

/// <summary>
/// The game's own server, a process beside it. It watches the game and ends when the game is gone, however that
/// happens; should it end before, it is started again at the same address.
/// </summary>
public sealed class LocalServer(string data)
{
    const int PatienceInStarts = 3;

    static readonly TimeSpan Pause = TimeSpan.FromSeconds(1);
    static readonly TimeSpan PatienceForAddress = TimeSpan.FromSeconds(20);

    TaskCompletionSource ready = new(), word = new();
    int port;
    bool beginsAnew, isRestored;

    /// <summary>
    /// Ends when the server takes questions. Fails when it cannot be started, or with
    /// <see cref="InvalidDataException"/> when nothing of the saved game can be read.
    /// </summary>
    public Task Ready => ready.Task;

    /// <summary>
    /// Whether the saved game was damaged and its copy has taken its place. True once.
    /// </summary>
    public bool WasRestored() => Interlocked.Exchange(ref isRestored, false);

    /// <summary>Lets the server begin a new game, because nothing of the saved one can be read.</summary>
    public void BeginAnew()
    {
        (ready, beginsAnew) = (new(), true);
        word.TrySetResult();
    }

    public async Task Run()
    {
        for (var starts = 1; ; starts++)
        {
            try
            {
                using var process = Start();
                _ = WriteDown(process.StandardError);
                if (await ReadAddress(process) is { } address)
                {
                    UseAddress(address);
                    starts = 0;
                }
                else
                    port = 0; // somebody else may have taken the old one meanwhile
                while (await process.StandardOutput.ReadLineAsync() is { } line)
                    Letters.Receive(line);
                await process.WaitForExitAsync();
                if (process.ExitCode == SavedGameNews.Lost)
                {
                    await AwaitWord();
                    starts = 0;
                    continue;
                }
                Log.Error($"The server has ended with {process.ExitCode}. It is started again.");
            }
            catch (Exception fault) when (fault is Win32Exception or UriFormatException)
            {
                Log.Error($"The server does not start. {fault.Message}");
            }
            if (starts >= PatienceInStarts)
            {
                Fail(new IOException("The game's server does not start."));
                starts = 0;
            }
            await Frames.Current.RealDelay(Pause);
        }
    }

    /// <summary>Waits until the player has decided what follows. Whoever asks meanwhile hears of the loss.</summary>
    async Task AwaitWord()
    {
        var loss = new InvalidDataException("Nothing of the saved game can be read.");
        Fail(loss);
        ready.SetException(loss);
        await word.Task;
        word = new();
    }

    /// <summary>Whoever waits tells the player; the next to ask waits for the next attempts.</summary>
    void Fail(Exception fault)
    {
        var failed = ready;
        ready = new();
        failed.TrySetException(fault);
    }

    /// <summary>Writes the server's faults into the game's own diary.</summary>
    static async Task WriteDown(StreamReader faults)
    {
        while (await faults.ReadLineAsync() is { } line)
            Log.APIError($"Server: {line}");
    }

    /// <summary>The first thing that the server says. One that stays silent is ended.</summary>
    static async Task<string?> ReadAddress(Process process)
    {
        var line = process.StandardOutput.ReadLineAsync();
        if (await Task.WhenAny(line, Frames.Current.RealDelay(PatienceForAddress)) != line)
            process.Kill();
        return await line;
    }

    /// <param name="line">With a word behind the address when there is news of the saved game.</param>
    void UseAddress(string line)
    {
        var address = new Uri(line.Split(' ')[0]);
        isRestored |= line.EndsWith(SavedGameNews.Restored);
        beginsAnew = false;
        port = address.Port;
        GameContext.Current.Set(ApiSettings.Current with { Host = $"{address}", AssetHost = $"{address}assets/" });
        ready.TrySetResult();
    }

    Process Start()
    {
        // The two programs are built side by side: src/game/bin/Release/net10.0 and src/server/bin/Release/net10.0.
        var build = Path.GetRelativePath(Path.Combine(AppContext.BaseDirectory, "../../.."), AppContext.BaseDirectory);
        var program = Path.Combine(AppContext.BaseDirectory, "../../../../server", build, "GuildOfSix.Server");
        return Process.Start(new ProcessStartInfo(
            Path.GetFullPath(program),
            [
                "--data", data, "--port", $"{port}", "--parent", $"{Environment.ProcessId}",
                "--lost", beginsAnew ? SavedGameNews.Anew : "",
            ])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            // The C library would keep a stock of memory for every thread that ever asked.
            Environment = { ["MALLOC_ARENA_MAX"] = "2" },
        })!;
    }
}
