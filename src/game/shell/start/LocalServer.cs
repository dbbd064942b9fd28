using System.ComponentModel;
using System.Diagnostics;
using Loomwork;
using OSTREL.Api;
using OSTREL.Shared;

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

    TaskCompletionSource ready = new();
    int port;

    /// <summary>Ends when the server takes questions. Fails when it cannot be started.</summary>
    public Task Ready => ready.Task;

    public async Task Run()
    {
        for (var starts = 1; ; starts++)
        {
            try
            {
                using var process = Start();
                if (await ReadAddress(process) is { } address)
                {
                    UseAddress(new(address));
                    starts = 0;
                }
                else
                    port = 0; // somebody else may have taken the old one meanwhile
                while (await process.StandardOutput.ReadLineAsync() is { } line)
                    Letters.Receive(line);
                await process.WaitForExitAsync();
                Log.Error($"The server has ended with {process.ExitCode}. It is started again.");
            }
            catch (Exception fault) when (fault is Win32Exception or UriFormatException)
            {
                Log.Error($"The server does not start. {fault.Message}");
            }
            if (starts >= PatienceInStarts)
            {
                // Whoever waits tells the player; the next to ask waits for the next attempts.
                var failed = ready;
                (ready, starts) = (new(), 0);
                failed.TrySetException(new IOException("The game's server does not start."));
            }
            await Frames.Current.RealDelay(Pause);
        }
    }

    /// <summary>The first thing it says. A server that stays silent is ended.</summary>
    static async Task<string?> ReadAddress(Process process)
    {
        var line = process.StandardOutput.ReadLineAsync();
        if (await Task.WhenAny(line, Frames.Current.RealDelay(PatienceForAddress)) != line)
            process.Kill();
        return await line;
    }

    void UseAddress(Uri address)
    {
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
            ["--data", data, "--port", $"{port}", "--parent", $"{Environment.ProcessId}"])
        {
            RedirectStandardOutput = true,
        })!;
    }
}
