using System.Collections.Concurrent;
using System.Globalization;
using System.Net.Sockets;
using System.Text.Json;
using Raylib_cs;

namespace Engine;

/// <summary>
/// Lets another program of the same player play in this window, as the end-to-end tests do. It listens on a socket
/// file, and only if the game was told to at its start. One command a line, as a JSON array; one answer a line.
/// </summary>
sealed class Remote : IDisposable
{
    readonly record struct Command(string[] Words, TaskCompletionSource<string> Answer);

    readonly GameWindow window;
    readonly string path;
    readonly Socket socket = new(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
    readonly ConcurrentQueue<Command> commands = [];

    public Remote(GameWindow window, string path)
    {
        (this.window, this.path) = (window, path);
        File.Delete(path);
        socket.Bind(new UnixDomainSocketEndPoint(path));
        if (!OperatingSystem.IsWindows())
            File.SetUnixFileMode(path, UnixFileMode.UserRead | UnixFileMode.UserWrite);
        socket.Listen(1);
        _ = Task.Run(Listen);
    }

    /// <summary>Does one thing at a time, so that each is seen by a step of the window.</summary>
    public void Step()
    {
        if (!commands.TryDequeue(out var command))
            return;
        try
        {
            command.Answer.SetResult(JsonSerializer.Serialize(new { Value = Do(command.Words) }));
        }
        catch (Exception fault)
            when (fault is InvalidOperationException or FormatException or ArgumentException)
        {
            command.Answer.SetResult(JsonSerializer.Serialize(new { Error = fault.Message }));
        }
    }

    public void Dispose()
    {
        socket.Dispose();
        File.Delete(path);
    }

    object? Do(string[] words)
    {
        var screen = window.Screen;
        switch (words)
        {
            case ["texts"]:
                return screen.Texts().ToArray();
            case ["place", var what]:
                return Place(what);
            case ["target", var what]:
                return screen.WouldMiss(what)
                    ? throw new InvalidOperationException($"\"{what}\" cannot be pressed now.")
                    : Place(what);
            case ["point", var x, var y, var isDown]:
                window.Finger = (new(Number(x), Number(y)), isDown == "down");
                return null;
            case ["wheel", var notches]:
                screen.Wheel(Number(notches));
                return null;
            case ["type", var letters]:
                screen.Type(letters);
                return null;
            case ["key", var key]:
                screen.PressKey(Enum.Parse<Key>(key));
                return null;
            case ["resize", var width, var height]:
                Raylib.SetWindowSize(int.Parse(width), int.Parse(height));
                return null;
            case ["minimise"]:
                window.IsHidden = true;
                return null;
            case ["restore"]:
                window.IsHidden = false;
                return null;
            case ["first-frame"]:
                return window.FirstFrame.TotalSeconds;
            case ["picture"]:
                return window.Shoot();
            case ["close"]:
                window.Close();
                return null;
            default:
                throw new ArgumentException($"There is no command {string.Join(' ', words)}.");
        }
    }

    float[] Place(string what)
    {
        var place = window.Screen.Locate(what);
        return [place.X, place.Y];
    }

    static float Number(string word) => float.Parse(word, CultureInfo.InvariantCulture);

    async Task Listen()
    {
        try
        {
            while (true)
                await Serve(await socket.AcceptAsync());
        }
        catch (Exception fault) when (fault is SocketException or ObjectDisposedException)
        {
            // The window has gone.
        }
    }

    async Task Serve(Socket client)
    {
        using var owned = client;
        using var stream = new NetworkStream(client);
        using var reader = new StreamReader(stream);
        using var writer = new StreamWriter(stream) { AutoFlush = true };
        try
        {
            while (await reader.ReadLineAsync() is { } line)
            {
                var words = JsonSerializer.Deserialize<string[]>(line)!;
                var command = new Command(words, new(TaskCreationOptions.RunContinuationsAsynchronously));
                commands.Enqueue(command);
                await writer.WriteLineAsync(await command.Answer.Task);
            }
        }
        catch (IOException)
        {
            // The other side has gone. The next one may come.
        }
    }
}
