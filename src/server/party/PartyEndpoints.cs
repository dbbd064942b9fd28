using OSTREL.Api;

namespace OSTREL.Server;

public sealed class PartyEndpoints : IEndpoints
{
    public void Map(Routes routes)
    {
        routes.Map(ApiTable.GetPartySlots, call => new GetPartySlotResponse
        {
            UserDungeonPartySlots = Party.Slots(call, Runs.Find(call).Id),
        });
        routes.Map(ApiTable.GetUserDungeonAdventurers, call => new GetUserDungeonAdventurerResponse
        {
            UserDungeonAdventurers = Party.Adventurers(call, Runs.Find(call).Id), TotalPages = 1,
        });
    }
}
