using System.Diagnostics;
using System.Runtime.InteropServices;
using OSTREL.Server;

// GuildOfSix.Server --data DIR [--port PORT] [--parent PID] [--lost anew]
var options = args.Chunk(2).Where(pair => pair.Length == 2).ToDictionary(pair => pair[0], pair => pair[1]);
if (!options.TryGetValue("--data", out var folder))
{
    Console.Error.WriteLine("Where is the saved game? Start with --data DIR.");
    return 1;
}

// The game waits for this server: what takes longest happens side by side.
var reading = Task.Run(GameServer.ReadTables);
Database database;
try
{
    database = new(folder, beginsAnew: options.GetValueOrDefault("--lost") == SavedGameNews.Anew);
}
catch (InvalidDataException fault)
{
    Console.Error.WriteLine($"{fault.Message} To begin a new one, start with --lost anew.");
    return SavedGameNews.Lost;
}
var tables = await reading;
await using var server = new GameServer(
    database, TimeProvider.System, tables, int.Parse(options.GetValueOrDefault("--port", "0")));
await server.Start();
Console.WriteLine(database.IsRestored ? $"{server.Address} {SavedGameNews.Restored}" : server.Address);
_ = Prepare();

// Letters go through the pipe to the game. Without a game there is only a terminal, or somebody's log.
if (options.ContainsKey("--parent"))
    server.Mailbox.Delivered += letter => Console.WriteLine(Json.Write(letter));

// A terminal tells both when it is closed or interrupted, and the game still has to save here.
using var interrupted = Outlast(PosixSignal.SIGINT);
using var hungUp = Outlast(PosixSignal.SIGHUP);

// Nobody else needs this server: it ends with the game, however that ends.
if (options.TryGetValue("--parent", out var parent))
    await Task.WhenAny(server.End, EndOf(int.Parse(parent)));
else
    await server.End;
database.TryKeepCopy();
database.Close();
return 0;

PosixSignalRegistration? Outlast(PosixSignal signal) => options.ContainsKey("--parent")
    ? PosixSignalRegistration.Create(signal, static context => context.Cancel = true)
    : null;

// Whoever signs in needs the rows, and later the market. What the game asks before comes first.
async Task Prepare()
{
    await Task.Delay(1000);
    tables.At(DateTime.UtcNow).CreateGame(TimeProvider.System, withRows: true);
    _ = database.KeepCopies(TimeProvider.System);
    await Task.Delay(4000);
    await server.Prepare();
    await Housekeeping.Run();
}

static async Task EndOf(int process)
{
    try
    {
        using var game = Process.GetProcessById(process);
        while (!game.HasExited)
            await Task.Delay(1000); // waiting for its end would ask ten times as often
    }
    catch (ArgumentException)
    {
        // It has ended already.
    }
}
