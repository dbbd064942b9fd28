using System.Diagnostics;
using System.Globalization;
using System.Net.Sockets;
using System.Text.Json;

namespace Testing;

/// <summary>
/// Starts the real program under a screen that nobody sees, and plays it as a player would:
/// <code>
/// using var game = await GameDriver.Start();
/// await game.Tap("Start");
/// await game.WaitFor("Party");
/// await game.SavePicture("party");   // out/e2e/party.png
/// </code>
/// Whatever it waits for has a time limit; a failure names what the screen showed instead, and the last lines of the
/// log. For one view or feature alone, a <see cref="RunStage"/> is faster.
/// </summary>
public sealed class GameDriver : IDisposable
{
    /// <summary>Much longer than anything takes, for the machine may be busy.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(60);

    /// <summary>In questions. Some things never rest, and are pressed all the same.</summary>
    const int LongestMotion = 30;

    readonly List<string> output = [];
    readonly bool ownsFolder;
    Process? screen, game;
    Process[] family = [];
    Socket? socket;
    StreamReader reader = null!;
    StreamWriter writer = null!;

    GameDriver(string? folder)
    {
        ownsFolder = folder is null;
        Folder = folder ?? Directory.CreateTempSubdirectory("guild-").FullName;
    }

    /// <summary>The player's data. Start another driver with it to see what was saved.</summary>
    public string Folder { get; }

    /// <summary>What the program wrote to its console.</summary>
    public string Output
    {
        get
        {
            lock (output)
                return string.Join('\n', output);
        }
    }

    /// <summary>What stands in its log file.</summary>
    public string Log
    {
        get
        {
            var file = Path.Combine(Folder, "log.txt");
            return File.Exists(file) ? File.ReadAllText(file) : "";
        }
    }

    /// <param name="folder">Saved data to go on with; otherwise a new player begins.</param>
    /// <param name="size">Null leaves it to the game.</param>
    public static Task<GameDriver> Start(
        string? folder = null, string? size = "540x960", params string[] options) =>
        Start("game", "GuildOfSix", folder, size, options);

    /// <summary>The program for developers, with a new guild.</summary>
    public static Task<GameDriver> StartForDevelopers() =>
        Start("game/debug", "GuildOfSix.Developers", folder: null, size: "540x960", options: []);

    static async Task<GameDriver> Start(string project, string program, string? folder, string? size, string[] options)
    {
        var driver = new GameDriver(folder);
        try
        {
            await driver.Open(project, program, size, options);
            return driver;
        }
        catch
        {
            driver.Dispose();
            throw;
        }
    }

    /// <summary>All that can be read now.</summary>
    public async Task<string[]> Texts() => (await Ask("texts")).Deserialize<string[]>()!;

    public async Task<bool> Shows(string text) => (await Texts()).Contains(text);

    /// <summary>Waits until something has this name or text and nothing lies over it.</summary>
    public Task WaitFor(string nameOrText, TimeSpan? limit = null) => Locate("place", nameOrText, limit);

    public async Task WaitUntil(Func<Task<bool>> condition, string what, TimeSpan? limit = null)
    {
        for (var watch = Stopwatch.StartNew(); !await condition(); await Task.Delay(30))
            if (watch.Elapsed > (limit ?? Patience))
                throw await Failure($"This did not happen in time: {what}.");
    }

    /// <summary>Presses it with the pointer, as soon as it rests, lies free, and the game takes the press.</summary>
    public async Task Tap(string nameOrText, TimeSpan? limit = null)
    {
        var (x, y) = await Locate("target", nameOrText, limit);
        for (var tries = 0; tries < LongestMotion && await Locate("target", nameOrText, limit) is var next; tries++)
        {
            if (next == (x, y))
                break;
            (x, y) = next;
        }
        await Ask("point", x, y, "up");
        // The window takes one in each step. Between two questions a busy machine would make a long press of it.
        await Send("point", x, y, "down");
        await Send("point", x, y, "up");
        await Answer();
        await Answer();
    }

    public Task Type(string letters) => Ask("type", letters);

    public Task Press(Key key) => Ask("key", key.ToString());

    public Task Scroll(float notches) => Ask("wheel", notches.ToString(CultureInfo.InvariantCulture));

    public Task Resize(int width, int height) => Ask("resize", width.ToString(), height.ToString());

    /// <summary>The window as it is, the fight included.</summary>
    public async Task<SKBitmap> Picture() => SKBitmap.Decode((await Ask("picture")).GetBytesFromBase64());

    /// <summary>The same in out/e2e/NAME.png.</summary>
    public async Task SavePicture(string name)
    {
        using var picture = await Picture();
        using var file = File.Create(
            Path.Combine(Directory.CreateDirectory(Path.Combine(Root, "out", "e2e")).FullName, name + ".png"));
        picture.Encode(file, SKEncodedImageFormat.Png, 100);
    }

    /// <summary>From the start of the program until something was to be seen.</summary>
    public async Task<TimeSpan> FirstFrame()
    {
        var seconds = 0.0;
        await WaitUntil(async () => (seconds = (await Ask("first-frame")).GetDouble()) > 0, "the first picture");
        return TimeSpan.FromSeconds(seconds);
    }

    /// <summary>It goes on playing, but draws nothing.</summary>
    public Task Minimise() => Ask("minimise");

    /// <summary>What the program and its server have taken of all cores since their start. On Linux only.</summary>
    public TimeSpan ProcessorTime() => ProcessFamily.ProcessorTime(game!.Id);

    /// <summary>What they alone hold of the machine's memory, and all with shared libraries. On Linux only.</summary>
    public (long Own, long All) Memory() => ProcessFamily.Memory(game!.Id);

    /// <summary>
    /// Closes the window like a player, and waits until the game has saved and gone. Returns its exit code.
    /// </summary>
    public async Task<int> Close()
    {
        if (OperatingSystem.IsLinux())
            family = [.. ProcessFamily.All(game!.Id).Select(Process.GetProcessById)];
        await Ask("close");
        return await WaitForEnd();
    }

    /// <summary>For a game that closes by itself. Returns its exit code.</summary>
    public async Task<int> WaitForEnd()
    {
        // Not the awaitable form: that one also waits for the game's server, which may write to the same console.
        if (!await Task.Run(() => game!.WaitForExit(Patience)))
            throw new InvalidOperationException($"The game did not close.\n{Output}\n{Log}");
        return game!.ExitCode;
    }

    public void Dispose()
    {
        socket?.Dispose();
        foreach (var process in new[] { game, screen })
        {
            if (process is { HasExited: false })
            {
                process.Kill(entireProcessTree: true);
                process.WaitForExit();
            }
            process?.Dispose();
        }
        // The server ends after the game, and copies what it has saved. The folder belongs to it until then.
        foreach (var process in family)
            process.WaitForExit();
        if (ownsFolder)
            Directory.Delete(Folder, recursive: true);
    }

    static string Root { get; } = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../../.."));

    async Task Open(string project, string program, string? size, string[] options)
    {
        // The program as it is built beside the tests, with the same configuration.
        var build = Path.GetRelativePath(Path.Combine(AppContext.BaseDirectory, "../../.."), AppContext.BaseDirectory);
        var start = new ProcessStartInfo(Path.Combine(Root, "src", project, build, program));
        // One of its own, for two games may be started with one folder.
        var socketFile = Path.Combine(Folder, Path.GetRandomFileName());
        foreach (var word in (string[])["--data", Folder, "--mute", "--driver", socketFile, .. options])
            start.ArgumentList.Add(word);
        if (size is not null)
        {
            start.ArgumentList.Add("--size");
            start.ArgumentList.Add(size);
        }
        if (OperatingSystem.IsLinux())
            start.Environment["DISPLAY"] = await OpenScreen();
        // Many networks have a proxy. Here nobody answers at its address, and the game's own server needs none.
        start.Environment["http_proxy"] = "http://127.0.0.1:9";
        (start.RedirectStandardOutput, start.RedirectStandardError) = (true, true);

        game = Process.Start(start)!;
        game.OutputDataReceived += Note;
        game.ErrorDataReceived += Note;
        game.BeginOutputReadLine();
        game.BeginErrorReadLine();
        await Connect(socketFile);
    }

    /// <summary>A screen of its own for each game, so that tests run side by side.</summary>
    async Task<string> OpenScreen()
    {
        screen = Process.Start(new ProcessStartInfo("Xvfb", "-displayfd 1 -screen 0 1600x2600x24 -nolisten tcp")
        {
            RedirectStandardOutput = true, RedirectStandardError = true,
        })!;
        screen.BeginErrorReadLine();
        return $":{await screen.StandardOutput.ReadLineAsync()}";
    }

    async Task Connect(string socketFile)
    {
        for (var watch = Stopwatch.StartNew(); ; await Task.Delay(20))
        {
            var attempt = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
            try
            {
                await attempt.ConnectAsync(new UnixDomainSocketEndPoint(socketFile));
                socket = attempt;
                var stream = new NetworkStream(socket);
                (reader, writer) = (new(stream), new(stream) { AutoFlush = true });
                return;
            }
            catch (SocketException)
            {
                attempt.Dispose();
                if (game!.HasExited || watch.Elapsed > Patience)
                    throw new InvalidOperationException($"The game did not start.\n{Output}");
            }
        }
    }

    void Note(object sender, DataReceivedEventArgs line)
    {
        lock (output)
            if (line.Data is { } text)
                output.Add(text);
    }

    async Task<(string X, string Y)> Locate(string command, string nameOrText, TimeSpan? limit)
    {
        for (var watch = Stopwatch.StartNew(); ; await Task.Delay(30))
            try
            {
                var place = await Ask(command, nameOrText);
                return (place[0].GetRawText(), place[1].GetRawText());
            }
            catch (ArgumentException fault)
            {
                if (watch.Elapsed > (limit ?? Patience))
                    throw await Failure(fault.Message);
            }
    }

    async Task<Exception> Failure(string problem) => new InvalidOperationException(
        $"{problem}\nThe screen shows: {string.Join(" | ", await Texts())}\nLast in the log:\n"
        + string.Join('\n', Log.Split('\n').TakeLast(15)));

    async Task<JsonElement> Ask(params string[] words)
    {
        await Send(words);
        return await Answer();
    }

    Task Send(params string[] words) => writer.WriteLineAsync(JsonSerializer.Serialize(words));

    async Task<JsonElement> Answer()
    {
        var line = await reader.ReadLineAsync()
            ?? throw new InvalidOperationException($"The game has ended.\n{Output}\n{Log}");
        var answer = JsonDocument.Parse(line).RootElement;
        return answer.TryGetProperty("Error", out var error)
            ? throw new ArgumentException(error.GetString())
            : answer.GetProperty("Value");
    }
}
