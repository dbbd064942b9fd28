using Newtonsoft.Json.Linq;

namespace OSTREL.Server;

/// <summary>Hands out the game's tables, always whole: the client keeps them until their version changes.</summary>
public sealed class MasterEndpoints(MasterTables tables) : IEndpoints
{
    public void Map(Routes routes)
    {
        foreach (var reply in MasterData.Tables.GroupBy(table => table.Operation))
            if (reply.Key != ApiTable.GetAdventurerData) // those are made, not listed
                routes.Map(reply.Key, call => new JRaw(Write(reply, call.Now)));
    }

    string Write(IEnumerable<MasterTable> reply, DateTime now) =>
        reply.First() is { Name: MasterData.LocalizationTable } texts
            ? texts.WriteReply()
            : tables.At(now).Write(reply);
}
