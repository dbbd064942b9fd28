using OSTREL.Server;
using OSTREL.Shared;

await using var server = GameServer.Build(Database.InMemory(), new GameContext());
await server.RunAsync();
