using Newtonsoft.Json.Linq;
using OSTREL.Api;
using OSTREL.Database.Master;

namespace OSTREL.Server;

/// <summary>Hands out the game's tables, always whole: the client keeps them until their version changes.</summary>
public sealed class MasterEndpoints(MasterTables tables) : IEndpoints
{
    public void Map(Routes routes)
    {
        foreach (var reply in MasterData.Tables.GroupBy(table => table.Operation))
            if (reply.Key != ApiTable.GetAdventurerData) // those are made, not listed
                routes.Map(reply.Key, _ => new JRaw(Write(reply)));
    }

    string Write(IEnumerable<MasterTable> reply) =>
        reply.First() is { Name: MasterData.LocalizationTable } texts
            ? texts.WriteReply()
            : $"{{{string.Join(',', reply.Select(table =>
                $"\"{table.Operation.RowsKey ?? table.Name}\":{tables.Text(table.Name)}"))}}}";
}
