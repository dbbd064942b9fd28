using OSTREL.DEBUG;
using OSTREL.Server;

// The game with a server that developers may ask for anything. Options are those of the game; without --data the
// developers' own guild is played.
var home = Environment.GetFolderPath(
    Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create);
StartOptions options;
try
{
    options = StartOptions.Parse(["--data", Path.Combine(home, "guild-of-six-developers"), .. args]);
}
catch (ArgumentException fault)
{
    Console.Error.WriteLine(fault.Message);
    return 1;
}

Directory.CreateDirectory(options.Data);
var clock = new MovableClock(Path.Combine(options.Data, "clock.txt"));
await using var server = new GameServer(
    new(options.Data), clock, GameServer.ReadTables(), port: 0, dice: null, typeof(DebugEndpoints));
server.Start().GetAwaiter().GetResult();
// The window wants the thread with which the program began.
Game.Play(options with { Server = $"{server.Address}" }, new(typeof(DebugConsole).Assembly.GetTypes(), () =>
{
    DebugConsole.Begin();
    Frames.Current.Forget(TitleDebugPanel.Watch);
    var frames = Frames.Current;
    server.Mailbox.Delivered += letter => frames.Post(_ => Letters.Receive(Json.Write(letter)), null);
}));
return 0;
